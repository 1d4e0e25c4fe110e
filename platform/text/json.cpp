/*
 * Turns JSON text into records and back, reads single members with a fallback, and converts
 * records for QML. Text passes isTooMuchToRead before the parser sees it, which bounds the nesting
 * that jsonToVariant later follows by recursion. The tolerant readers find their member through
 * valueAt; those for numbers and flags leave the decision to numberIn and flagIn. Missing members,
 * and objects or lists of another type, are answered with references to three shared constants,
 * which must therefore never change.
 */
#include "platform/text/json.h"

#include <QJSValue>

#include <array>
#include <cmath>

namespace {

const Json nothing;
const Json emptyObject = Json::object();
const Json emptyList = Json::array();

// The whole trimmed text must be a number: " 2 " gives 2, "2 km" gives none. True and false are no
// numbers here.
std::optional<double> numberIn(const Json& value) {
    if (value.is_number())
        return value.get<double>();
    if (value.is_string()) {
        bool good = false;
        const double number = value.get<QString>().trimmed().toDouble(&good);
        if (good)
            return number;
    }
    return std::nullopt;
}

constexpr int deepestNesting = 256;
/// Each new member of an object is compared with all before it: 100,000 of them, a megabyte, take 12 seconds.
constexpr qint64 mostComparisons = 500'000'000;

// One pass without building anything. Each colon outside a text stands for one member, and the
// n-th member of an object adds n - 1 comparisons to a sum kept for the whole text. A single
// object of 31,623 members adds up to 499,991,253 and passes; one more member is refused.
bool isTooMuchToRead(const QByteArray& utf8) {
    std::array<qint64, deepestNesting + 1> members{};
    size_t depth = 0;
    qint64 comparisons = 0;
    bool isInText = false;
    for (auto byte = utf8.begin(); byte != utf8.end(); ++byte) {
        if (*byte == '"')
            isInText = !isInText;
        else if (isInText && *byte == '\\' && byte + 1 != utf8.end())
            ++byte;
        else if (isInText)
            continue;
        else if (*byte == '[' || *byte == '{') {
            // Level 256 still passes, and the array has 257 places so that this index fits. The
            // check must come before the write to members.
            if (++depth > deepestNesting)
                return true;
            // An object that opens where a sibling has closed starts from zero. The count of the
            // enclosing one stays a level below and goes on after this one closes.
            members[depth] = 0;
        } else if ((*byte == ']' || *byte == '}') && depth > 0)
            --depth;
        else if (*byte == ':' && (comparisons += members[depth]++) > mostComparisons)
            return true;
    }
    return false;
}

} // namespace

std::optional<Json> parseJson(const QByteArray& utf8) {
    if (isTooMuchToRead(utf8))
        return std::nullopt;
    // No callback and no exceptions: a syntax error comes back as a discarded value.
    Json json = Json::parse(utf8.begin(), utf8.end(), nullptr, false);
    if (json.is_discarded())
        return std::nullopt;
    return json;
}

std::optional<Json> parseJson(const QString& text) { return parseJson(text.toUtf8()); }

// Written on one line without blanks; letters beyond ASCII stay as they are instead of becoming
// escapes.
QByteArray jsonBytes(const Json& json) {
    // Texts that came from outside may hold broken UTF-8; writing must not fail for them.
    return QByteArray::fromStdString(json.dump(-1, ' ', false, Json::error_handler_t::replace));
}

QString jsonText(const Json& json) { return QString::fromUtf8(jsonBytes(json)); }

const Json& valueAt(const Json& record, const char* key) {
    if (!record.is_object())
        return nothing;
    const auto member = record.find(key);
    return member == record.end() ? nothing : *member;
}

QString textAt(const Json& record, const char* key, const QString& fallback) {
    const Json& value = valueAt(record, key);
    return value.is_string() ? value.get<QString>() : fallback;
}

