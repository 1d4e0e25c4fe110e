#include "app/sources/bilibili/wbi_signing.h"

#include "platform/text/url_text.h"

#include <QCryptographicHash>
#include <QRegularExpression>
#include <QUrl>

namespace {

/// Which characters of the two keys make up the mixed one.
constexpr int order[] = {46, 47, 18, 2,  53, 8, 23, 32, 15, 50, 10, 31, 58, 3,  45, 35,
                         27, 43, 5,  49, 33, 9, 42, 19, 29, 28, 14, 39, 12, 38, 41, 13};

/// "abc123" of ".../abc123.png".
QString keyOf(const QString& address) {
    const QUrl url(address);
    return (url.isValid() ? url.path() : address).section('/', -1).section('.', 0, 0);
}

} // namespace

QString queryText(const FormFields& query) {
    QStringList pairs;
    for (const auto& [name, value] : query)
        pairs.append(queryComponent(name) + '=' + queryComponent(value));
    return pairs.join('&');
}

FormFields wbiSign(FormFields query, const QString& mixinKey, qint64 unixSeconds) {
    std::erase_if(query, [](const auto& field) { return field.first == QLatin1String("wts"); });
    query.emplace_back("wts", QString::number(unixSeconds));
    FormFields sorted = query;
    std::ranges::sort(sorted);
    static const QRegularExpression unsignedSigns("[!'()*]");
    for (auto& field : sorted)
        field.second.remove(unsignedSigns);
    const QByteArray text = (queryText(sorted) + mixinKey).toUtf8();
    query.emplace_back("w_rid", QCryptographicHash::hash(text, QCryptographicHash::Md5).toHex());
    return query;
}

QString wbiMixinKey(const Json& images) {
    const QString image = keyOf(textAt(images, "img_url"));
    const QString sub = keyOf(textAt(images, "sub_url"));
    if (image.isEmpty() || sub.isEmpty())
        return {};
    const QString both = image + sub;
    if (both.size() < 64)
        return both;
    QString mixed;
    for (const int place : order)
        mixed += both[place];
    return mixed;
}
