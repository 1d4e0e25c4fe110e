#pragma once

#include "platform/clock/clock.h"

#include <QRect>

/// What somebody had in hand in a room that he has to leave only to enter it again, as when its owner changes
/// the list of episodes. App-wide.
class RoomReturn : public QObject {
    Q_OBJECT

public:
    struct Things {
        /// Not sent yet.
        QString draft;
        /// The keyboard was in the chat.
        bool isWriting = false;
        bool isFullscreen = false;
        /// Where the small window above all others was; empty when there was none.
        QRect miniPlace;
        QSize miniShape;
        /// Beside a film that takes the whole page.
        bool isChatOpen = false;
        bool isInCall = false;
        bool isMuted = false;
    };

    explicit RoomReturn(Clock& clock)
        : clock_(clock)
        , typing_(clock, [this] { takeTyped(); }) {}

    void keep(const QString& roomCode, Things things);
    /// Once, and only for a moment: whoever comes later expects no open microphone.
    Things take(const QString& roomCode) {
        const Kept kept = std::exchange(kept_, Kept());
        return kept.roomCode == roomCode && clock_.elapsed() - kept.at < 15s ? kept.things : Things();
    }

    /// What he has typed since, without a field to write in.
    QString takeTyped();

protected:
    bool eventFilter(QObject* target, QEvent* event) override;

private:
    struct Kept {
        QString roomCode;
        milliseconds at{};
        Things things;
    };

    Clock& clock_;
    Kept kept_;
    QString typed_;
    /// Nobody else gets his keys for longer.
    Timer typing_;
};
