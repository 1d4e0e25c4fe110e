#pragma once

#include "app/sources/quark/drive_entries.h"

/// A film that the person may want to go on with.
class QuarkContinueItem {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QuarkEntry entry MEMBER entry CONSTANT)
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    Q_PROPERTY(bool isNextEpisode MEMBER isNextEpisode CONSTANT)
    /// "还剩 24 分钟", "接着看下一集 · 45 分钟".
    Q_PROPERTY(QString status READ status CONSTANT)
    /// "看到 47% · 3 小时前在电脑上", as it was when the item was made.
    Q_PROPERTY(QString meta MEMBER meta CONSTANT)
    /// "4K 杜比视界".
    Q_PROPERTY(QString badge READ badge CONSTANT)

public:
    QuarkContinueItem() = default;
    /// `played` is the file that was played, with the device in "_device"; `entry` is what to open.
    QuarkContinueItem(Json entry, QString title, bool isNextEpisode, const Json& played,
                      const QDateTime& now);

    QString status() const;
    QString badge() const;

    QuarkEntry entry;
    QString title;
    bool isNextEpisode = false;
    QString device;
    std::optional<QDateTime> lastPlayedAt;
    QString meta;
};