qint64 intAt(const Json& record, const char* key, qint64 fallback) {
    const Json& value = valueAt(record, key);
    // Whole numbers do not go through a double, which is exact only up to 2^53.
    if (value.is_number_integer())
        return value.get<qint64>();
    const auto number = numberIn(value);
    // The bound lies just below 2^63, beyond which the cast is undefined; "nan" fails the
    // comparison too and gives the fallback. Fractions are cut towards zero: "2.9" gives 2.
    return number && std::abs(*number) < 9.2e18 ? static_cast<qint64>(*number) : fallback;
}

double numberAt(const Json& record, const char* key, double fallback) {
    return numberIn(valueAt(record, key)).value_or(fallback);
}

std::optional<bool> flagIn(const Json& value) {
    // Json compares whole numbers and fractions by value, so 1.0 counts as well. What is neither
    // true nor false, such as 7 or null, leaves the decision to the caller's fallback.
    if (value == Json(true) || value == Json(1))
        return true;
    // A text "1" gives nobody a right, but "0" takes one away.
    if (value == Json(false) || numberIn(value) == 0.0)
        return false;
    return std::nullopt;
}

bool flagAt(const Json& record, const char* key, bool fallback) {
    return flagIn(valueAt(record, key)).value_or(fallback);
}

const Json& objectAt(const Json& record, const char* key) {
    const Json& value = valueAt(record, key);
    return value.is_object() ? value : emptyObject;
}

const Json& listAt(const Json& record, const char* key) {
    const Json& value = valueAt(record, key);
    return value.is_array() ? value : emptyList;
}

QStringList textsAt(const Json& record, const char* key) {
    QStringList texts;
    for (const Json& value : listAt(record, key))
        if (value.is_string())
            texts.append(value.get<QString>());
    return texts;
}

// Null becomes an invalid QVariant, which variantToJson turns back into null. A QVariantMap sorts
// by key, so the order of members does not survive the way through QML.
QVariant jsonToVariant(const Json& json) {
    switch (json.type()) {
    case Json::value_t::boolean:
        return json.get<bool>();
    case Json::value_t::number_integer:
    case Json::value_t::number_unsigned: {
        // A longer type comes back from QML as a fraction, and 2.0 is not 2.
        const auto number = json.get<qint64>();
        return std::in_range<int>(number) ? QVariant(int(number)) : QVariant(number);
    }
    case Json::value_t::number_float:
        return json.get<double>();
    case Json::value_t::string:
        return json.get<QString>();
    case Json::value_t::array: {
        QVariantList list;
        for (const Json& value : json)
            list.append(jsonToVariant(value));
        return list;
    }
    case Json::value_t::object: {
        QVariantMap map;
        for (const auto& [key, value] : json.items())
            map.insert(QString::fromStdString(key), jsonToVariant(value));
        return map;
    }
    default:
        return {};
    }
}

Json variantToJson(const QVariant& value) {
    // Must come before the switch, which has no case for a QJSValue and would write it as text.
    if (value.userType() == qMetaTypeId<QJSValue>())
        return variantToJson(value.value<QJSValue>().toVariant());
    switch (value.typeId()) {
    case QMetaType::UnknownType:
    case QMetaType::Nullptr:
        return nullptr;
    case QMetaType::Bool:
        return value.toBool();
    case QMetaType::Int:
    case QMetaType::UInt:
    case QMetaType::LongLong:
    case QMetaType::ULongLong:
        return value.toLongLong();
    case QMetaType::Double:
    case QMetaType::Float:
        return value.toDouble();
    case QMetaType::QVariantList:
    case QMetaType::QStringList: {
        Json list = Json::array();
        for (const QVariant& element : value.toList())
            list.push_back(variantToJson(element));
        return list;
    }
    case QMetaType::QVariantMap: {
        Json object = Json::object();
        const QVariantMap map = value.toMap();
        for (auto member = map.begin(); member != map.end(); ++member)
            object[member.key().toStdString()] = variantToJson(member.value());
        return object;
    }
    default:
        return value.toString();
    }
}
