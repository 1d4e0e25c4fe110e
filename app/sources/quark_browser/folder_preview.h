#pragma once

#include "app/core/screen.h"
#include "app/sources/quark_browser/folder_head.h"
#include "app/ui/lists/loading.h"

/// What lies in a folder, shown beside the list before one goes there.
class QuarkFolderPreview : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QuarkEntry folder READ folder WRITE setFolder NOTIFY folderChanged)
    Q_PROPERTY(Loading* loading READ loading CONSTANT)
    Q_PROPERTY(FolderHead head READ head NOTIFY changed)
    Q_PROPERTY(bool areVersions READ areVersions NOTIFY changed)
    Q_PROPERTY(bool areEpisodes READ areEpisodes NOTIFY changed)
    /// Shown as cards.
    Q_PROPERTY(QVariantList seasons READ seasons NOTIFY changed)
    /// Shown as rows: the first videos, or the first folders where there are none.
    Q_PROPERTY(QVariantList rows READ rows NOTIFY changed)
    Q_PROPERTY(int videoCount READ videoCount NOTIFY changed)
    /// What a room would play.
    Q_PROPERTY(QVariantList roomVideos READ roomVideos NOTIFY changed)
    Q_PROPERTY(QString roomLabel READ roomLabel NOTIFY changed)

public:
    const QuarkEntry& folder() const { return folder_; }
    void setFolder(const QuarkEntry& folder);
    Loading* loading() { return &loading_; }
    const FolderHead& head() const { return head_; }
    bool areVersions() const { return contents_.kind == QuarkFolderKind::versions; }
    bool areEpisodes() const { return contents_.kind == QuarkFolderKind::episodes; }
    QVariantList seasons() const;
    const QVariantList& rows() const { return rows_; }
    int videoCount() const { return int(contents_.videos.size()); }
    QVariantList roomVideos() const;
    QString roomLabel() const;

    Q_INVOKABLE void load();
    Q_INVOKABLE void chooseVersion(const QString& fileId);

signals:
    void folderChanged();
    void changed();

private:
    void arrange();

    Loading loading_;
    QuarkEntry folder_;
    FolderContents contents_;
    FolderHead head_;
    QVariantList rows_;
    QString chosenVersion_;
};
