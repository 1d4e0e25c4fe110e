#pragma once

#include "app/sources/quark_browser/folder_contents.h"

/// What stands over a folder that holds one title: what it is, how far the person has come, and what its
/// buttons would do.
class FolderHead {
    Q_GADGET
    QML_ANONYMOUS
    /// "Some Show", and "Some Show · Season 2" over the episodes of a season.
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    /// Of the folder itself, as it was released.
    Q_PROPERTY(QString folderName MEMBER folderName CONSTANT)
    Q_PROPERTY(QStringList tags MEMBER tags CONSTANT)
    /// "12 集 · 共 9 小时 · 13.2 GB".
    Q_PROPERTY(QString meta MEMBER meta CONSTANT)
    /// "上次看到 S01E02 · 下一集 S01E03".
    Q_PROPERTY(QString status MEMBER status CONSTANT)
    Q_PROPERTY(QuarkEntry cover MEMBER cover CONSTANT)
    /// What plays next: the episode to go on with, or the version that is chosen. It has no id when there is
    /// none.
    Q_PROPERTY(QuarkEntry focus MEMBER focus CONSTANT)
    /// "继续看 S01E03", for its button.
    Q_PROPERTY(QString focusLabel MEMBER focusLabel CONSTANT)

public:
    QString title;
    QString folderName;
    QStringList tags;
    QString meta;
    QString status;
    QuarkEntry cover;
    QuarkEntry focus;
    QString focusLabel;
};

/// `path` has the names of the folders from the root down to this one. A version that is not there stands for
/// the one that suits a room best.
FolderHead folderHeadOf(const FolderContents& contents, const QStringList& path,
                        const QString& chosenVersion);
/// The same, short, for the panel that shows what is in a folder before one goes there.
FolderHead folderPreviewOf(const FolderContents& contents, const QString& folderName,
                           const QString& chosenVersion);

/// What the last folder on the path is known by.
QString folderTitleOf(const QStringList& path);
