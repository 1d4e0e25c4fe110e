#include "app/player/subtitles/subtitle_text.h"

#include <QRegularExpression>
#include <QStringDecoder>
#include <QUrl>

#include <iconv.h>
#include <uchardet/uchardet.h>

#include <algorithm>
#include <memory>
#include <optional>
#include <vector>

namespace {

/// What to do about bytes that are no text in a charset: look for another one, or, where there can be no
/// other, put a "?" in their place. One lost byte must not cost all lines.
enum class Damage { isRefused, isMarked };

std::optional<QString> decodeUnicode(const QByteArray& bytes, QStringConverter::Encoding encoding,
                                     Damage damage = Damage::isRefused) {
    // Stateless: what breaks off in the middle of a character is an error, too.
    QStringDecoder decoder(encoding, QStringConverter::Flag::Stateless);
    QString text = decoder.decode(bytes);
    if (!decoder.hasError())
        return text;
    if (damage == Damage::isRefused)
        return {};
    return text.replace(QChar::ReplacementCharacter, '?');
}

/// None when there is no such charset, or the bytes are not in it.
std::optional<QString> decodeWithCharsetName(const QByteArray& bytes, const QByteArray& charset,
                                             Damage damage = Damage::isRefused) {
    const std::unique_ptr<void, int (*)(iconv_t)> converter(
        iconv_open("UTF-8", charset.constData()),
        [](iconv_t open) { return open == iconv_t(-1) ? 0 : iconv_close(open); });
    if (charset.isEmpty() || converter.get() == iconv_t(-1))
        return {};
    // No charset needs more than four bytes for what was one.
    QByteArray text(bytes.size() * 4 + 4, Qt::Uninitialized);
    char* from = const_cast<char*>(bytes.data());
    char* to = text.data();
    size_t left = size_t(bytes.size());
    size_t room = size_t(text.size());
    while (iconv(converter.get(), &from, &left, &to, &room) == size_t(-1)) {
        if (damage == Damage::isRefused)
            return {};
        ++from, --left;
        *to++ = '?', --room;
    }
    return QString::fromUtf8(text.constData(), to - text.constData());
}

std::optional<QString> decodeByMark(const QByteArray& bytes) {
    const struct {
        QByteArrayView mark;
        QStringConverter::Encoding encoding;
    } marks[] = {
        // The longer ones begin like the shorter ones.
        {{"\xFF\xFE\0\0", 4}, QStringConverter::Utf32LE}, {{"\0\0\xFE\xFF", 4}, QStringConverter::Utf32BE},
        {{"\xFF\xFE", 2}, QStringConverter::Utf16LE},     {{"\xFE\xFF", 2}, QStringConverter::Utf16BE},
        {{"\xEF\xBB\xBF", 3}, QStringConverter::Utf8},
    };
    for (const auto& [mark, encoding] : marks)
        if (bytes.startsWith(mark))
            return decodeUnicode(bytes.mid(mark.size()), encoding, Damage::isMarked);
    return {};
}

QByteArray charsetFromContentType(const QString& contentType) {
    static const QRegularExpression charset(R"re((?:^|;)\s*charset\s*=\s*(?:"([^"]*)"|([^;\s]+)))re",
                                            QRegularExpression::CaseInsensitiveOption);
    const auto match = charset.match(contentType);
    return (match.captured(1) + match.captured(2)).trimmed().toLower().replace('_', '-').toLatin1();
}

/// Half of the bytes of western and much other text are zero in UTF-16.
std::optional<QString> decodeUnmarkedUtf16(const QByteArray& bytes) {
    if (bytes.size() < 4 || bytes.size() % 2)
        return {};
    const qsizetype examined = std::min<qsizetype>(bytes.size(), 1024);
    qsizetype zeros[2] = {};
    for (qsizetype i = 0; i < examined; ++i)
        zeros[i % 2] += bytes[i] == 0;
    const auto [even, odd] = zeros;
    const auto prevails = [examined](qsizetype many, qsizetype few) {
        return many >= 2 && many * 8 >= examined && many > 2 * few;
    };
    if (prevails(odd, even))
        return decodeUnicode(bytes, QStringConverter::Utf16LE);
    if (prevails(even, odd))
        return decodeUnicode(bytes, QStringConverter::Utf16BE);
    return {};
}

std::optional<QString> decodeByLikelihood(const QByteArray& bytes) {
    const std::unique_ptr<uchardet, void (*)(uchardet_t)> detector(uchardet_new(), uchardet_delete);
    uchardet_handle_data(detector.get(), bytes.constData(), size_t(bytes.size()));
    uchardet_data_end(detector.get());
    return decodeWithCharsetName(bytes, uchardet_get_charset(detector.get()), Damage::isMarked);
}

/// The player lays out all lines that stand at the same time, each beside every other: 30,000 of them stop the
/// film, and more take all memory. Comments written as subtitles have some hundreds.
constexpr int mostLinesAtOnce = 2000;

/// Of "0:01:02.50".
double secondsIn(QStringView time) {
    double seconds = 0;
    for (const QStringView part : time.split(u':'))
        seconds = seconds * 60 + part.toString().replace(',', '.').toDouble();
    return seconds;
}

bool hasTooManyLinesAtOnce(const QString& text) {
    // Without limits a file of colons alone would take hours.
    static const QRegularExpression span(
        R"((\d{1,4}:[\d:]{1,9}[.,]\d{1,9})\s*(?:-->|,)\s*(\d{1,4}:[\d:]{1,9}[.,]\d{1,9}))");
    std::vector<std::pair<double, int>> changes;
    for (auto line = span.globalMatch(text); line.hasNext();) {
        const auto match = line.next();
        changes.emplace_back(secondsIn(match.capturedView(1)), 1);
        changes.emplace_back(secondsIn(match.capturedView(2)), -1);
    }
    // Of the same moment the ends come first.
    std::ranges::sort(changes);
    int lines = 0;
    return std::ranges::any_of(
        changes, [&lines](const auto& change) { return (lines += change.second) > mostLinesAtOnce; });
}

} // namespace

