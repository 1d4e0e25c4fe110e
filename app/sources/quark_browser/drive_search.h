#pragma once

#include "app/core/screen.h"
#include "app/sources/quark/drive_entries.h"
#include "app/ui/lists/steady_rows.h"
#include "platform/async/latest_run.h"

/// The files that a search has found in one folder. Belongs to the page.
class QuarkSearchGroup : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Given by the page")
    Q_PROPERTY(QString folderId MEMBER folderId CONSTANT)
    Q_PROPERTY(QVariantList entries MEMBER entries CONSTANT)
    /// The drive's root is no folder to open.
    Q_PROPERTY(bool canOpen READ canOpen CONSTANT)
    Q_PROPERTY(QString folderName READ folderName NOTIFY changed)
    Q_PROPERTY(QString title READ title NOTIFY changed)
    Q_PROPERTY(QString subtitle READ subtitle NOTIFY changed)
    Q_PROPERTY(bool isExpanded MEMBER isExpanded NOTIFY changed)

public:
    struct Step {
        QString id;
        QString name;
    };

    bool canOpen() const { return !folderId.isEmpty() && folderId != QLatin1String("0"); }
    QString folderName() const { return path && !path->empty() ? path->back().name : QString(); }
    QString title() const;
    QString subtitle() const;
    bool isBelow(const QString& folder) const;
    /// "12 个视频 · 9 小时".
    QString facts() const;
    /// "剧集 › 雪国特快".
    QString pathText() const;

    QString folderId;
    QVariantList entries;
    /// From the drive's root down to the folder; none while that is being found out.
    std::optional<std::vector<Step>> path;
    bool isExpanded = false;

signals:
    void changed();
};

/// One row of what was found: a heading, a folder, or the files of one folder.
class DriveFinding {
    Q_GADGET
    QML_ANONYMOUS
    /// Empty for all but headings.
    Q_PROPERTY(QString heading MEMBER heading CONSTANT)
    Q_PROPERTY(QuarkEntry folder MEMBER folder CONSTANT)
    Q_PROPERTY(QuarkSearchGroup* group MEMBER group CONSTANT)

public:
    QString heading;
    QuarkEntry folder = {};
    QuarkSearchGroup* group = nullptr;

    bool operator==(const DriveFinding&) const = default;
    bool isLike(const DriveFinding& other) const {
        return heading.isEmpty() == other.heading.isEmpty() && !group == !other.group;
    }
};

/// Searches the whole drive by name. What it finds is shown by the folders that hold it.
class QuarkDriveSearchPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// The folder in which the person was; "0" is the root. Set once.
    Q_PROPERTY(QString scopeId MEMBER scopeId_)
    Q_PROPERTY(QString query READ query NOTIFY changed)
    Q_PROPERTY(bool isSearching READ isSearching NOTIFY changed)
    Q_PROPERTY(QString problem READ problem NOTIFY changed)
    /// Only what lies in that folder counts.
    Q_PROPERTY(bool isInScope MEMBER isInScope_ NOTIFY changed)
    Q_PROPERTY(QString countText READ countText NOTIFY changed)
    /// Each a DriveFinding.
    Q_PROPERTY(QAbstractListModel* findings READ findings CONSTANT)
    Q_PROPERTY(bool hasResults READ hasResults NOTIFY changed)

public:
    const QString& query() const { return query_; }
    bool isSearching() const { return isSearching_ || isLocating(); }
    const QString& problem() const { return problem_; }
    QString countText() const;
    QVariantList folders() const { return isInScope_ ? QVariantList() : folders_; }
    QList<QuarkSearchGroup*> groups() const;
    QAbstractListModel* findings() { return &findings_; }
    bool hasResults() const { return !folders().isEmpty() || !groups().isEmpty(); }

    Q_INVOKABLE void search(const QString& text) { runSearch(text); }
    Q_INVOKABLE void openFolder(const QString& id, const QString& name);
    /// A video plays; for any other file its folder opens.
    Q_INVOKABLE void openFile(const QuarkEntry& file, const QString& folderName);

    Task<> runSearch(QString text);

signals:
    void changed();
    /// What is shown now answers another question.
    void restarted();

private:
    void opened() override;

    struct Found {
        std::vector<Json> items;
        qint64 total = 0;
    };

    /// Whether a file lies in the person's folder is only known with its path.
    bool isLocating() const;
    Task<Found> findAll(QString text);
    void show(Found found);
    void clearGroups();
    void arrange();
    Task<> findPaths();
    Task<std::vector<QuarkSearchGroup::Step>> pathOf(QString folderId);

    QString scopeId_ = QStringLiteral("0");
    QString query_;
    QString problem_;
    QVariantList folders_;
    QList<QuarkSearchGroup*> groups_;
    /// A list drops its cards only with the next picture.
    QList<QuarkSearchGroup*> formerGroups_;
    SteadyRows<DriveFinding> findings_;
    qint64 total_ = 0;
    bool isSearching_ = false;
    bool isInScope_ = false;
    LatestRun newest_;
    LatestRun newestPaths_;
};
