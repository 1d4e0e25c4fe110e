#pragma once

#include "app/core/screen.h"
#include "app/sources/quark_browser/drive_rows.h"
#include "app/sources/quark_browser/folder_head.h"
#include "platform/async/latest_run.h"

/// The folder of the drive that a page shows, and the way there. Belongs to QuarkDrivePage.
class DriveFolder : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of the drive's page")
    Q_PROPERTY(QString id READ id NOTIFY changed)
    /// From the root to this one.
    Q_PROPERTY(QStringList path READ path NOTIFY changed)
    Q_PROPERTY(QString title READ title NOTIFY changed)
    Q_PROPERTY(bool isRoot READ isRoot NOTIFY changed)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(bool isEmpty READ isEmpty NOTIFY changed)
    /// Why nothing is shown; empty while all is well.
    Q_PROPERTY(QString problem READ problem NOTIFY changed)
    Q_PROPERTY(DriveRows* rows READ rows CONSTANT)
    Q_PROPERTY(FolderHead head READ head NOTIFY changed)
    Q_PROPERTY(bool hasHead READ hasHead NOTIFY changed)
    Q_PROPERTY(bool isSeries READ isSeries NOTIFY changed)
    Q_PROPERTY(bool areEpisodes READ areEpisodes NOTIFY changed)
    Q_PROPERTY(bool areVersions READ areVersions NOTIFY changed)
    Q_PROPERTY(bool isLibrary READ isLibrary NOTIFY changed)
    /// The first season, whose facts complete the head of a series.
    Q_PROPERTY(QuarkEntry firstSeason READ firstSeason NOTIFY changed)
    /// Of all that can be played here, in order.
    Q_PROPERTY(QStringList videoIds READ videoIds NOTIFY changed)
    /// The folders of the drive's root, for quick ways there, and the one of them that is on the path.
    Q_PROPERTY(QVariantList topFolders READ topFolders NOTIFY topFoldersChanged)
    Q_PROPERTY(QString topFolderId READ topFolderId NOTIFY changed)

public:
    explicit DriveFolder(const Screen& page)
        : page_(page) {}

    void start(const QString& id, const QString& name);
    /// Back to an empty root, for another account.
    void reset();
    /// Nobody may see any more what was here.
    void clear();

    const QString& id() const { return path_.back().id; }
    const QString& name() const { return path_.back().name; }
    QStringList path() const;
    QString title() const { return folderTitleOf(path()); }
    bool isRoot() const { return path_.size() < 2; }
    bool isLoading() const { return isLoading_; }
    bool isEmpty() const { return contents_.isEmpty(); }
    const QString& problem() const { return problem_; }
    DriveRows* rows() { return &rows_; }
    const FolderHead& head() const { return head_; }
    bool hasHead() const { return isSeries() || areEpisodes() || areVersions(); }
    bool isSeries() const { return contents_.kind == QuarkFolderKind::seasons; }
    bool areEpisodes() const { return contents_.kind == QuarkFolderKind::episodes; }
    bool areVersions() const { return contents_.kind == QuarkFolderKind::versions; }
    bool isLibrary() const { return contents_.kind == QuarkFolderKind::library; }
    QuarkEntry firstSeason() const;
    const QStringList& videoIds() const { return videoIds_; }
    const QVariantList& topFolders() const { return topFolders_; }
    QString topFolderId() const { return isRoot() ? QString() : path_[1].id; }
    const FolderContents& contents() const { return contents_; }

    Task<> load();
    /// Somebody has signed in, maybe somebody else: a folder that their drive does not have leads to its
    /// root.
    Task<> changeAccount();
    Q_INVOKABLE void enter(const QString& id, const QString& name);
    /// Through a folder that lies in this one.
    Q_INVOKABLE void enterThrough(const QuarkEntry& folder, const QuarkEntry& child);
    /// To a folder on the path.
    Q_INVOKABLE void goTo(int place);
    Q_INVOKABLE void goToTop(const QuarkEntry& folder);
    Q_INVOKABLE void goUp() { goTo(int(path_.size()) - 2); }
    Q_INVOKABLE void chooseVersion(const QString& fileId);

    /// While things are being chosen, all of them are rows.
    void setSelecting(bool isSelecting);
    void setWall(bool isWall);

signals:
    void changed();
    void topFoldersChanged();
    /// Another folder is shown.
    void moved();
    /// The person has come back from a folder in this one, which stands in that row.
    void returned(int row);
    void signInNeeded();

private:
    struct Step {
        QString id;
        QString name;
    };

    /// `left` is the folder from which the person comes back, if that is so.
    void open(std::vector<Step> path, QString left = {});
    void fail(const QString& reason);
    Task<> loadTopFolders();
    void setTopFolders(const std::vector<QuarkEntry>& folders);
    void arrange();
    std::vector<DriveRows::Section> sections() const;

    const Screen& page_;
    std::vector<Step> path_{{QStringLiteral("0"), QStringLiteral("根目录")}};
    FolderContents contents_;
    FolderHead head_;
    /// Kept, since QML reads a list anew for each of its elements.
    QStringList videoIds_;
    DriveRows rows_;
    QVariantList topFolders_;
    QString problem_;
    QString left_;
    QString chosenVersion_;
    bool isLoading_ = true;
    bool isSelecting_ = false;
    bool isWall_ = false;
    LatestRun newest_;
};
