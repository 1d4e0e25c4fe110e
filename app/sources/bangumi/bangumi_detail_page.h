#pragma once

#include "app/core/screen.h"
#include "app/sources/bangumi/bangumi_follow_store.h"
#include "app/sources/bangumi/bangumi_service.h"
#include "app/ui/lists/loading.h"

/// One anime title. What the schedule knows of it is there at once; the rest follows. Owned by its view.
class BangumiDetailPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// As the schedule has it.
    Q_PROPERTY(BangumiSubject subject MEMBER subject_ NOTIFY changed)
    Q_PROPERTY(QString title READ title NOTIFY changed)
    /// In its own language; empty when that is the title already.
    Q_PROPERTY(QString originalName READ originalName NOTIFY changed)
    Q_PROPERTY(QString cover READ cover NOTIFY changed)
    Q_PROPERTY(QString metaLine READ metaLine NOTIFY changed)
    Q_PROPERTY(QString score READ score NOTIFY changed)
    Q_PROPERTY(QString votes READ votes NOTIFY changed)
    Q_PROPERTY(QStringList tags READ tags NOTIFY changed)
    Q_PROPERTY(QString summary READ summary NOTIFY changed)
    /// What stands there while there is none.
    Q_PROPERTY(QString summaryState READ summaryState NOTIFY changed)
    /// Maps: "label", "date" and "isTonight".
    Q_PROPERTY(QVariantList episodes READ episodes NOTIFY changed)
    /// Of the rest.
    Q_PROPERTY(Loading* loading READ loading CONSTANT)
    Q_PROPERTY(bool isWatching READ isWatching NOTIFY changed)

public:
    QString title() const { return subject_.displayName(); }
    QString originalName() const;
    QString cover() const { return subject_.images.largeUrl(); }
    QString metaLine() const;
    QString score() const;
    QString votes() const;
    QStringList tags() const { return subject_.tags.mid(0, 8); }
    QString summary() const { return subject_.summary.trimmed(); }
    QString summaryState() const;
    QVariantList episodes() const;
    Loading* loading() { return &loading_; }
    bool isWatching() const;

    Q_INVOKABLE void loadDetail();
    Q_INVOKABLE void toggleWatching();
    Q_INVOKABLE void share();
    Q_INVOKABLE void findSources();

signals:
    void changed();

private:
    void opened() override;

    Loading loading_;
    BangumiSubject subject_;
    std::vector<BangumiEpisode> episodes_;
};
