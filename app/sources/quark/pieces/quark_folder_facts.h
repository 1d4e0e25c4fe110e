#pragma once

#include "app/core/screen.h"
#include "app/sources/quark/folder_stats.h"

/// What a folder's card or poster says of the videos inside. Cards of the same folder share one reading.
class QuarkFolderFacts : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QuarkEntry folder MEMBER folder_ NOTIFY folderChanged)
    Q_PROPERTY(QuarkFolderStats stats READ stats NOTIFY changed)
    /// "正在读取…", the folder's numbers, or that they could not be had.
    Q_PROPERTY(QString status READ status NOTIFY changed)
    /// "看到 S01E05"; empty when nothing was begun.
    Q_PROPERTY(QString lastWatched READ lastWatched NOTIFY changed)
    /// "12 集", "3 个版本"; empty when the folder is not known to be either.
    Q_PROPERTY(QString badge READ badge NOTIFY changed)
    /// What else its name tells: "2023 · 4K · 45.2 GB".
    Q_PROPERTY(QString tags READ tags NOTIFY changed)

public:
    QuarkFolderFacts();

    const QuarkFolderStats& stats() const { return stats_; }
    QString status() const;
    QString lastWatched() const;
    QString badge() const;
    QString tags() const;

signals:
    void folderChanged();
    void changed();

private:
    enum class State { pending, failed, known };

    void opened() override { read(); }
    Task<> read();

    QuarkEntry folder_;
    QuarkFolderStats stats_;
    State state_ = State::pending;
    bool isOpen_ = false;
};
