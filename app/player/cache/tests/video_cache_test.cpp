/*
 * Checks the cache against a MediaHost that records its requests and can be told to refuse or to
 * stream. Reading goes over HTTP, as a player's would, and the number of requests at the host
 * shows whether the bytes came from disk.
 */
#include "app/player/cache/video_cache_manager.h"
#include "app/player/core/tests/test_media.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

struct Cache : testing::Test {
    QByteArray read(const QString& address, const QByteArray& range = {}) {
        HttpRequest request{.url = address};
        if (!range.isEmpty())
            request.headers.set("Range", range);
        return waitFor(http.send(request)).body;
    }
    QByteArray film() {
        QFile file(testMediaFolder() + "/film.mp4");
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }

    SystemClock clock;
    HttpClient http{clock};
    QTemporaryDir folder;
    // Uses http and the temporary folder, so both stay declared before it.
    VideoCacheManager cache{http, folder.filePath("videos")};
    MediaHost host;
};

TEST_F(Cache, WhatWasReadOnceIsNotFetchedAgain) {
    // read() sends no cookie, so the film arrives only if the cache passes on the headers given to
    // serve().
    host.wanted["cookie"] = "id=1";
    const QString address = host.address("film.mp4");
    const HttpHeaders headers{{"Cookie", "id=1"}};
    const QString served = waitFor(cache.serve({.url = address, .headers = headers}));
    EXPECT_NE(served, address);
    EXPECT_EQ(read(served), film());
    const size_t asked = host.requests.size();
    // Each call opens the same film under a new name; the first name has to go on working.
    for (int other = 0; other < 20; ++other)
        waitFor(cache.serve({.url = address, .headers = headers}));
    EXPECT_EQ(read(served, "bytes=1000-"), film().mid(1000)) << "a player comes back to a film of long ago";
    // From here on everything, the size included, must come from the folder.
    host.refuses = true;
    EXPECT_EQ(read(waitFor(cache.serve({.url = address, .headers = headers}))), film());
    EXPECT_EQ(host.requests.size(), asked);
    EXPECT_GE(waitFor(cache.cacheSize()), film().size());

    EXPECT_GE(waitFor(cache.clearAll()), film().size());
    EXPECT_EQ(waitFor(cache.cacheSize()), 0);
    // Clearing a folder that is already gone frees nothing and is no failure.
    EXPECT_EQ(waitFor(cache.clearAll()), 0);
}

TEST_F(Cache, WhatIsOnItsWayIsNotFetchedTwice) {
    CachedVideo video(http, {.url = host.address("film.mp4")}, QDir(folder.path()));
    const auto first = video.block(0);
    EXPECT_EQ(waitFor(video.block(0)), film());
    // Both calls hold the same task, so the first is done with the second. The film fits in one
    // block, hence the single request.
    EXPECT_TRUE(first.isDone());
    EXPECT_EQ(host.requests.size(), 1u);
}

TEST_F(Cache, WhatCannotBeKeptComesFromItsHost) {
    const QString list = host.address("film.m3u8");
    EXPECT_EQ(waitFor(cache.serve({.url = list})), list);
    host.streams = true;
    EXPECT_EQ(waitFor(cache.serve({.url = host.address("film.mp4")})), host.address("film.mp4"));
    // Neither the playlist nor the stream may leave bytes behind.
    EXPECT_EQ(waitFor(cache.cacheSize()), 0);
}

} // namespace
