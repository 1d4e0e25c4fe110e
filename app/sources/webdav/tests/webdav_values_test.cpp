#include "app/sources/webdav/webdav_addresses.h"
#include "app/sources/webdav/webdav_directory_cache.h"
#include "app/sources/webdav/webdav_file_rows.h"
#include "app/sources/webdav/webdav_files.h"

#include <QAbstractItemModelTester>
#include <gtest/gtest.h>

TEST(WebDavAddresses, ComeTogetherAsTyped) {
    const struct {
        TypedServer typed;
        QString server;
    } cases[] = {
        {{"nas.local:5005/", ""}, "http://nas.local:5005"},
        {{" https://dav.example.com ", "dav/"}, "https://dav.example.com/dav"},
        {{"https://dav.example.com/dav", "/dav"}, "https://dav.example.com/dav"},
        {{"http://dav", "/dav"}, "http://dav/dav"},
        {{"https://h.example/我的", ""}, "https://h.example/%e6%88%91%e7%9a%84"},
    };
    for (const auto& [typed, server] : cases)
        EXPECT_EQ(typed.joined().toStdString(), server.toStdString());
    const TypedServer cloud = TypedServer::split("https://c.example/remote.php/webdav");
    EXPECT_EQ(cloud.address, "https://c.example");
    EXPECT_EQ(cloud.path, "/remote.php/webdav");
    EXPECT_EQ(TypedServer::split("http://dav").address, "http://dav");
}

TEST(WebDavAddresses, LeadToTheSameFileInAList) {
    const struct {
        QString server, path, origin, file;
    } cases[] = {
        {"https://dav.example.com/dav", "/a/b.mkv", "https://dav.example.com", "/a/b.mkv"},
        {"https://h.example/alist/dav/%E7%94%B5", "/dav/b.mkv", "https://h.example/alist", "/电/dav/b.mkv"},
        {"https://h.example/davos", "/b.mkv", "https://h.example/davos", "/b.mkv"},
    };
    for (const auto& [server, path, origin, file] : cases) {
        const AlistPlace place = alistPlaceOf(server, path);
        EXPECT_EQ(place.origin, origin);
        EXPECT_EQ(place.path.toStdString(), file.toStdString());
    }
    const WebDavServer server{"https://h.example/dav", {"li", "p@:#"}};
    EXPECT_EQ(buildAuthenticatedUrl(server, "/Ep #1.mkv"),
              "https://li:p%40%3A%23@h.example/dav/Ep%20%231.mkv");
}

TEST(WebDavFiles, AreOrderedAndDescribed) {
    std::vector<DavEntry> entries;
    for (const char* name : {"Ep10.mkv", "ep1.MKV", "Ep2.mkv", ".mkv", "b.txt"})
        entries.push_back({.path = QString('/') + name, .name = name});
    entries.push_back({.path = "/Zoo.mkv", .name = "Zoo.mkv", .isFolder = true});
    EXPECT_EQ(describeFile(entries[1]), "MKV · 未知 · 未知");
    EXPECT_EQ(formatSize(1536), "1.5 KB");
    sortForPeople(entries);
    EXPECT_EQ(entries.front().name, "Zoo.mkv");
    EXPECT_EQ(entries.back().name, "Ep10.mkv");
}

TEST(WebDavFiles, GiveARoomTheFirstEpisodes) {
    std::vector<DavEntry> entries{{.name = "Cover.jpg"}};
    for (int number = 45; number >= 1; --number)
        entries.push_back({.name = QString("%1 %2.mkv").arg(number % 2 ? "ep" : "Ep").arg(number)});
    const std::vector<DavEntry> videos = videosForRoom(entries);
    ASSERT_EQ(videos.size(), 30u);
    for (size_t index = 0; index < videos.size(); ++index)
        EXPECT_TRUE(videos[index].name.endsWith(QString(" %1.mkv").arg(index + 1)));
}

TEST(WebDavDirectoryCache, ForgetsWhatIsOldAndKnowsWhoseFoldersTheyAre) {
    TestClock clock;
    WebDavDirectoryCache cache(clock);
    const WebDavAccount li{.server = "https://h.example", .username = "li"};
    const WebDavAccount mei{.server = "https://h.example", .username = "mei"};
    const WebDavFolder empty = std::make_shared<std::vector<DavEntry>>();
    cache.put(li, "/0", empty);
    EXPECT_EQ(cache.find(li, "/0"), empty);
    EXPECT_EQ(cache.find(mei, "/0"), nullptr);
    clock.advance(5min);
    EXPECT_TRUE(cache.find(li, "/0"));
    clock.advance(1ms);
    EXPECT_FALSE(cache.find(li, "/0"));
    for (int folder = 0; folder <= 360; ++folder) {
        clock.advance(1ms);
        cache.put(li, '/' + QString::number(folder), empty);
    }
    EXPECT_FALSE(cache.find(li, "/71"));
    EXPECT_TRUE(cache.find(li, "/72"));
}

TEST(WebDavFileRows, ChangeOnlyWhereTheFolderHas) {
    const auto folder = [](const QString& names) {
        std::vector<DavEntry> entries;
        for (const QString& name : names.split(' ', Qt::SkipEmptyParts))
            entries.push_back({.path = '/' + name, .name = name});
        return std::make_shared<const std::vector<DavEntry>>(std::move(entries));
    };
    WebDavFileRows rows;
    const QAbstractItemModelTester tester(&rows, QAbstractItemModelTester::FailureReportingMode::Fatal);
    QStringList changes;
    const auto note = [&changes](const QString& what) {
        return [&changes, what](const QModelIndex&, int first, int last) {
            changes.append(QStringLiteral("%1%2-%3").arg(what).arg(first).arg(last));
        };
    };
    QObject::connect(&rows, &QAbstractItemModel::rowsRemoved, note("-"));
    QObject::connect(&rows, &QAbstractItemModel::rowsInserted, note("+"));
    const std::pair<const char*, QStringList> steps[] = {
        {"a b c d", {"+0-3"}},     {"a b c d", {}},     {"a b x c d", {"+2-2"}}, {"a c d", {"-1-2"}},
        {"e f", {"-0-2", "+0-1"}}, {"e e f", {"+1-1"}}, {"", {"-0-2"}},
    };
    for (const auto& [names, expected] : steps) {
        changes.clear();
        rows.show(folder(names));
        EXPECT_EQ(changes, expected) << names;
        EXPECT_EQ(rows.count(), QString(names).split(' ', Qt::SkipEmptyParts).size());
    }
}
