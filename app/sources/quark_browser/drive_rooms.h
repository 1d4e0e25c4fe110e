#pragma once

#include "app/core/screen.h"
#include "app/sources/quark/drive_entries.h"
#include "app/ui/overlays/operation_dialog.h"
#include "platform/async/cancel.h"
#include "platform/async/task.h"

/// What stands over the work on a room's videos.
inline OperationText processing(const QString& text) { return {text, {}, QStringLiteral("处理中")}; }

/// Rooms that play videos of the drive. Belongs to the screen that offers them.
class DriveRooms : public QObject {
    Q_OBJECT

public:
    explicit DriveRooms(const Screen& page)
        : page_(page) {}

    /// Asks for the room's name, size and quality first.
    Task<> create(std::vector<QuarkEntry> videos, QString name);
    /// Puts them behind what one of the person's rooms plays already.
    Task<> append(std::vector<QuarkEntry> videos);

signals:
    /// A room has them.
    void done();

private:
    /// As a room plays them: "video_urls", the sources that renew their addresses in "base_url", and whatever
    /// else it takes. Says which were left out.
    Task<Json> playable(std::vector<QuarkEntry> videos, QString quality);
    /// Puts them behind the episodes that the room has by now.
    Task<> add(QString roomCode, Json video, CancelToken cancel);
    Task<std::optional<Json>> findVideo(std::vector<QuarkEntry> videos, QString quality);

    const Screen& page_;
    /// The last choice.
    QString quality_ = QStringLiteral("super");
};
