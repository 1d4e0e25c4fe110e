/*
 * Tests how HLS lists are read, cut at their borders and turned into a guide for the player, and
 * how WebVTT pieces are joined. The list and subtitle tests call the parsers on text of their own.
 * The FilmGuide tests run a RawServer that picks its answer by the file name in the request, and
 * wait while filmGuide() fetches from it. They judge the address that comes back, the files
 * written to a temporary folder, or the number of pieces asked for.
 */
#include "app/player/hls/film_guide.h"
#include "app/player/hls/hls_list.h"
#include "app/player/hls/hls_playlist.h"
#include "app/player/hls/web_vtt.h"
#include "platform/http/tests/raw_server.h"
#include "tests/support/wait_for.h"

#include <QDir>
#include <QTemporaryDir>
#include <gtest/gtest.h>

// The border before the first segment cuts off nothing, so three borders yield three parts. Each
// repeats the head and the key in force, has its own end tag and names full addresses. The media
// sequence goes on counting: 7, then 9 after two segments, then 10. A range without an offset goes
// on where the last one ended: 30 after 100@50 becomes 30@150.
TEST(HlsList, EachPartBetweenTwoBordersIsWholeByItself) {
    const QStringList parts = partsBetweenBorders(R"(#EXTM3U
#EXT-X-VERSION:4
#EXT-X-TARGETDURATION:10
#EXT-X-MEDIA-SEQUENCE:7
#EXT-X-DISCONTINUITY
#EXT-X-KEY:METHOD=AES-128,URI="film.key"
#EXTINF:10,
#EXT-X-BYTERANGE:100@50
/1.ts
#EXTINF:10,
//cdn.b.org/2.ts?a=1
#EXT-X-DISCONTINUITY

#EXTINF:5,
#EXT-X-BYTERANGE:30
3.ts
#EXT-X-DISCONTINUITY
#EXT-X-KEY:METHOD=NONE
#EXTINF:5,
http://ads.org/4.ts
#EXT-X-ENDLIST)",
                                                  "https://a.org/films/list.m3u8");
    const QString head = "#EXTM3U\n#EXT-X-VERSION:4\n#EXT-X-TARGETDURATION:10\n#EXT-X-MEDIA-SEQUENCE:";
    const QString key = "#EXT-X-KEY:METHOD=AES-128,URI=\"https://a.org/films/film.key\"\n";
    EXPECT_EQ(
        parts,
        (QStringList{head + "7\n" + key +
                         "#EXTINF:10,\n#EXT-X-BYTERANGE:100@50\nhttps://a.org/1.ts\n"
                         "#EXTINF:10,\nhttps://cdn.b.org/2.ts?a=1\n#EXT-X-ENDLIST\n",
                     head + "9\n" + key +
                         "#EXTINF:5,\n#EXT-X-BYTERANGE:30@150\nhttps://a.org/films/3.ts\n#EXT-X-ENDLIST\n",
                     head + "10\n" + key +
                         "#EXT-X-KEY:METHOD=NONE\n#EXTINF:5,\nhttp://ads.org/4.ts\n#EXT-X-ENDLIST\n"}));
}

// An empty result means that the list is not cut. The first lacks the opening tag and the second
// the end tag; the others name a file: address, some behind a carriage return or a null character,
// without quotes, or in a second URI attribute.
TEST(HlsList, OtherListsStayAsTheyAre) {
    const QString segment = "#EXTINF:5,\n1.ts\n", border = "#EXT-X-DISCONTINUITY\n", end = "#EXT-X-ENDLIST\n";
    for (const QString& list : {segment + border + segment + end, "#EXTM3U\n" + segment + border + segment,
                                "#EXTM3U\n" + segment + border + "#EXTINF:5,\nfile:///home/li/1.ts\n" + end,
                                "#EXTM3U\n#EXTINF:5,\rfile:///home/li/1.ts\n" + segment + end,
                                "#EXTM3U\n#EXTINF:5," + QString(QChar(0)) + "file:///1.ts\n" + segment + end,
                                "#EXTM3U\n#EXT-X-KEY:METHOD=AES-128,URI=\"file:///k\"\n" + segment + end,
                                "#EXTM3U\n#EXT-X-MAP:URI=\"file:///k\"\n" + segment + end,
                                "#EXTM3U\n#EXT-X-MAP:URI=file:///k\n" + segment + end,
                                "#EXTM3U\n#EXT-X-MAP:URI=\"/k\",URI=\"file:///k\"\n" + segment + end})
        EXPECT_TRUE(partsBetweenBorders(list, "http://a.org/1.m3u8").isEmpty()) << list.toStdString();
}

