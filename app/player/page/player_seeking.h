#pragma once

#include "app/player/page/local_seek_notifier.h"
#include "app/player/page/player_page_context.h"
#include "app/player/page/tap_seek.h"

/// Where a drag across the picture leads: half the width moves a fifth of the video.
milliseconds horizontalDragTarget(milliseconds start, milliseconds duration, double distance, double width);

/// The person's way through the video: on the progress bar, by drags, taps and keys, and what the bar shows
/// meanwhile.
class PlayerSeeking : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a player")
    /// A place is being looked for; displayedPosition follows.
    Q_PROPERTY(bool isDragging READ isDragging NOTIFY changed)
    Q_PROPERTY(double displayedPosition READ displayed NOTIFY changed)
    Q_PROPERTY(TapSeek* back READ back CONSTANT)
    Q_PROPERTY(TapSeek* forward READ forward CONSTANT)

public:
    explicit PlayerSeeking(PlayerPageContext& context);

    bool isDragging() const { return drag_.has_value(); }
    /// The player has not reached the place that the person chose last.
    bool isOnItsWay() const { return isOnItsWay_; }
    milliseconds displayedPosition() const;
    double displayed() const { return double(displayedPosition().count()); }
    TapSeek* back() { return &back_; }
    TapSeek* forward() { return &forward_; }

    /// Moves by an amount, within the video. The text goes to the host.
    Task<> seekBy(milliseconds amount, QString message);
    /// Shown until the player gets there, so that the bar does not jump back for a moment.
    void setPendingSeekTarget(milliseconds target);

    Q_INVOKABLE void onProgressDragStart(double position) { moveDrag(position); }
    Q_INVOKABLE void onProgressDragUpdate(double position) { moveDrag(position); }
    Q_INVOKABLE void onProgressSeek(double position);

    /// Across the picture. Only a video that plays is dragged; once begun, the drag always comes to its end.
    bool onHorizontalDragStart();
    void onHorizontalDragUpdate(double distance, double width);
    void onHorizontalDragEnd();

    /// The gesture was taken away: nothing is sought.
    Q_INVOKABLE void cancelDrag();

    /// Every position that the player reports.
    void notePosition(milliseconds position);

signals:
    void changed();
    void dragStarted();

private:
    void moveDrag(double position);
    void endDrag();
    Task<> finishDrag(milliseconds target);
    Task<> go(milliseconds target, bool settlesLater);

    PlayerPageContext& context_;
    LocalSeekNotifier notifier_;
    TapSeek back_;
    TapSeek forward_;
    int seeks_ = 0;
    bool isOnItsWay_ = false;
    std::optional<milliseconds> drag_;
    std::optional<milliseconds> dragStart_;
    std::optional<milliseconds> pending_;
    Timer forgetPending_;
};
