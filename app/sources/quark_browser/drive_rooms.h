#pragma once

#include "app/core/screen.h"
#include "app/sources/quark/drive_entries.h"
#include "app/sources/quark/play_answers.h"
#include "app/ui/overlays/run_cancellable.h"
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
    /// As a room plays them: "video_urls", the sources that renew their addresses in "base_url", the sub-titles
    /// beside them, and whatever else it takes. Says which were left out.
    Task<Json> playable(std::vector<QuarkEntry> videos, QString quality);
    /// Their addresses. Where the sign-in has ended, the person signs in and it goes on; Cancelled when they
    /// do not.
    Task<PartialResults<QuarkPlayInfo>> playInfos(std::vector<QuarkEntry> videos, QString quality);
    Task<QuarkPlayInfo> playInfo(QuarkEntry video, QString quality);
    /// Puts them behind the episodes that the room has by now.
    Task<> add(QString roomCode, Json video, CancelToken cancel);
    Task<std::optional<Json>> findVideo(std::vector<QuarkEntry> videos, QString quality);

    const Screen& page_;
    bool needsSignIn_ = false;
    /// The last choice.
    QString quality_ = QStringLiteral("super");
};
