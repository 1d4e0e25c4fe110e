/*
 * Runs the whole program with a recording application in it and compares what the window shows and
 * what the record says. A test gives orders to the view, sends window messages as the system
 * would, and reads the lines that follow. Both are sent and not posted, so their effects can be
 * checked at once; only what the program does by itself has to be waited for.
 */
#include "host/windows/tests/host_run.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {
using Lines = std::vector<std::string>;
constexpr wchar_t themeKey[] = L"Software\\Microsoft\\Windows\\CurrentVersion\\Themes\\Personalize";

// Creates the key when it is missing. The value persists beyond the test, so tests that change one
// reset it or rely on the fixture.
void setNumber(const wchar_t* key, const wchar_t* name, DWORD value) {
    RegSetKeyValueW(HKEY_CURRENT_USER, key, name, REG_DWORD, &value, sizeof value);
}

class Host : public testing::Test {
protected:
    // Runs before each test, so that a theme left by an earlier one does not decide how the next
    // window looks.
    Host() { RegDeleteKeyValueW(HKEY_CURRENT_USER, themeKey, L"AppsUseLightTheme"); }
};
} // namespace

TEST_F(Host, TheWindowAppearsWithTheFirstFrameAndReleasesAllInOrder) {
    HostRun host;
    // This channel is opened last in OnCreate, so the window is complete here and still hidden for
    // want of a frame.
    ASSERT_TRUE(host.hasRecorded("opened kivora/audio_output"));
    EXPECT_FALSE(IsWindowVisible(host.window()));
    host.order("frame");
    EXPECT_TRUE(IsWindowVisible(host.window()));

    GUITHREADINFO thread{};
    thread.cbSize = sizeof thread;
    // The focus belongs to a thread of another process, where GetFocus would not see it.
    GetGUIThreadInfo(GetWindowThreadProcessId(host.window(), nullptr), &thread);
    EXPECT_EQ(thread.hwndFocus, host.view());

    // Changes the outer size; the view has to follow the client area, which is smaller by the
    // frame.
    SetWindowPos(host.window(), nullptr, 0, 0, 900, 600, SWP_NOMOVE | SWP_NOZORDER);
    RECT client, view;
    GetClientRect(host.window(), &client);
    GetClientRect(host.view(), &view);
    EXPECT_TRUE(EqualRect(&client, &view));

    // An answer from the engine ends the handling, so 42 shows that the window's own code was not
    // reached.
    EXPECT_EQ(SendMessageW(host.window(), WM_APP, 0, 0), 42) << "the engine comes first";
    SendMessageW(host.window(), WM_FONTCHANGE, 0, 0);
    EXPECT_EQ(host.close(), 0u);
    // Compares the complete record, so an extra line fails as much as a missing one. The end
    // mirrors the start: the channel opened last closes first, and the engine goes after both.
    EXPECT_EQ(host.record(),
              (Lines{"arguments", "redraw", "opened kivora/window_title_bar", "opened kivora/audio_output",
                     "frame", "fonts reloaded", "closed kivora/audio_output",
                     "closed kivora/window_title_bar", "engine destroyed"}));
}

TEST_F(Host, EndsWhenTheApplicationWantsToAndStaysAfterALinkForIt) {
    HostRun host;
    ASSERT_TRUE(host.hasRecorded("opened kivora/audio_output"));
    wchar_t command[1024] = L"";
    // RegGetValueW counts in bytes, hence 2048 for the 1024 characters.
    DWORD size = sizeof command;
    RegGetValueW(HKEY_CURRENT_USER, L"Software\\Classes\\kivora\\shell\\open\\command", nullptr,
                 RRF_RT_REG_SZ, nullptr, command, &size);
    // Both parts are quoted: the program because its path may hold spaces, and %1, where the
    // system puts the link, so that it arrives as one argument.
    EXPECT_EQ(std::wstring(command), L"\"" + testFolder() + L"\\host\\kivora.exe\" \"%1\"");
    host.order("quit");
    EXPECT_EQ(host.exitCode(), 0u);
    // This line is written once the quit call is back in the application, which shows that the
    // close did not cut it off.
    EXPECT_TRUE(host.hasRecorded("asked to quit")) << "the window went before the application had returned";
    EXPECT_EQ(host.lastLine(), "engine destroyed");
}

