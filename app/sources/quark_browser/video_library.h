#pragma once

#include "app/core/screen.h"
#include "app/sources/quark/quark_files.h"
#include "app/sources/quark_browser/drive_rows.h"
#include "platform/async/latest_run.h"

/// "今天", "本周", "本月" and "更早", by when a video was added or changed.
std::vector<DriveRows::Section> videosByAge(const std::vector<QuarkEntry>& videos, const QDate& today);

/// Every video of the drive, wherever it lies. Loads on while the person scrolls.
class QuarkVideoLibraryPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(DriveRows* rows READ rows CONSTANT)
    Q_PROPERTY(Sort sort READ sort WRITE setSort NOTIFY changed)
    Q_PROPERTY(Filter filter READ filter WRITE setFilter NOTIFY changed)
    /// As a wall of posters, where there is room for one.
    Q_PROPERTY(bool isWall READ isWall WRITE setWall NOTIFY changed)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(bool isLoadingMore READ isLoadingMore NOTIFY changed)
    Q_PROPERTY(QString problem READ problem NOTIFY changed)
    /// Empty while there may be more to come.
    Q_PROPERTY(QString emptyText READ emptyText NOTIFY changed)
    Q_PROPERTY(QString footer READ footer NOTIFY changed)
    /// Many pages brought nothing that fits: the person decides whether to look further.
    Q_PROPERTY(bool hasPaused READ hasPaused NOTIFY changed)

public:
    enum Sort { Recent, Name, Size };
    Q_ENUM(Sort)
    enum Filter { All, Watching, Watched, Uhd };
    Q_ENUM(Filter)

    DriveRows* rows() { return &rows_; }
    Sort sort() const { return sort_; }
    void setSort(Sort sort);
    Filter filter() const { return filter_; }
    void setFilter(Filter filter);
    bool isWall() const { return isWall_; }
    void setWall(bool isWall);
    bool isLoading() const { return isLoading_; }
    bool isLoadingMore() const { return isLoadingMore_; }
    const QString& problem() const { return problem_; }
    QString emptyText() const;
    QString footer() const;
    bool hasPaused() const;

    Q_INVOKABLE void reload() { loadFirst(); }
    /// The next page, when the view has room for it; nothing while that would be of no use.
    Q_INVOKABLE void loadMore();
    Q_INVOKABLE void lookFurther();
    Q_INVOKABLE void play(const QuarkEntry& video);
    Q_INVOKABLE void showActions(const QuarkEntry& video) { chooseAction(video); }

signals:
    void changed();
    /// Another order or another choice: the view begins anew.
    void restarted();

private:
    void opened() override;
    Task<> loadFirst();
    Task<> loadNext();
    Task<> chooseAction(QuarkEntry video);
    Task<> openFolderOf(QuarkEntry video);
    /// How many of them fit the filter.
    int add(const QuarkSearchResult& page);
    bool hasMore() const { return qint64(videos_.size()) < total_; }
    bool fits(const QuarkEntry& video) const;
    void arrange();

    std::vector<QuarkEntry> videos_;
    DriveRows rows_;
    QString problem_;
    qint64 total_ = 0;
    int shownCount_ = 0;
    int pagesLoaded_ = 0;
    int uselessPages_ = 0;
    Sort sort_ = Recent;
    Filter filter_ = All;
    bool isWall_ = false;
    bool isLoading_ = true;
    bool isLoadingMore_ = false;
    LatestRun newest_;
};
