/*
 * Decides which comments are over the picture at a moment and when the layer must draw. New
 * comments, settings or sizes lead to arrange(), which lays the comments out in the background and
 * stores them in texts_, sorted by start. prepare() cuts that list into sheets of four seconds
 * around the current time. now() gives this time from the held place, from the clock once the film
 * has ended, or else from the player, and pace() says how fast it runs.
 */
#include "app/danmaku/danmaku_layer.h"

#include "app/danmaku/danmaku_layout.h"
#include "app/danmaku/danmaku_settings.h"

#include <QFontMetricsF>
#include <QGuiApplication>

#include <cmath>
#include <unordered_map>

namespace {

/// Comments are drawn some seconds at a time, before their first one comes in.
constexpr double sheetSeconds = 4;
constexpr double ahead = 2;
constexpr milliseconds resizeEnds = 150ms;
constexpr double subtitleShare = 0.18;

// Rounds down and does not cast, for times before the start occur: second -1 belongs to sheet -1,
// where a cast would give 0.
int sheetAt(double time) { return int(std::floor(time / sheetSeconds)); }

std::vector<FlyingText> arrangeInBackground(const std::vector<DanmakuComment>& comments,
                                            const DanmakuArrangement& arrangement, const QFont& font) {
    // Comments share a few pixel sizes, so metrics are made once per size. The map belongs to this
    // run alone and is not shared between threads.
    std::unordered_map<int, QFontMetricsF> metrics;
    return layOutComments(comments, arrangement, [&](const QString& text, double size) {
        const QFont own = flyingFont(font, size);
        const auto known = metrics.try_emplace(own.pixelSize(), own).first;
        return known->second.horizontalAdvance(text);
    });
}

} // namespace

void DanmakuLayer::classBegin() {
    FlyingTextLayer::classBegin();
    AppContext& context = AppContext::of(this);
    settings_ = &context.get<DanmakuSettings>();
    time_ = &context.get<Clock>();
    settled_ = std::make_unique<Timer>(*time_, [this] { arrange(); });
    connect(settings_, &DanmakuSettings::changed, this, &DanmakuLayer::arrangeSoon);
}

void DanmakuLayer::componentComplete() {
    FlyingTextLayer::componentComplete();
    arrange();
}

void DanmakuLayer::setComments(std::vector<DanmakuComment> comments) {
    comments_ = std::make_shared<const std::vector<DanmakuComment>>(std::move(comments));
    arrange();
}

void DanmakuLayer::setHeld(bool isHeld) {
    if (isHeld == this->isHeld())
        return;
    // now() is evaluated while heldAt_ is still empty, so it gives the running time at this
    // moment. On release the time jumps to wherever the player is by then.
    heldAt_ = isHeld ? std::optional(now()) : std::nullopt;
    emit isHeldChanged();
    wake();
}

double DanmakuLayer::now() const {
    if (heldAt_)
        return *heldAt_;
    // Ended at second 100, three seconds ago, with speed 1.5: the time is 104.5.
    if (end_)
        return end_->place + double((time_->elapsed() - end_->at).count()) / 1000 * pace();
    return player_ ? double(player_->position().count()) / 1000 : 0;
}

double DanmakuLayer::pace() const {
    // After the end the time runs on whether or not the player says that it plays; before it,
    // pause and buffering stop it.
    const bool goesOn = player_ && (end_ || (player_->isPlaying() && !player_->isBuffering()));
    return goesOn && !heldAt_ ? player_->speed() : 0;
}

std::vector<FlyingText>::const_iterator DanmakuLayer::firstFrom(double time) const {
    // The cap makes a range behind the end empty: with the end at 100, the searches for 100 and
    // for 104 stop at the same text.
    return std::ranges::lower_bound(texts_, end_ ? std::min(time, end_->place) : time, {},
                                    &FlyingText::start);
}

bool DanmakuLayer::hasTexts() const {
    // A moment longer than they fly, or the last one's end would stay where the last frame had it.
    constexpr double lastFrames = 0.2;
    // With a duration of 8 at second 60, texts that start from 51.8 up to 62 count.
    return firstFrom(now() - settings_->duration() - lastFrames) != firstFrom(now() + ahead);
}

