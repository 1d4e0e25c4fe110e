#include "app/player/subtitles/subtitle_text.h"

#include <gtest/gtest.h>

#include <iconv.h>

namespace {

QByteArray encoded(const QString& text, const char* charset) {
    const iconv_t converter = iconv_open(charset, "UTF-8");
    QByteArray from = text.toUtf8();
    QByteArray to(from.size() * 4 + 8, Qt::Uninitialized);
    char* in = from.data();
    char* out = to.data();
    size_t left = size_t(from.size());
    size_t room = size_t(to.size());
    EXPECT_NE(iconv(converter, &in, &left, &out, &room), size_t(-1)) << charset;
    iconv_close(converter);
    return to.first(out - to.data());
}

const QString chinese =
    QStringLiteral("1\n00:00:01,000 --> 00:00:03,500\n我們在山間等你的來信，天黑以前一定要回家。\n"
                   "2\n00:00:04,000 --> 00:00:06,000\n這是一個很長很長的故事，從前有一座山。\n");

TEST(Subtitles, AnyCharsetBecomesText) {
    const QByteArray mark16("\xFF\xFE", 2);
    const struct {
        const char* what;
        QByteArray bytes;
        const char* contentType;
    } cases[] = {
        {"UTF-8", chinese.toUtf8(), ""},
        {"UTF-8 with its mark", "\xEF\xBB\xBF" + chinese.toUtf8(), "text/plain; charset=latin1"},
        {"UTF-16 with its mark", mark16 + encoded(chinese, "UTF-16LE"), ""},
        {"UTF-16 without", encoded("WEBVTT " + chinese, "UTF-16BE"), ""},
        {"GBK", encoded(chinese, "GBK"), ""},
        {"Big5", encoded(chinese, "BIG5"), ""},
        {"a charset by name", encoded(chinese, "BIG5"), "text/plain; Charset=\"BIG5\""},
        {"a wrong name", chinese.toUtf8(), "text/plain; charset=nonsense"},
    };
    for (const auto& [what, bytes, contentType] : cases)
        EXPECT_TRUE(decodeSubtitleBytes(bytes, contentType).endsWith(chinese)) << what;
    EXPECT_EQ(decodeSubtitleBytes("caf\xE9", "text/plain; charset=ISO_8859-1"), "café");
}

TEST(Subtitles, WhatIsDamagedCostsNoOtherLine) {
    const QString whole = chinese.repeated(50);
    for (const char* charset : {"UTF-8", "GBK", "BIG5", "UTF-16"}) {
        QByteArray bytes = encoded(whole, charset);
        // A byte is lost in the first line, and the file is cut off within a character of the last one.
        if (QByteArray(charset) != "UTF-16")
            bytes.remove(bytes.indexOf(encoded(QStringLiteral("山"), charset)), 1);
        const QStringList lines = decodeSubtitleBytes(bytes.chopped(3), {}).split('\n');
        const QStringList wanted = whole.split('\n');
        ASSERT_EQ(lines.size(), wanted.size() - 1) << charset;
        EXPECT_EQ(lines.mid(3, lines.size() - 4), wanted.mid(3, lines.size() - 4)) << charset;
    }
    EXPECT_EQ(decodeSubtitleBytes("\xEF\xBB\xBF(\xE5)", {}), "(?)");
}

TEST(Subtitles, ThousandsOfLinesAtOnceAreNone) {
    const auto lines = [](const QString& span, int count) { return (span + "\n好\n\n").repeated(count); };
    const QString whole = "00:00:00,000 --> 00:10:00,000";
    EXPECT_TRUE(looksLikeSubtitle(lines(whole, 2000), ".srt"));
    EXPECT_FALSE(looksLikeSubtitle(lines(whole, 2001), ".srt"));
    EXPECT_FALSE(looksLikeSubtitle("WEBVTT\n\n" + lines("00:00.000 --> 10:00.000", 2001), ".vtt"));
    const QString head = "[Script Info]\n[Events]\n";
    EXPECT_FALSE(looksLikeSubtitle(head + lines("Dialogue: 0,0:00:00.00,0:10:00.00,D,", 2001), ".ass"));

    QString oneAfterTheOther = head;
    for (int second = 0; second < 3000; ++second)
        oneAfterTheOther += QStringLiteral("Dialogue: 0,%1:%2.50,%1:%3.50,D,,0,0,0,,好\n")
                                .arg(second / 60)
                                .arg(second % 60)
                                .arg(second % 60 + 1);
    EXPECT_TRUE(looksLikeSubtitle(oneAfterTheOther, ".ass"));
}

TEST(Subtitles, AnErrorPageIsNone) {
    EXPECT_TRUE(looksLikeSubtitle(chinese, ".srt"));
    EXPECT_TRUE(looksLikeSubtitle("\uFEFF webvtt\n", ".vtt"));
    EXPECT_TRUE(looksLikeSubtitle("[Script Info]\n[Events]\nDialogue: 0,0:00:01.00", ".ass"));
    for (const char* extension : {".srt", ".vtt", ".ass", ".ssa"})
        EXPECT_FALSE(looksLikeSubtitle("<html>404 Not Found 12:30</html>", extension));

    EXPECT_EQ(subtitleExtension("中文.ASS", "https://host/a.srt"), ".ass");
    EXPECT_EQ(subtitleExtension("中文", "https://host/a.vtt?token=.srt"), ".vtt");
    EXPECT_EQ(subtitleExtension("", ""), ".srt");
}

} // namespace
