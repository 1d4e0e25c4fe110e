#pragma once

#include "app/core/screen.h"
#include "app/ui/lists/loading.h"
#include "app/ui/pickers/pickers.h"
#include "platform/text/json.h"

/// What the pages of figures have in common: they ask the service for those of some days, and show them until
/// it has given others. Until a person chooses the days, they are the last ones up to today.
class FiguresPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Each page of figures is a kind of its own")
    Q_PROPERTY(Loading* loading READ loading CONSTANT)
    /// The days of the figures that are shown.
    Q_PROPERTY(QString rangeText READ rangeText NOTIFY changed)

public:
    Loading* loading() { return &loading_; }
    QString rangeText() const;

    Q_INVOKABLE void load();
    Q_INVOKABLE void pickDateRange() { askForDays(); }

signals:
    void changed();

protected:
    struct Source {
        const char* path;
        int days;
        /// Before the service's reason, and before that of anything else.
        const char* refusedText;
        const char* failedText;
    };
    explicit FiguresPage(Source source)
        : source_(source) {}

    /// Throws a Failure and changes nothing when the answer cannot be read.
    virtual void take(const Json& reply, const DayRange& days) = 0;

private:
    void opened() override { load(); }
    Task<Json> fetch(DayRange days);
    void show(const Json& reply, const DayRange& days);
    Failure explained(const Failure& failure) const;
    DayRange wantedDays() const;
    Task<> askForDays();

    Loading loading_;
    Source source_;
    std::optional<DayRange> chosen_;
    std::optional<DayRange> shown_;
};
