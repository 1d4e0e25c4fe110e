/*
 * Compares the same film with comments switched off and on, in alternating rounds, so that a
 * change in the machine's load meets both. Two functions set in front of the player's run where
 * the film is drawn: the first notes when a new picture is due, the second, after the swap, turns
 * that into a delay in the shared lateness. Figures empties it at the start and the end of a round
 * and adds up what belongs to its case. The layer has its comments from the beginning; the rounds
 * only switch them.
 */
#include "app/danmaku/danmaku_layer.h"
#include "app/danmaku/danmaku_layout.h"
#include "app/danmaku/danmaku_settings.h"
#include "app/settings/player_settings_provider.h"
#include "platform/library/shared_library.h"
#include "platform/mpv/mpv_handle.h"
#include "tests/support/client_application.h"
#include "tests/support/measuring.h"
#include "tests/support/room_viewer.h"

#include <QFontMetricsF>
#include <QGuiApplication>

#include <cstdio>
#include <mutex>

#include <mpv/client.h>
#include <mpv/render.h>

/// A 1080p film in a room, with 10,000 comments and without, turn by turn: whether its pictures come later,
/// and how much more processor time they take.

namespace {

// At 45 a second they last for 222 seconds. The film is measured from second 30 on, and twelve
// rounds with their pauses take about 48 seconds, so comments do not run out.
constexpr int comments = 10'000;
constexpr double commentsPerSecond = 45;
constexpr int rounds = 6;
constexpr int roundMilliseconds = 3000;

// The cast checks nothing: the type asked for has to be that of the function named. Callers take
// it from the header with decltype.
template <class F> F* playerFunction(const char* name) {
    return reinterpret_cast<F*>(libraryFunction(loadLibrary("libmpv.so.2"), name));
}

/// How long after its own moment each picture of the film was on screen, in milliseconds. Filled by the
/// thread that draws.
struct Lateness {
    // Guards the values and the due time, which the drawing thread writes while the main thread
    // takes the values away.
    std::mutex mutex;
    std::vector<double> values;
    // Not owned. Until main sets it, nothing is recorded.
    mpv_handle* clock = nullptr;
    /// Of the picture that is being drawn; 0 when it was there before.
    int64_t due = 0;

    /// Whether all of the window was painted for it or not.
    void onShown() {
        static auto* const now = playerFunction<decltype(mpv_get_time_us)>("mpv_get_time_us");
        const std::scoped_lock lock(mutex);
        // Both times are microseconds of the player's clock: due at 5,000,000 and shown at
        // 5,012,000 gives 12 ms. A picture shown too early gives a negative value.
        if (due && clock)
            values.push_back(double(now(clock) - due) / 1000);
        // Otherwise another swap without a new picture would count the old one again.
        due = 0;
    }
    std::vector<double> take() {
        const std::scoped_lock lock(mutex);
        return std::exchange(values, {});
    }
} lateness;

// Follows from the index alone, so the layer and mostAtOnce() get the same comments. Comment 450
// comes at second 10.
std::vector<DanmakuComment> manyComments() {
    const QStringList words{"哈哈", "前排", "好美", "来了", "泪目", "awsl", "晚安", "灯亮了"};
    std::vector<DanmakuComment> written;
    for (int index = 0; index < comments; ++index)
        written.push_back({.time = index / commentsPerSecond,
                           .colour = QColor::fromHsv(index * 37 % 360, 90, 255),
                           .text = words[index % words.size()]});
    return written;
}

// Lays the comments out once more, aside from the layer, and counts those in flight at second 60,
// when 2,700 are already due. The layer must have its final size by then, since the layout depends
// on it.
int mostAtOnce(const Viewer& viewer, const DanmakuLayer& layer) {
    const auto& settings = viewer.context().get<DanmakuSettings>();
    const double size = settings.fontSize();
    const auto texts =
        layOutComments(manyComments(), {.area = layer.size(), .fontSize = size}, [](auto& text, double size) {
            return QFontMetricsF(flyingFont(QGuiApplication::font(), size)).horizontalAdvance(text);
        });
    return int(std::ranges::count_if(texts, [](const FlyingText& text) { return text.flies(60); }));
}

struct Figures {
    QQuickWindow* window;
    std::vector<double> lateness;
    double processorTime = 0;
    int frames = 0;