QString decodeSubtitleBytes(const QByteArray& bytes, const QString& contentType) {
    if (const auto text = decodeByMark(bytes))
        return *text;
    if (const auto text = decodeWithCharsetName(bytes, charsetFromContentType(contentType)))
        return *text;
    if (const auto text = decodeUnmarkedUtf16(bytes))
        return *text;
    if (const auto text = decodeUnicode(bytes, QStringConverter::Utf8))
        return *text;
    if (const auto text = decodeWithCharsetName(bytes, "GBK"))
        return *text;
    return decodeByLikelihood(bytes).value_or(QString::fromLatin1(bytes));
}

QString subtitleExtension(const QString& title, const QString& address) {
    for (const QString& name : {title.toLower(), QUrl(address).path().toLower()})
        for (const char* extension : {".ass", ".ssa", ".srt", ".vtt"})
            if (name.endsWith(QLatin1String(extension)))
                return QLatin1String(extension);
    return QStringLiteral(".srt");
}

bool looksLikeSubtitle(const QString& text, const QString& extension) {
    if (hasTooManyLinesAtOnce(text))
        return false;
    const QString content = QString(text).remove(QChar(0xFEFF)).trimmed();
    if (extension == ".ass" || extension == ".ssa")
        return content.contains("[script info]", Qt::CaseInsensitive) &&
               content.contains("dialogue:", Qt::CaseInsensitive);
    if (extension == ".vtt")
        return content.startsWith("WEBVTT", Qt::CaseInsensitive);
    static const QRegularExpression cue(
        R"(\d{1,2}:\d{2}:\d{2}[,.]\d{3}\s*-->\s*\d{1,2}:\d{2}:\d{2}[,.]\d{3})");
    return cue.match(content).hasMatch();
}
