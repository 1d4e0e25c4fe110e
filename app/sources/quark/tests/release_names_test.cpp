/*
 * Checks how titles, episode labels, sort order and version labels are read out of file names
 * alone. Each test runs a table or a short list through one parser, and the rows stand for habits
 * of naming that pull in different directions, so a rule changed for one row is easily felt in
 * another.
 */
#include "app/sources/quark/release_names.h"

#include <gtest/gtest.h>

TEST(ReleaseNamesTest, FindTheTitleAmongTheNotes) {
    // Year and size have defaults, so only the row that has them needs to name them.
    struct Case {
        const char *name, *title, *tags, *count;
        int year = 0;
        const char* size = "";
    };
    // A number in front is dropped as long as a title remains: "2012" goes, and is not taken for
    // the year either, while "1917" alone stays. With several hyphens the whole name is kept, and
    // its tag stands in for the missing count.
    const Case cases[] = {
        {"雪国特快 1-8季 全集 1080P", "雪国特快", "1080P", "8 季"},
        {"霓虹侦探 全5季 2160P HDR10 杜比视界", "霓虹侦探", "4K,HDR,杜比视界", "5 季"},
        {"慢船 全30集", "慢船 全", "", "30 集"},
        {"A Quiet Lake", "Quiet Lake", "", ""},
        {"2012 末班车", "末班车", "", ""},
        {"1917", "1917", "", ""},
        {"Top10、湖上的夜晚【国英双语】(2023) 45.2GB", "湖上的夜晚", "", "", 2023, "45.2 GB"},
        {"【高清】湖边 8部", "高清 湖边", "", "8 部"},
        {"湖边(1)", "湖边", "", ""},
        {"湖-上-夜 1080p", "湖-上-夜 1080p", "1080P", "1080P"},
        {"", "", "", ""},
    };
    for (const Case& one : cases) {
        const ParsedMediaTitle parsed = parseMediaTitle(one.name);
        EXPECT_EQ(parsed.title, one.title);
        EXPECT_EQ(parsed.tags.join(','), one.tags) << one.name;
        EXPECT_EQ(parsed.countLabel(), one.count) << one.name;
        EXPECT_EQ(parsed.year.value_or(0), one.year) << one.name;
        EXPECT_EQ(parsed.sizeLabel, one.size) << one.name;
    }
    // A title that is just the whole name again is not called clean.
    EXPECT_FALSE(parseMediaTitle("1917").isCleanTitle);
    EXPECT_FALSE(parseMediaTitle("湖-上-夜 1080p").isCleanTitle);
}

TEST(ReleaseNamesTest, NameEpisodes) {
    struct Case {
        const char *name, *fallback, *label;
        bool hasTitle;
    };
    // Up to three digits make an episode; 1000 stays part of the name. A bare number borrows the
    // fallback's title, without its 1080P.
    const Case cases[] = {{"Some.Show.s1e3.1080p.mkv", "", "Some Show S01E03", true},
                          {"S01E03.mkv", "", "S01E03", false},
                          {"Love101.mp4", "", "Lov E101", true},
                          {"雪国特快 第12集.mp4", "", "雪国特快 第12话", true},
                          {"长篇 第1000集.mp4", "", "长篇 第1000集", false},
                          {"01.mkv", "霓虹侦探 1080P", "霓虹侦探", true}};
    for (const Case& one : cases) {
        const EpisodeLabel label = formatEpisodeLabel(one.name, one.fallback);
        EXPECT_EQ(label.label, one.label);
        EXPECT_EQ(label.hasTitle, one.hasTitle) << one.name;
    }
    // Names without a season come first, numbered ones before the rest. Numbers are compared as
    // numbers, so E9 stands before E10.
    QStringList names{"b.mkv", "第2集.mkv", "S02E01.mkv", "S01E10.mkv", "S01E9.mkv", "a.mkv"};
    std::sort(names.begin(), names.end(), [](const QString& one, const QString& other) {
        return compareEpisodes(numberedName(one), numberedName(other)) < 0;
    });
    EXPECT_EQ(names.join(' '), "第2集.mkv a.mkv b.mkv S01E9.mkv S01E10.mkv S02E01.mkv");
}

TEST(ReleaseNamesTest, TellVersionsApart) {
    // The label takes resolution and language, the rest become tags. Without those two the source
    // serves as label, and at last a plain word for the file.
    const VersionTags version = describeVersionTags("湖.2160p.WEB-DL.DDP5.1.Atmos.H.265.国语.mkv");
    EXPECT_EQ(version.label, "4K 国语");
    EXPECT_EQ(version.tags.join(','), "WEB-DL,H.265,全景声");
    EXPECT_EQ(describeVersionTags("湖.BluRay.mkv").label, "蓝光");
    EXPECT_EQ(describeVersionTags("湖.mkv").label, "原文件");
}
