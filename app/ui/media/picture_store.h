#pragma once

#include "app/ui/media/picture_decoder.h"
#include "platform/http/http_client.h"

#include <QCache>

struct PictureRequest {
    /// An http or https address, or a file or resource of this program ("file:…", "qrc:…").
    QString source;
    HttpHeaders headers;
    /// Names the picture in the cache, for addresses that change while the picture does not.
    QString cacheKey;
    qint64 maxBytes = 20 << 20;
    PictureShape shape;
};

/// Its server is away, or has other troubles: the same picture may come later.
class PictureOutOfReach : public Failure {
public:
    using Failure::Failure;
};

/// Fetches and decodes pictures for RemoteImage and keeps them: the latest in memory, as they are shown, and
/// those of the last week on disk, as they came. App-wide, on the UI thread; files are read and pictures
/// decoded on workers.
class PictureStore : public QObject {
    Q_OBJECT

public:
    PictureStore(HttpClient& http, QString folder);

    /// The picture if it is in memory or comes with the program; a null one otherwise.
    QImage atHand(const PictureRequest& request);
    /// Fails when there is no picture to be had. What nobody waits for any more is not fetched.
    Task<QImage> load(PictureRequest request, CancelToken cancel);
    /// The file as it came, for those who play it.
    Task<QByteArray> bytes(PictureRequest request, CancelToken cancel);

private:
    struct Fetch;

    void keepInMemory(const PictureRequest& request, const QImage& image);
    Task<QByteArray> run(std::shared_ptr<Fetch> fetch);
    Task<QByteArray> download(std::shared_ptr<Fetch> fetch);
    void keepOnDisk(const QString& path, const QByteArray& bytes);
    Task<> lane();
    void freeLane();

    HttpClient& http_;
    QString folder_;
    QCache<QString, QImage> memory_;
    QHash<QString, std::shared_ptr<Fetch>> fetches_;
    int lanesInUse_ = 0;
    std::vector<Completer<>> waiting_;
    int writesSinceTrim_ = 0;
};
