#pragma once

#include "app/ui/media/picture_decoder.h"
#include "platform/http/http_client.h"

#include <QCache>

struct PictureRequest {
    /// An http or https address, what comes with this program ("qrc:…"), or a file ("file:…").
    QString source;
    /// The person has just chosen it. No other file is read: anybody can write its address into a record.
    bool isChosenFile = false;
    HttpHeaders headers;
    /// Names the picture in the cache, for addresses that change while the picture does not.
    QString cacheKey;
    qint64 maxBytes = 20 << 20;
    PictureShape shape;
    /// Another picture may lie under the same address one day, as with avatars: what is kept is shown at
    /// once, and its server is asked now and then whether it still holds.
    bool mayChange = false;

    const QString& name() const { return cacheKey.isEmpty() ? source : cacheKey; }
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
    PictureStore(HttpClient& http, Clock& clock, QString folder);

    /// The picture if it is in memory or comes with the program; a null one otherwise.
    QImage atHand(const PictureRequest& request);
    /// Fails when there is no picture to be had. What nobody waits for any more is not fetched.
    Task<QImage> load(PictureRequest request, CancelToken cancel);
    /// The file as it came, for those who play it.
    Task<QByteArray> bytes(PictureRequest request, CancelToken cancel);
    /// What one has just sent to that address: it is shown everywhere at once.
    Task<> replace(QString source, QByteArray bytes);

signals:
    /// Another picture has this name now, and whoever shows the old one loads it anew.
    void changed(const QString& name);

private:
    struct Fetch;

    void keepInMemory(const PictureRequest& request, const QImage& image);
    Task<QByteArray> run(std::shared_ptr<Fetch> fetch);
    Task<HttpReply> ask(PictureRequest request, CancelToken cancel);
    QString fileOf(const QString& name) const;
    Task<> keepOnDisk(QString path, QByteArray bytes, QString tag);
    void compareSoon(const PictureRequest& request);
    Task<> compare(PictureRequest request);
    Task<> replaceNamed(QString name, QByteArray bytes, QString tag);
    Task<> lane();
    void freeLane();

    HttpClient& http_;
    Clock& clock_;
    QString folder_;
    QCache<QString, QImage> memory_;
    QHash<QString, std::shared_ptr<Fetch>> fetches_;
    int lanesInUse_ = 0;
    std::vector<Completer<>> waiting_;
    int writesSinceTrim_ = 0;
    /// When the server of a picture that may change was asked last.
    QHash<QString, milliseconds> asked_;
    /// How often a picture has been replaced: what was on its way then is old.
    QHash<QString, int> replaced_;
};