    void measureRound() {
        // The first second after the switch is left out, and the pictures gathered in it are
        // thrown away.
        runFor(1000);
        ::lateness.take();
        // With the window as receiver the counting is done in the window's own thread, even when
        // the signal comes from the one that draws. So the counter needs no lock.
        const auto counting =
            QObject::connect(window, &QQuickWindow::frameSwapped, window, [this] { ++frames; });
        // Taking off the start and adding the end leaves the round's share on top of earlier ones:
        // from 0, -1000 + 1600 makes 600, and -2000 + 2500 in the next round makes 1100.
        processorTime -= ::processorTime(getpid());
        runFor(roundMilliseconds);
        processorTime += ::processorTime(getpid());
        QObject::disconnect(counting);
        const std::vector<double> seen = ::lateness.take();
        lateness.insert(lateness.end(), seen.begin(), seen.end());
    }
    void print(const char* what) const {
        std::printf(
            "%-17s %4zu pictures and %4d whole frames, late by %5.1f ms, 95%% %5.1f ms, at most %5.1f ms; "
            "processor time %.0f ms\n",
            what, lateness.size(), frames, median(lateness), percentile(lateness, 0.95),
            percentile(lateness, 1), processorTime);
    }
};

} // namespace

/// The linker puts these in front of the player's own functions.
extern "C" int __real_mpv_render_context_render(mpv_render_context* context, mpv_render_param* parameters);
extern "C" int __wrap_mpv_render_context_render(mpv_render_context* context, mpv_render_param* parameters) {
    static auto* const ask =
        playerFunction<decltype(mpv_render_context_get_info)>("mpv_render_context_get_info");
    mpv_render_frame_info next{};
    // Asked before the drawing, because afterwards the answer would be about the picture that
    // follows.
    ask(context, {MPV_RENDER_PARAM_NEXT_FRAME_INFO, &next});
    // Compared as a whole: a picture drawn again or repeated carries further flags and does not
    // count as new.
    const bool isNew = next.flags == MPV_RENDER_FRAME_INFO_PRESENT;
    const int result = __real_mpv_render_context_render(context, parameters);
    // Locked only after the drawing, so that nobody who takes the values has to wait for it.
    const std::scoped_lock lock(lateness.mutex);
    lateness.due = isNew ? next.target_time : 0;
    return result;
}

extern "C" void __real_mpv_render_context_report_swap(mpv_render_context* context);
// The swap is reported first, so the delay is read once the picture has been handed over.
extern "C" void __wrap_mpv_render_context_report_swap(mpv_render_context* context) {
    __real_mpv_render_context_report_swap(context);
    lateness.onShown();
}

int main(int argc, char** argv) {
    ClientApplication application(argc, argv);
    benchFilm();
    TestService service({"--demo"});
    Viewer viewer(service, "demo");
    viewer.window()->resize(1280, 720);
    viewer.enter(makeRoom(service, viewer));
    waitUntil([&] { return viewer.isReady(); });
    viewer.page()->setFullscreen(true);
    viewer.context().get<DanmakuSettings>().setArea(100);
    // This line moves more often here than in a film of two hours.
    viewer.context().get<PlayerSettingsProvider>().setShowBottomProgress(false);
    runFor(1000);

    auto* layer = findIn<DanmakuLayer>(viewer.window()->contentItem());
    layer->setComments(manyComments());
    // The player that draws the film, since due times can only be compared with its own clock.
    lateness.clock = viewer.picture()->videoOutput()->shared().get();
    std::printf("%d comments, %d on screen at once\n", comments, mostAtOnce(viewer, *layer));
    viewer.picture()->seeking()->onProgressSeek(30'000);
    runFor(2000);

    Figures without{viewer.window()};
    Figures with{viewer.window()};
    auto& settings = viewer.context().get<PlayerSettingsProvider>();
    for (int round = 0; round < rounds; ++round) {
        settings.setDanmuEnabled(false);
        without.measureRound();
        settings.setDanmuEnabled(true);
        with.measureRound();
    }
    without.print("without comments:");
    with.print("with comments:");
    // Above 1 the comments cost something: 900 ms against 600 ms gives 1.50.
    std::printf("processor time: ratio %.2f\n", with.processorTime / without.processorTime);
    return 0;
}