TEST_F(Host, ArgumentsReachTheApplicationAsTheyWereTyped) {
    // The record joins arguments with bars: a "b c" becomes arguments|a|b c. An empty pair of
    // quotes is an argument too, which is why two bars follow each other after 电影.
    const std::pair<std::wstring, std::string> cases[] = {
        {L"a \"b c\"", "arguments|a|b c"},
        {L"电影 \"\" kivora://房间?a=1&b", "arguments|电影||kivora://房间?a=1&b"},
        {L"a \xD800 b", "arguments|a||b"},
    };
    for (const auto& [typed, received] : cases) {
        HostRun host(typed);
        EXPECT_TRUE(host.hasRecorded(received)) << host.lastLine();
    }
}

TEST_F(Host, EndsWithAnErrorWhenTheApplicationDoesNotStart) {
    // The temporary run lives to the end of its statement, long enough to be asked for its code.
    // The 1 is what wWinMain returns when the window cannot open, be it for the engine, the view
    // or the data folder.
    EXPECT_EQ(HostRun(L"no-engine").exitCode(), 1u);
    EXPECT_EQ(HostRun(L"no-view").exitCode(), 1u);
    EXPECT_EQ(HostRun(L"", L"without_data").exitCode(), 1u);
}

TEST_F(Host, TheWindowKeepsItsSizeOnEveryScreen) {
    struct Case {
        DWORD dpi;
        int position, width, height;
    };
    // The values are the 10, 1280 and 720 of wWinMain times dpi / 96, with fractions cut off. At
    // 120 that is 12.5, so 12, and 1600 by 900; at 168 it is 17.5, so 17, and 2240 by 1260.
    for (const Case& expected : {Case{96, 10, 1280, 720}, Case{120, 12, 1600, 900}, Case{144, 15, 1920, 1080},
                                 Case{168, 17, 2240, 1260}, Case{192, 20, 2560, 1440}}) {
        // Written before the run starts, so that the new process finds this scale.
        setNumber(L"Control Panel\\Desktop", L"LogPixels", expected.dpi);
        HostRun host;
        RECT area{};
        GetWindowRect(host.window(), &area);
        EXPECT_EQ(area.left, expected.position) << expected.dpi;
        EXPECT_EQ(area.top, expected.position) << expected.dpi;
        EXPECT_EQ(area.right - area.left, expected.width) << expected.dpi;
        EXPECT_EQ(area.bottom - area.top, expected.height) << expected.dpi;
    }
    // Back to 96, so that the runs after this are not scaled.
    setNumber(L"Control Panel\\Desktop", L"LogPixels", 96);

    HostRun host;
    ASSERT_TRUE(host.hasRecorded("redraw"));
    // The system reads the rectangle in the process of the window, so it has to lie there.
    DWORD process = 0;
    GetWindowThreadProcessId(host.window(), &process);
    // Allocating in another process needs the right to operate on its memory, and filling it the
    // right to write as well.
    const HANDLE handle = OpenProcess(PROCESS_VM_OPERATION | PROCESS_VM_WRITE, FALSE, process);
    // 1000 by 700, which is not the old size times 1.5, so the window passes only by taking the
    // suggested rectangle as it is.
    const RECT wanted{30, 40, 1030, 740};
    void* there = VirtualAllocEx(handle, nullptr, sizeof wanted, MEM_COMMIT, PAGE_READWRITE);
    WriteProcessMemory(handle, there, &wanted, sizeof wanted, nullptr);
    SendMessageW(host.window(), WM_DPICHANGED, MAKEWPARAM(144, 144), reinterpret_cast<LPARAM>(there));
    CloseHandle(handle);
    RECT area{};
    GetWindowRect(host.window(), &area);
    EXPECT_TRUE(EqualRect(&area, &wanted));
}

