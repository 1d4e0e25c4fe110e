#include "app/player/hls/hls_list.h"

#include <gtest/gtest.h>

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

TEST(HlsList, OtherListsStayAsTheyAre) {
    const QString segment = "#EXTINF:5,\n1.ts\n", border = "#EXT-X-DISCONTINUITY\n", end = "#EXT-X-ENDLIST\n";
    for (const QString& list : {segment + border + segment + end, "#EXTM3U\n" + segment + border + segment,
                                "#EXTM3U\n" + border + segment + segment + end,
                                "#EXTM3U\n" + segment + border + "#EXTINF:5,\nfile:///home/li/1.ts\n" + end})
        EXPECT_TRUE(partsBetweenBorders(list, "http://a.org/1.m3u8").isEmpty()) << list.toStdString();
}

TEST(HlsList, TakesTheBestVariantUnlessItsSoundLiesApart) {
    const QString variants = "#EXTM3U\n#EXT-X-STREAM-INF:AVERAGE-BANDWIDTH=9,BANDWIDTH=5\nlow.m3u8\n"
                             "#EXT-X-STREAM-INF:BANDWIDTH=8,CODECS=\"a,b\"\nhigh.m3u8\n";
    EXPECT_EQ(bestVariant(variants, "http://a.org/b/c.m3u8"), "http://a.org/b/high.m3u8");
    EXPECT_EQ(bestVariant(variants + "#EXT-X-MEDIA:TYPE=AUDIO,URI=\"a.m3u8\"\n", "http://a.org/"), "");
    EXPECT_EQ(bestVariant("#EXTM3U\n#EXTINF:5,\n1.ts\n", "http://a.org/"), "");
}
