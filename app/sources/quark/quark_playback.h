#pragma once

#include "app/sources/quark/play_answers.h"
#include "app/sources/quark/quark_session.h"

struct QuarkPlayWish {
    /// One of the ladder, "original" or "auto".
    QString quality = QStringLiteral("super");
    /// An answer of the last five minutes is as good as a new one.
    bool mayBeCached = false;
    /// The file itself is offered as "original" beside the streams: never, when its address comes soon after
    /// them, or however long that takes.
    enum class Original { none, soon, always };
    Original original = Original::none;
};

/// Addresses of the drive's files. A part of `QuarkDriveClient`. They are signed and run out after some
/// hours, and are let in only with `QuarkSession::mediaHeaders`.
class QuarkPlayback : public QObject {
    Q_OBJECT

public:
    QuarkPlayback(QuarkSession& session, Clock& clock);

    /// Fails when the film cannot be played; the message has the drive's hint.
    Task<QuarkPlayInfo> getPlayInfo(QString fileId, QuarkPlayWish wish = {});
    /// The qualities of a film, in the drive's order, asked for anew. Empty when there is only the file
    /// itself.
    Task<QStringList> probeQuarkResolutions(QString fileId);

    struct Download {
        QString url;
        QString title;
    };
    Task<Download> downloadInfo(QString fileId);
    /// Of pictures and subtitles.
    Task<QString> directDownloadUrl(QString fileId);

private:
    struct CachedAnswer {
        Json answer;
        milliseconds time;
    };

    /// The file itself, which the streams may do without.
    struct Original {
        Download file;
        std::optional<QuarkFailure> problem;
    };

    Task<Json> fetchPlayResponse(QString fileId, bool mayBeCached);
    Task<Original> originalOf(QString fileId);

    QuarkSession& session_;
    Clock& clock_;
    QHash<QString, CachedAnswer> answers_;
};