TEST_F(Host, TheTitleBarFollowsTheSystemUntilTheApplicationDecides) {
    {
        HostRun host;
        ASSERT_TRUE(host.hasRecorded("redraw"));
        // Without a theme value nothing may be recorded before the arguments; a title bar line in
        // front would mean needless work.
        EXPECT_EQ(host.record().front(), "arguments") << "the title bar was dressed without a reason";
    }
    // 0 stands for dark. Set before the start, it shows up as the first line, ahead of the
    // application's own.
    setNumber(themeKey, L"AppsUseLightTheme", 0);
    HostRun host;
    ASSERT_TRUE(host.hasRecorded("opened kivora/audio_output"));
    EXPECT_EQ(host.record().front(), "title bar dark");
    // Writes the setting and then sends the message that makes the window read it. The last line
    // is what came of it.
    const auto systemTurnsLight = [&](DWORD light) {
        setNumber(themeKey, L"AppsUseLightTheme", light);
        SendMessageW(host.window(), WM_DWMCOLORIZATIONCOLORCHANGED, 0, 0);
        return host.lastLine();
    };
    EXPECT_EQ(systemTurnsLight(1), "title bar light");

    // The first two fail on the type, as neither null nor 1 is a boolean; the third on the name,
    // since case matters.
    const std::pair<std::string, std::string> refused[] = {
        {"setDarkMode null",
         R"(answer {"error":"bad_args","message":"setDarkMode 需要一个 bool 参数","details":null})"},
        {"setDarkMode 1",
         R"(answer {"error":"bad_args","message":"setDarkMode 需要一个 bool 参数","details":null})"},
        {"setdarkmode true", "answer not implemented"},
    };
    for (const auto& [call, answer] : refused) {
        host.order("call kivora/window_title_bar " + call);
        EXPECT_EQ(host.lastLine(), answer) << call;
    }
    EXPECT_EQ(systemTurnsLight(0), "title bar dark") << "a refused call changes nothing";

    // Counting is needed because the answer to a call is recorded after the title bar, so the last
    // line would not show it.
    const auto countDark = [&] {
        const Lines lines = host.record();
        return std::count(lines.begin(), lines.end(), "title bar dark");
    };
    systemTurnsLight(1);
    const auto before = countDark();
    host.order("call kivora/window_title_bar setDarkMode true");
    EXPECT_EQ(host.lastLine(), R"(answer {"result":null})");
    // One more dark line means that the call itself dressed the title bar, without waiting for the
    // next change of the system.
    EXPECT_EQ(countDark(), before + 1);
    EXPECT_EQ(systemTurnsLight(1), "title bar dark");
    host.order("call kivora/window_title_bar setDarkMode false");
    // False is a decision as well, not a return to the system: with the system dark, the bar stays
    // light.
    EXPECT_EQ(systemTurnsLight(0), "title bar light");
}

TEST_F(Host, WithoutAPlaybackDeviceTheAnswerIsNull) {
    HostRun host;
    ASSERT_TRUE(host.hasRecorded("opened kivora/audio_output"));
    host.order("call kivora/audio_output getDefaultOutput null");
    // No device is a regular answer with a null result, unlike the unknown method below it.
    EXPECT_EQ(host.lastLine(), R"(answer {"result":null})");
    host.order("call kivora/audio_output getdefaultoutput null");
    EXPECT_EQ(host.lastLine(), "answer not implemented");
}

TEST_F(Host, TheApplicationHearsOfANewDefaultPlaybackDevice) {
    HostRun host(L"with-device");
    ASSERT_TRUE(host.hasRecorded("devices watched"));
    host.order("call kivora/audio_output getDefaultOutput null");
    EXPECT_EQ(host.lastLine(), R"(answer {"result":{"id":"{0.0.0.00000000}.{1}","name":"扬声器"}})");

    // Recording devices, and the device for communication, are not what the call plays on.
    for (const char* change : {"device 1 0", "device 0 1", "device 0 2", "device 0 0"})
        host.order(change);
    EXPECT_TRUE(host.hasRecorded("kivora/audio_output defaultOutputChanged"));
    EXPECT_EQ(host.close(), 0u);
    // Read after the end, so the count covers the whole run, and a late second message would show.
    const Lines lines = host.record();
    EXPECT_EQ(std::count(lines.begin(), lines.end(), "kivora/audio_output defaultOutputChanged"), 1);
    // Watching stops before the channel closes, and the engine goes last, so no notice can meet a
    // channel without an engine.
    EXPECT_EQ(Lines(lines.end() - 4, lines.end()),
              (Lines{"devices unwatched", "closed kivora/audio_output", "closed kivora/window_title_bar",
                     "engine destroyed"}));
}