// A key holds for the segments after it until another replaces it or METHOD=NONE takes it away.
// The comma inside the quoted key address does not end the attribute.
TEST(HlsPlaylist, TellsWhatASegmentNeeds) {
    const HlsMediaPlaylist list = parseHlsMediaPlaylist(R"(#EXTM3U
#EXT-X-TARGETDURATION:9.5
#EXT-X-MEDIA-SEQUENCE:26
#EXT-X-MAP:URI="init.mp4",BYTERANGE="700@0"
#EXT-X-KEY:METHOD=AES-128,URI="/k?a=1,2"
#EXTINF:9.5,title
#EXT-X-BYTERANGE:100@700
film.mp4
#EXTINF:4,
#EXT-X-BYTERANGE:50
film.mp4
#EXT-X-DISCONTINUITY
#EXT-X-KEY:METHOD=AES-128,URI="/k",IV=0xAB
#EXTINF:4
next.mp4
#EXT-X-KEY:METHOD=NONE
#EXTINF:4,
file:///etc/passwd)",
                                                        "http://a.org:81/b/list.m3u8?t=1");
    ASSERT_EQ(list.segments.size(), 4u);
    EXPECT_EQ(list.targetDuration, 9.5);
    const auto& segments = list.segments;
    const HlsMap map{"http://a.org:81/b/init.mp4", HlsRange{0, 700}, {}};
    EXPECT_EQ(segments[0].map, map);
    // Without an IV the segment's number stands in, as 32 hex digits: 26 is 1a behind 30 zeros,
    // and 27 for the next segment ends in 1b.
    const HlsKey first{"AES-128", "http://a.org:81/k?a=1,2", "0x" + QString(30, '0') + "1a"};
    EXPECT_EQ(segments[0].key, first) << "the number of the segment, written out";
    EXPECT_EQ(segments[1].key->iv, "0x" + QString(30, '0') + "1b");
    EXPECT_EQ(segments[0].range, (HlsRange{700, 100}));
    // No offset is given, so the range begins where the one before ended: 700 + 100 = 800.
    EXPECT_EQ(segments[1].range, (HlsRange{800, 50}));
    const HlsKey second{"AES-128", "http://a.org:81/k", "0xAB"};
    EXPECT_EQ(segments[2].key, second);
    EXPECT_EQ(segments[2].discontinuity, 1);
    EXPECT_FALSE(segments[3].key);
    EXPECT_EQ(segments[3].uri, "") << "only the web";
    EXPECT_THROW(parseHlsMediaPlaylist("#EXTM3U\n#EXTINF:long,\n1.ts", "http://a.org/"), Failure);
}

// Without a type, a list with a segment counts as complete even if it has no end tag. An EVENT
// list is complete only with the end tag, and a VOD list even without segments.
TEST(HlsPlaylist, KnowsALiveStream) {
    const QString start = "#EXTM3U\n", segment = "#EXTINF:5,\n1.ts\n", event = "#EXT-X-PLAYLIST-TYPE:EVENT\n";
    const std::vector<std::pair<QString, bool>> cases{{start + segment, true},
                                                      {start, false},
                                                      {start + event + segment, false},
                                                      {start + event + segment + "#EXT-X-ENDLIST", true},
                                                      {start + "#EXT-X-PLAYLIST-TYPE:VOD", true}};
    for (const auto& [list, isComplete] : cases)
        EXPECT_EQ(parseHlsMediaPlaylist(list, "http://a.org/").isComplete, isComplete) << list.toStdString();
}