double DanmakuLayer::usedHeight() const {
    return texts_.empty() ? 0 : subtitlesTop_ * settings_->area() / 100;
}

void DanmakuLayer::geometryChange(const QRectF& newGeometry, const QRectF& oldGeometry) {
    FlyingTextLayer::geometryChange(newGeometry, oldGeometry);
    if (newGeometry == oldGeometry)
        return;
    findSubtitles();
    arrangeSoon();
}

void DanmakuLayer::noteEnd() {
    const bool hasEnded = player_ && player_->hasEnded();
    if (hasEnded == end_.has_value())
        return;
    end_.reset();
    // end_ is empty as now() is evaluated, so the place comes from the player, or from heldAt_,
    // and not from an earlier end.
    if (hasEnded)
        end_ = {now(), time_->elapsed()};
    beginAnew();
    wake();
}

void DanmakuLayer::follow() {
    findSubtitles();
    noteEnd();
    // In a quiet part of the film it rests, once the last text is gone.
    const bool hadTexts = std::exchange(hadTexts_, hasTexts());
    // Wakes when texts appear or are gone; while they last, just when isInStep() denies it.
    if (hadTexts != hadTexts_ || (hadTexts && !isInStep()))
        wake();
}

void DanmakuLayer::findSubtitles() {
    // They stand in the lowest part of the picture, or below it.
    const QRectF picture = player_ ? player_->picture() : QRectF(0, 0, width(), y() + height());
    // Measured from the layer's own upper edge, hence the y(). A picture from 0 to 1080 with the
    // layer at 0 gives 886. Rounding also keeps changes below a pixel from starting a new
    // arrangement.
    const double top = std::round(picture.bottom() - subtitleShare * picture.height() - y());
    if (top == subtitlesTop_)
        return;
    subtitlesTop_ = top;
    emit heightsChanged();
    arrangeSoon();
}

void DanmakuLayer::arrangeSoon() {
    // Before classBegin() there is no timer; componentComplete() arranges in any case.
    if (settled_)
        settled_->once(resizeEnds);
}

Task<> DanmakuLayer::arrange() {
    // Settings, comments and room may arrive in different order; whichever comes last leads here
    // again.
    if (!settings_ || !comments_ || width() <= 0 || subtitlesTop_ <= 0)
        co_return;
    const DanmakuArrangement arrangement{.area = {width(), subtitlesTop_},
                                         .fontSize = fittingTextSize(settings_->fontSize()),
                                         .lineHeight = settings_->lineHeight() / 100.0,
                                         .share = settings_->area() / 100.0,
                                         .duration = double(settings_->duration())};
    // Read before the wait, together with the arrangement, so that look_ and texts_ come from the
    // same settings.
    const TextLook look{.stroke = settings_->stroke() / 10.0, .hasFrame = settings_->hasBorder()};
    // The task holds its own share of the comments, so setComments() can replace comments_ while
    // the old ones are still being laid out.
    const Task<std::vector<FlyingText>> laidOut =
        newest_(inBackground([comments = comments_, arrangement, font = QGuiApplication::font()] {
            return arrangeInBackground(*comments, arrangement, font);
        }));
    texts_ = co_await laidOut;
    look_ = look;
    setOpacity(settings_->opacity() / 100.0);
    beginAnew();
    wake();
    emit heightsChanged();
}

void DanmakuLayer::prepare(double now) {
    if (!settings_)
        return;
    // At second 10 with a duration of 8 these are sheets 0 to 3: a text that started at 2 is still
    // on its way, and those up to 12 are made ready.
    const int first = sheetAt(now - settings_->duration());
    const int last = sheetAt(now + ahead);
    removeSheets([&](int id) { return id < first || id > last; });
    for (int id = first; id <= last; ++id) {
        // A sheet that exists is not filled again, so changed texts show up once the old sheets
        // are gone.
        if (hasSheet(id))
            continue;
        // A text belongs to the sheet in which it starts, the upper bound excluded, so none is
        // drawn twice.
        const auto begin = firstFrom(id * sheetSeconds);
        const auto end = firstFrom((id + 1) * sheetSeconds);
        if (begin != end)
            addSheet(id, {begin, end}, look_);
    }
}
