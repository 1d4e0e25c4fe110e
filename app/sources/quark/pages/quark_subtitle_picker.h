#pragma once

#include "app/core/screen.h"
#include "platform/async/latest_run.h"

/// A file or folder in the picker.
class SubtitleRow {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    /// "与视频同名 · SRT · 48.0KB".
    Q_PROPERTY(QString note MEMBER note CONSTANT)
    Q_PROPERTY(bool isFolder MEMBER isFolder CONSTANT)
    Q_PROPERTY(bool isSubtitle MEMBER isSubtitle CONSTANT)
    /// Its name begins like the film's.
    Q_PROPERTY(bool isMatch MEMBER isMatch CONSTANT)

public:
    QString fid;
    QString name;
    QString note;
    bool isFolder = false;
    bool isSubtitle = false;
    bool isMatch = false;
};
/// Folders first, then those that are named like the film, each by name. Without `showsAll` there is nothing
/// but folders and sub-titles.
std::vector<SubtitleRow> subtitleRowsOf(const std::vector<Json>& entries, const QString& videoTitle,
                                        bool showsAll);

/// Looks through the person's drive for sub-titles, beginning where the film lies. Its view closes with
/// "url", "title", "fid" and "headers", a JSON text.
class QuarkSubtitlePicker : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString videoTitle MEMBER videoTitle_)
    /// Empty when the film's folder is not known.
    Q_PROPERTY(QString startFolderId MEMBER startFolderId_)
    Q_PROPERTY(QString startFolderName MEMBER startFolderName_)

    Q_PROPERTY(QStringList path READ path NOTIFY changed)
    Q_PROPERTY(QVariantList rows READ rows NOTIFY rowsChanged)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    /// The address of the chosen one is being fetched.
    Q_PROPERTY(bool isResolving READ isResolving NOTIFY changed)
    Q_PROPERTY(QString problem READ problem NOTIFY changed)
    Q_PROPERTY(bool showsAllFiles READ showsAllFiles NOTIFY changed)

public:
    QStringList path() const;
    const QVariantList& rows() const { return rows_; }
    bool isLoading() const { return isLoading_; }
    bool isResolving() const { return isResolving_; }
    const QString& problem() const { return problem_; }
    bool showsAllFiles() const { return showsAllFiles_; }

    Q_INVOKABLE void reload() { loadFolder(); }
    Q_INVOKABLE void toggleShowAll();
    Q_INVOKABLE void goToCrumb(int index);
    Q_INVOKABLE void choose(int row);

signals:
    void changed();
    void rowsChanged();
    void closeRequested(const QVariant& answer);

private:
    /// A folder on the way from the root.
    struct Step {
        QString id;
        QString name;
    };

    void opened() override;
    std::vector<Step> savedPath() const;
    void savePath();
    Task<> loadFolder();
    Task<> signIn();
    Task<> pick(SubtitleRow row);
    void applyFilter();

    QString videoTitle_;
    QString startFolderId_;
    QString startFolderName_;
    std::vector<Step> path_;
    std::vector<Json> entries_;
    QVariantList rows_;
    QString problem_;
    bool isLoading_ = true;
    bool isResolving_ = false;
    bool showsAllFiles_ = false;
    LatestRun newest_;
};