// The variant with the highest bandwidth has a tag where its address belongs and is dropped, which
// leaves three. Of the two at 1500000 the one with sound is picked, and in its group DEFAULT=YES
// goes before the sound listed first.
TEST(HlsPlaylist, TheBestVariantBringsItsSound) {
    const auto variants = parseHlsMasterPlaylist(R"(#EXTM3U
#EXT-X-MEDIA:TYPE=AUDIO,GROUP-ID="a",NAME="粤语",URI="yue.m3u8"
#EXT-X-MEDIA:TYPE=AUDIO,GROUP-ID="a",NAME="国语",DEFAULT=YES,URI="zh.m3u8"
#EXT-X-STREAM-INF:BANDWIDTH=800000,AUDIO="a"
low.m3u8
#EXT-X-STREAM-INF:BANDWIDTH=1500000
other.m3u8
#EXT-X-STREAM-INF:BANDWIDTH=1500000,CODECS="x,y",AUDIO="a"
high.m3u8
#EXT-X-STREAM-INF:BANDWIDTH=9000000
#EXT-X-ENDLIST)",
                                                 "http://a.org/b/c.m3u8");
    ASSERT_EQ(variants.size(), 3u);
    EXPECT_EQ(pickHlsVariant(variants).uri, "http://a.org/b/high.m3u8");
    EXPECT_EQ(pickHlsVariant(variants).soundUri, "http://a.org/b/zh.m3u8");
    EXPECT_EQ(variants[1].soundUri, "");
    EXPECT_THROW(pickHlsVariant({}), Failure);
}

