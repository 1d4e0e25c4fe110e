#pragma once

#include <QByteArray>
#include <QString>
#include <QStringList>
#include <QVariant>

#include <nlohmann/json.hpp>

#include <optional>

/// JSON as the client reads and writes it: the order of members is kept, and 2 differs from 2.0.
using Json = nlohmann::ordered_json;

/// Makes QString a value of Json, both ways.
namespace nlohmann {
template <> struct adl_serializer<QString> {
    static void to_json(ordered_json& json, const QString& text) { json = text.toStdString(); }
    static void from_json(const ordered_json& json, QString& text) {
        text = QString::fromStdString(json.get_ref<const std::string&>());
    }
};
} // namespace nlohmann

/// None when the text is not JSON, or nested so deep that whoever walks through it runs out of stack.
std::optional<Json> parseJson(const QByteArray& utf8);
std::optional<Json> parseJson(const QString& text);
QString jsonText(const Json& json);
QByteArray jsonBytes(const Json& json);

/// Tolerant readers of a record: a missing member, a null or one of another type gives the fallback,
/// and so does a record that is no object. A number that comes as text is read as a number.
QString textAt(const Json& record, const char* key, const QString& fallback = {});
qint64 intAt(const Json& record, const char* key, qint64 fallback = 0);
double numberAt(const Json& record, const char* key, double fallback = 0);
/// A flag may come as true and false or as 1 and 0. Where only true counts, compare with Json(true).
bool flagAt(const Json& record, const char* key, bool fallback = false);
std::optional<bool> flagIn(const Json& value);
/// The member itself: null when it is missing. It lives as long as its record, and the compiler warns of a
/// loop over a member whose record is gone.
const Json& valueAt(const Json& record [[clang::lifetimebound]], const char* key);
/// The member when it is an object or a list, else an empty one.
const Json& objectAt(const Json& record [[clang::lifetimebound]], const char* key);
const Json& listAt(const Json& record [[clang::lifetimebound]], const char* key);
/// The texts of a list; other elements are passed over.
QStringList textsAt(const Json& record, const char* key);

/// For QML, and back.
QVariant jsonToVariant(const Json& json);
Json variantToJson(const QVariant& value);
