#pragma once

#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"
#include "platform/clock/clock.h"
#include "platform/text/json.h"

/// A film that is shown to everybody at a set time.
class Screening {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    /// Markdown.
    Q_PROPERTY(QString description MEMBER description CONSTANT)
    Q_PROPERTY(QString cover MEMBER cover CONSTANT)
    Q_PROPERTY(QString roomCode MEMBER roomCode CONSTANT)
    /// "今天 20:00 – 21:35".
    Q_PROPERTY(QString time MEMBER time CONSTANT)
    /// "放映中", "可以入场了", or when the doors open.
    Q_PROPERTY(QString state MEMBER state CONSTANT)
    Q_PROPERTY(bool isOpen MEMBER isOpen CONSTANT)
    Q_PROPERTY(bool isRunning MEMBER isRunning CONSTANT)

public:
    QString id;
    QString title, description, cover, roomCode, time, state;
    bool isOpen = false, isRunning = false;
    /// The doors should be open; the service makes the room at that moment.
    bool lacksRoom = false;
};

Screening readScreening(const Json& record, const QDateTime& now);

/// What is shown to everybody, and when. Owned by its view.
class ScreeningsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* screenings READ screenings CONSTANT)

public:
    PagedListModel* screenings() { return &screenings_; }

private:
    void opened() override {
        minute_.emplace(app<Clock>(), [this] { openDoors(); }).every(1min);
    }
    Task<PagedList<Screening>::Page> load();
    std::vector<Screening> read() const;
    void openDoors();

    Json records_;
    PagedList<Screening> screenings_{[this](int) { return load(); }, &Screening::id, this};
    /// Doors open while the page is looked at.
    std::optional<Timer> minute_;
};