// Neither sounds nor qualities name a group, so if each quality held every sound, this short text
// would make 2000 * 2000 = 4,000,000 entries. front() needs at least one variant to be left.
TEST(HlsPlaylist, NoSmallListNamesMoreThanFitsIntoMemory) {
    const QString sounds = QStringLiteral("#EXT-X-MEDIA:TYPE=AUDIO\n").repeated(2000);
    const QString qualities = QStringLiteral("#EXT-X-STREAM-INF:A=1\nx\n").repeated(2000);
    const auto variants = parseHlsMasterPlaylist("#EXTM3U\n" + sounds + qualities, "http://a.org/");
    EXPECT_LE(variants.size() * variants.front().sounds.size(), 50'000u);
}

// Follows one cue that starts at 1.5 s by its piece's own times. The map puts 1 s of those at 12 s
// of the film's clock, which has 90000 ticks a second. If the film begins at 10 s, the cue moves
// by 12 - 10 - 1 = 1 s to 2.5 s, and a place of 60 s makes that 62.5 s. If the beginning is
// unknown, 12 s stands for it and the cue moves by -1 s to 0.5 s. In the last case the clock
// restarts 5 s after the beginning: 5 - 1 + 1.5 = 5.5 s.
TEST(JoinedSubtitles, StandWhereTheFilmIs) {
    const QString line = "00:01.500 --> 00:02.000\nhi";
    const QString map = "X-TIMESTAMP-MAP=LOCAL:00:00:01.000,MPEGTS:%1";
    const struct {
        const char* what;
        QString head;
        std::optional<double> start;
        double place;
        const char* seen;
    } cases[] = {
        {"times of their own", {}, 10, 0, "00:00:01.500"},
        {"times of the film", map.arg(12 * 90000), 10, 0, "00:00:02.500"},
        {"behind a border", map.arg(12 * 90000), 10, 60, "00:01:02.500"},
        {"a film that does not tell when it begins", map.arg(12 * 90000), {}, 0, "00:00:00.500"},
        {"the clock of the broadcast began anew", map.arg(0), double(1LL << 33) / 90000 - 5, 0,
         "00:00:05.500"},
    };
    for (const auto& [what, head, start, place, seen] : cases) {
        // A new one for each case, since it keeps the film's beginning that a piece told and the
        // lines it has seen.
        JoinedSubtitles subtitles;
        subtitles.add("WEBVTT\n" + head + "\n\nNOTE none\n\n" + line, start, place);
        EXPECT_TRUE(subtitles.text().startsWith(QStringLiteral("WEBVTT\n\n%1 --> ").arg(seen)))
            << what << ": " << subtitles.text().toStdString();
    }
}

TEST(FilmGuide, LeadsThePlayerByAHeaderThatNobodyCanExchange) {
    // Four bytes, highest first, of which only the last is set. A box made with it can therefore
    // hold at most 247 bytes besides the 8 of its own head.
    const auto number = [](char value) { return QByteArray(3, '\0') + value; };
    const auto box = [&number](const char* name, const QByteArray& body) {
        return number(char(8 + body.size())) + name + body;
    };
    // Serves two boxes: the 1 at its end is the track's number in tkhd and the time units per
    // second in mdhd.
    const QByteArray value = QByteArray(12, '\0') + number(1);
    const QByteArray header =
        box("ftyp", "iso5") + box("moov", box("trak", box("tkhd", value) + box("mdia", box("mdhd", value))));
    const QByteArray segment =
        box("moof", box("traf", box("tfhd", number(0) + number(1)) + box("tfdt", number(0) + number(0))));
    // Only a whole header with nothing behind it gets a guide. The whole has 84 bytes, so the
    // first 40 break off inside moov.
    const struct {
        const char* what;
        QByteArray header;
        bool isGuided;
    } cases[] = {
        {"a header", header, true},
        {"a list of other files", "# mpv EDL v0\n/home/li/diary.mp4\n", false},
        {"a header that hides one", header + "# mpv EDL v0\n/home/li/diary.mp4\n", false},
        {"half a header", header.left(40), false},
    };
    for (const auto& [what, sent, isGuided] : cases) {
        RawServer host([&sent = sent, &segment](const QByteArray& request) {
            return answer(200, request.contains("film.m3u8")    ? "#EXTM3U\n#EXT-X-MAP:URI=\"header.mp4\"\n"
                                                                  "#EXTINF:5,\n1.m4s?key=a%2Bb\n#EXT-X-ENDLIST\n"
                               : request.contains("header.mp4") ? sent
                                                                : segment);
        });
        SystemClock clock;
        HttpClient http(clock);
        const QTemporaryDir folder;
        const FilmGuide guide = waitFor(filmGuide(&http, &clock, host.url("/film.m3u8"), {}, folder.path()));
        EXPECT_EQ(!guide.address.isEmpty(), isGuided) << what;
        QByteArrayList written;
        for (const QFileInfo& info : QDir(folder.path()).entryInfoList(QDir::Files)) {
            QFile file(info.filePath());
            ASSERT_TRUE(file.open(QFile::ReadOnly));
            written += file.readAll();
            // What is written must not send the player back to the host for the header, where a
            // second answer could differ from the one that was checked.
            EXPECT_FALSE(written.back().contains("header.mp4")) << what;
        }
        EXPECT_EQ(written.contains(header), isGuided) << what;
        // The %2B must stay encoded, since a plain + would be another address.
        EXPECT_EQ(written.join().contains("/1.m4s?key=a%2Bb,length=5.0"), isGuided) << what;
    }
}

// Five qualities get no guide. For 500 the address carries a list in Base64 behind its first
// comma, and the quality's address stands there just once.
TEST(FilmGuide, NobodyAsksForHundredsOfQualities) {
    const auto guideFor = [](int qualities) {
        RawServer host([qualities](const QByteArray& request) {
            return answer(200, request.contains("film.m3u8")
                                   ? "#EXTM3U\n" +
                                         QByteArray("#EXT-X-STREAM-INF:A=1\none.m3u8\n").repeated(qualities)
                                   : "#EXTM3U\n#EXTINF:5,\n1.ts\n#EXT-X-ENDLIST\n");
        });
        SystemClock clock;
        HttpClient http(clock);
        const QTemporaryDir folder;
        const FilmGuide guide = waitFor(filmGuide(&http, &clock, host.url("/film.m3u8"), {}, folder.path()));
        return guide.address;
    };
    EXPECT_EQ(guideFor(5), "");
    const QByteArray list = QByteArray::fromBase64(guideFor(500).section(',', 1).toLatin1());
    EXPECT_EQ(list.count("/one.m3u8"), 1) << list.toStdString();
}

// There are 10,000 segments around one border. With a folder name of 3000 characters, their full
// addresses alone would take over 30 million characters, so no guide is made; with 10 characters
// the same list gets one.
TEST(FilmGuide, AListWhoseLongAddressWouldStandInEachSegmentIsLeftToThePlayer) {
    const QByteArray segments = QByteArray("#EXTINF:5,\n1.ts\n").repeated(5000);
    RawServer host([&segments](const QByteArray&) {
        return answer(200, "#EXTM3U\n" + segments + "#EXT-X-DISCONTINUITY\n" + segments + "#EXT-X-ENDLIST\n");
    });
    SystemClock clock;
    HttpClient http(clock);
    const QTemporaryDir folder;
    for (const int length : {10, 3000}) {
        const QString address = host.url('/' + QString(length, 'a') + "/film.m3u8");
        const FilmGuide guide = waitFor(filmGuide(&http, &clock, address, {}, folder.path()));
        EXPECT_EQ(guide.address.isEmpty(), length > 10);
    }
}

TEST(FilmGuide, SubtitlesWithoutEndAreGivenUp) {
    int pieces = 0;
    const auto packed = [](const QByteArray& text) {
        // qCompress() puts four bytes of length before the zlib stream; HTTP's deflate is the
        // stream without them.
        return answer(200, qCompress(text).mid(4), "Content-Encoding: deflate\r\n");
    };
    RawServer host([&](const QByteArray& request) {
        if (request.contains("film.m3u8"))
            return packed("#EXTM3U\n#EXT-X-MEDIA:TYPE=SUBTITLES,GROUP-ID=\"s\",URI=\"words.m3u8\"\n"
                          "#EXT-X-STREAM-INF:BANDWIDTH=9,SUBTITLES=\"s\"\npicture.m3u8\n");
        if (request.contains("picture.m3u8"))
            return packed("#EXTM3U\n#EXTINF:5,\n1.ts\n#EXT-X-ENDLIST\n");
        if (request.contains("words.m3u8"))
            return packed("#EXTM3U\n" + QByteArray("#EXTINF:5,\n1.vtt\n").repeated(1000) +
                          "#EXT-X-ENDLIST\n");
        // Each answer is 7 MiB of blanks that shrink to very little on the way, so all 1000 pieces
        // would unpack to about 7 GB.
        ++pieces;
        return packed(QByteArray(7 << 20, ' '));
    });
    SystemClock clock;
    HttpClient http(clock);
    const QTemporaryDir folder;
    const FilmGuide guide = waitFor(filmGuide(&http, &clock, host.url("/film.m3u8"), {}, folder.path()));
    ASSERT_EQ(guide.subtitles.size(), 1u);
    // Never cancelled, so the failure has to come from the fetch itself, after at most 19 pieces
    // or 133 MiB.
    const CancelSource wish;
    EXPECT_THROW(waitFor(guide.subtitles.front().fetch(wish.token())), Failure);
    EXPECT_LT(pieces, 20);
}
