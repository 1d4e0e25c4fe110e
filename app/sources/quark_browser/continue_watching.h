#pragma once

#include "app/core/screen.h"
#include "app/sources/quark/continue_item.h"
#include "platform/async/latest_run.h"

/// What the person may want to go on with, from what was played last on any device: for each folder the film
/// that was left, or the episode after it.
class QuarkContinueWatching : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QVariantList items READ items NOTIFY changed)

public:
    const QVariantList& items() const { return items_; }
    Q_INVOKABLE void reload() { load(); }

signals:
    void changed();

private:
    void opened() override;
    Task<> load();
    Task<std::vector<QuarkContinueItem>> find();
    /// What follows a file that was watched to the end; null when nothing does, or that was watched too.
    Task<Json> episodeAfter(Json file);
    Task<QString> titleOf(Json entry);

    QVariantList items_;
    LatestRun newest_;
};
