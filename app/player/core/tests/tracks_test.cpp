#include "app/player/core/media_tracks.h"
#include "app/player/core/tests/sound_service.h"
#include "app/player/core/tests/test_player.h"
#include "platform/mpv/mpv_handle.h"

#include <gtest/gtest.h>

namespace {

TEST(Playback, ChoosesTracksAndSubtitles) {
    QFile subtitle(testMediaFolder() + "/words.srt");
    ASSERT_TRUE(subtitle.open(QIODevice::WriteOnly));
    subtitle.write("1\n00:00:00,000 --> 00:00:20,000\n你好\n");
    subtitle.close();
    TestPlayer player;
    waitFor(player.core->open(
        {.url = testMediaFolder() + "/film.mp4", .audioUrl = testMediaFolder() + "/song.m4a"}));
    EXPECT_TRUE(waitUntil([&] { return player.core->audioTracks().size() == 4; }));
    EXPECT_TRUE(waitUntil([&] { return player.core->currentAudioTrack() == "2"; }));
    waitFor(player.core->selectAudioTrack("1"));
    EXPECT_TRUE(waitUntil([&] { return player.core->currentAudioTrack() == "1"; }));
    waitFor(player.core->addSubtitle(subtitle.fileName(), "中文", "zh"));
    EXPECT_TRUE(waitUntil([&] { return player.core->currentSubtitleTrack() == "1"; }));
    EXPECT_EQ(player.core->subtitleTracks().back(), (MediaTrack{"1", "中文", "zh", subtitle.fileName()}));
    // Whoever opens it once more, after a broken connection, finds it as it was.
    waitFor(player.core->reopenAt(5s));
    EXPECT_TRUE(player.reaches(5200ms));
    EXPECT_EQ(player.core->currentAudioTrack(), "1");
    EXPECT_EQ(player.core->currentSubtitleTrack(), "1");

    TestPlayer simple(PlayerCore::fvp);
    simple.open(testMediaFolder() + "/film.mp4");
    waitFor(simple.core->selectAudioTrack("no"));
    EXPECT_TRUE(waitUntil([&] { return simple.core->currentAudioTrack() == "no"; }));
    EXPECT_EQ(simple.core->audioTracks().size(), 2u);
    waitFor(simple.core->addSubtitle(subtitle.fileName(), {}, {}));
    waitFor(simple.core->addSubtitle(subtitle.fileName(), {}, {}));
    // It has no menu for those that lie in a film.
    simple.open(testMediaFolder() + "/tracks.mkv");
    EXPECT_EQ(waitFor(simple.core->videoOutput()->property("sid")), false);
    waitFor(simple.core->selectSubtitleTrack("no"));

    // A separate sound does not stay for the next media.
    player.open(testMediaFolder() + "/film.mp4");
    EXPECT_TRUE(waitUntil([&] { return player.core->audioTracks().size() == 3; }));
}

TEST(Playback, TheNewestSubtitlesStayOnThoughOthersTakeLonger) {
    const auto write = [](const QString& name, int lines) {
        QFile file(testMediaFolder() + name);
        EXPECT_TRUE(file.open(QIODevice::WriteOnly));
        for (int line = 1; line <= lines; ++line)
            file.write(QByteArray::number(line) + "\n00:00:00,000 --> 00:00:20,000\n你好\n\n");
        return file.fileName();
    };
    const SubtitlesBeside ofFilm{.name = "long",
                                 .language = "zh",
                                 .file = write("/long.srt", 200'000),
                                 .fetch = [](CancelToken) { return readyTask(); }};
    TestPlayer player;
    waitFor(player.core->open({.url = testMediaFolder() + "/film.mp4", .guide = {.subtitles = {ofFilm}}}));
    const QString added = write("/short.srt", 1);
    waitFor(player.core->addSubtitle(added, "short", "zh"));
    const auto isLoaded = [&](const QString& file, bool isChosen) {
        const QVariantList tracks = waitFor(player.core->videoOutput()->property("track-list")).toList();
        return std::ranges::any_of(tracks, [&](const QVariant& track) {
            return track.toMap()["external-filename"] == file && track.toMap()["selected"] == isChosen;
        });
    };
    EXPECT_TRUE(waitUntil([&] { return isLoaded(ofFilm.file, false) && isLoaded(added, true); }));

    waitFor(player.core->open({.url = testMediaFolder() + "/film.mp4", .guide = {.subtitles = {ofFilm}}}));
    waitFor(player.core->selectSubtitleTrack("no"));
    EXPECT_TRUE(waitUntil([&] { return isLoaded(ofFilm.file, false); })) << "who wants none by then has none";
    EXPECT_FALSE(waitUntil([&] { return isLoaded(ofFilm.file, true); }, 300));
}

TEST(Playback, BeginsWithTheSubtitlesThatMostCanRead) {
    struct Track {
        const char* language;
        QStringList flags;
        QString title;
    };
    const auto first = [](const std::vector<Track>& tracks) {
        QVariantList all{QVariantMap{{"type", "audio"}, {"id", 1}, {"lang", "chi"}}};
        for (const Track& track : tracks) {
            QVariantMap map{
                {"type", "sub"}, {"id", int(all.size())}, {"lang", track.language}, {"title", track.title}};
            for (const QString& flag : track.flags)
                map[flag] = true;
            all << map;
        }
        return firstSubtitles(all);
    };
    EXPECT_EQ(first({}), "auto");
    EXPECT_EQ(first({{"eng", {"default"}}, {"zh-Hant", {"default"}}, {"zh_TW", {}}, {"chi", {}}}), "4");
    EXPECT_EQ(first({{"eng", {"default"}}, {"zh-hk", {}}}), "2");
    EXPECT_EQ(first({{"chi", {"default"}, "繁體中文"}, {"chi", {}, "简体中文"}}), "2");
    EXPECT_EQ(first({{"chi", {"forced"}}, {"eng", {}}, {"jpn", {"default"}}}), "3");
    EXPECT_EQ(first({{"", {}}, {"zha", {}}}), "1");
    EXPECT_EQ(first({{"chi", {"default"}}, {"", {"external"}}}), "2") << "a file beside the film";
    EXPECT_EQ(first({{"eng", {"forced"}}}), "auto");
}

TEST(Playback, TheNextFilmHasTheSoundThatThePersonChose) {
    using Names = std::vector<std::pair<QString, QString>>;
    const auto sounds = [](const Names& names) {
        QVariantList all;
        for (const auto& [title, language] : names)
            all << QVariantMap{
                {"type", "audio"}, {"id", int(all.size()) + 1}, {"title", title}, {"lang", language}};
        return all;
    };
    const struct {
        const char* what;
        Names before;
        Names next;
        const char* found;
    } cases[] = {
        {"in another order", {{"国语", "zh"}, {"English", "en"}}, {{"English", "en"}, {"国语", "zh"}}, "1"},
        {"from segments in TS to MP4",
         {{"", "国语"}, {"", "English"}},
         {{"国语", "zh"}, {"English", "en"}},
         "2"},
        {"from segments in MP4 to TS",
         {{"国语", "zh"}, {"English", "en"}},
         {{"", "国语"}, {"", "English"}},
         "2"},
        {"of the same name", {{"", "eng"}, {"", "eng"}}, {{"", "eng"}, {"", "eng"}}, "2"},
        {"a name in two languages", {{"", ""}, {"Stereo", "en"}}, {{"Stereo", "zh"}, {"Stereo", "en"}}, "2"},
        {"not there", {{"国语", "zh"}, {"English", "en"}}, {{"国语", "zh"}, {"", ""}}, "auto"},
    };
    for (const auto& [what, before, next, found] : cases) {
        TrackChoices choices;
        choices.remember(sounds(before), TrackKind::audio, "2");
        EXPECT_EQ(choices.findIn(sounds(next), TrackKind::audio), found) << what;
    }
}

TEST(Playback, EachLineOfSubtitlesIsThereOnceAfterASeekInSegments) {
    MediaHost host;
    TestPlayer player;
    player.open(host.address("spoken.m3u8"));
    const auto shown = [&] {
        try {
            return waitFor(player.core->videoOutput()->property("sub-text")).toString();
        } catch (const Failure&) {
            return QString();
        }
    };
    EXPECT_TRUE(waitUntil([&] { return shown().count('1') == 1; }));
    for (int seeks = 0; seeks < 2; ++seeks) {
        waitFor(player.core->seek(500ms));
        EXPECT_TRUE(player.reaches(900ms));
    }
    EXPECT_EQ(shown().count('1'), 1) << "the stream brings it anew";

    QFile file(testMediaFolder() + "/two.srt");
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write("1\n00:00:00,000 --> 00:00:20,000\nsign\n\n");
    for (const QByteArray second : {"1", "2", "3", "4", "5", "6", "7", "8", "9"})
        file.write("2\n00:00:0" + second + ",000 --> 00:00:0" + second + ",900\n" + second + "\n\n");
    file.close();
    waitFor(player.core->addSubtitle(file.fileName(), {}, {}));
    EXPECT_TRUE(waitUntil([&] { return shown().contains("sign"); }));
    waitFor(player.core->seek(5s));
    EXPECT_TRUE(player.reaches(5200ms));
    EXPECT_EQ(shown(), "sign\n5") << "a file does not";
}

TEST(Playback, SoundComesBackWithItsService) {
    const QString film = testMediaFolder() + "/film.mp4";
    SoundService sound;
    TestPlayer player;
    player.open(film);
    QString output;
    player.core->videoOutput()->observe("current-ao",
                                        [&](const QVariant& value) { output = value.toString(); });
    ASSERT_TRUE(waitUntil([&] { return output == "pulse"; }));
    sound.stop();
    EXPECT_TRUE(waitUntil([&] { return output == "null"; }));
    sound.start();
    waitFor(player.core->pause());
    waitFor(player.core->play());
    EXPECT_TRUE(waitUntil([&] { return output == "pulse"; }));
}

TEST(Playback, ASoundWhoseHostRefusesForAWhileComesBack) {
    MediaHost host;
    MediaHost sound;
    sound.cutAfter = 40'000;
    // Later the player might have all of it.
    const auto refusal = QObject::connect(&sound, &QTcpServer::newConnection,
                                          [&] { sound.refuses = sound.requests.size() >= 2; });
    TestPlayer player;
    waitFor(player.core->open({.url = host.address("film.mp4"), .audioUrl = sound.address("song.m4a")}));
    const auto isAmongTracks = [&] {
        return std::ranges::any_of(player.core->audioTracks(),
                                   [](const MediaTrack& track) { return !track.file.isEmpty(); });
    };
    EXPECT_TRUE(waitUntil([&] { return player.core->currentAudioTrack() == "2" && sound.refuses; }));
    waitFor(player.core->selectAudioTrack("no"));
    EXPECT_TRUE(player.soon([&] { return player.clock.elapsed() > 30s; }));
    EXPECT_TRUE(isAmongTracks()) << "nobody wants to hear it";

    waitFor(player.core->selectAudioTrack("2"));
    EXPECT_TRUE(player.soon([&] { return !isAmongTracks(); })) << "given up";
    QObject::disconnect(refusal);
    sound.refuses = false;
    sound.cutAfter.reset();
    waitFor(player.core->seek(12s));
    EXPECT_TRUE(player.soon([&] { return isAmongTracks(); }));
    EXPECT_TRUE(player.soon([&] {
        try {
            return waitFor(player.core->videoOutput()->property("audio-pts")).toDouble() > 12;
        } catch (const Failure&) {
            return false;
        }
    }));
}

} // namespace
