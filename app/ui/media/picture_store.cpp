#include "app/ui/media/picture_store.h"

#include "platform/http/http_errors.h"
#include "platform/saved_file/saved_file.h"

#include <QCryptographicHash>
#include <QDir>
#include <QUrl>

namespace {

constexpr int memoryKilobytes = 96 << 10;
constexpr qint64 diskBytes = 256 << 20;
constexpr int writesBetweenTrims = 100;
constexpr int secondsOnDisk = 7 * 24 * 60 * 60;
constexpr int lanes = 6;

const QString& nameOf(const PictureRequest& request) {
    return request.cacheKey.isEmpty() ? request.source : request.cacheKey;
}

QString memoryKey(const PictureRequest& request) {
    const PictureShape& shape = request.shape;
    return QStringLiteral("%1x%2 %3 %4 ")
               .arg(shape.room.width())
               .arg(shape.room.height())
               .arg(int(shape.isCropped))
               .arg(shape.radius) +
           nameOf(request);
}

bool isRemote(const QString& source) {
    return source.startsWith(QLatin1String("http:"), Qt::CaseInsensitive) ||
           source.startsWith(QLatin1String("https:"), Qt::CaseInsensitive);
}

QByteArray readFile(const QString& path) {
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

QByteArray readLocal(const QString& source) {
    const QUrl url(source);
    return readFile(url.scheme() == QLatin1String("qrc") ? u':' + url.path() : url.toLocalFile());
}

QByteArray readFresh(const QString& path) {
    const QDateTime written = QFileInfo(path).lastModified();
    const bool isFresh = written.isValid() && written.secsTo(QDateTime::currentDateTime()) < secondsOnDisk;
    return isFresh ? readFile(path) : QByteArray();
}

} // namespace

/// The bytes of one picture on their way, for all who wait for them.
struct PictureStore::Fetch {
    PictureRequest request;
    int wantedBy = 0;
    CancelSource cancel;
    std::optional<Task<QByteArray>> task;
};

PictureStore::PictureStore(HttpClient& http, QString folder)
    : http_(http)
    , folder_(std::move(folder))
    , memory_(memoryKilobytes) {
    inBackground([folder = folder_] {
        QDir().mkpath(folder);
        keepNewestFiles(folder, diskBytes);
    });
}

QImage PictureStore::atHand(const PictureRequest& request) {
    if (const QImage* image = memory_.object(memoryKey(request)))
        return *image;
    if (!request.source.startsWith(QLatin1String("qrc:")))
        return {};
    try {
        const QImage image = decodePicture(readLocal(request.source), request.shape);
        keepInMemory(request, image);
        return image;
    } catch (const Failure&) {
        // Whoever loads it hears why.
        return {};
    }
}

void PictureStore::keepInMemory(const PictureRequest& request, const QImage& image) {
    memory_.insert(memoryKey(request), new QImage(image), image.sizeInBytes() >> 10);
}

Task<QImage> PictureStore::load(PictureRequest request, CancelToken cancel) {
    const QByteArray bytes = co_await this->bytes(request, cancel);
    if (cancel.isCancelled())
        throw Cancelled();
    Task<QImage> decoding =
        inBackground([bytes, shape = request.shape] { return decodePicture(bytes, shape); });
    const QImage image = co_await decoding;
    keepInMemory(request, image);
    co_return image;
}

Task<QByteArray> PictureStore::bytes(PictureRequest request, CancelToken cancel) {
    const QString name = nameOf(request);
    std::shared_ptr<Fetch> fetch = fetches_.value(name);
    if (!fetch) {
        fetch = std::make_shared<Fetch>();
        fetch->request = request;
        fetches_.insert(name, fetch);
        fetch->task = run(fetch);
    }
    ++fetch->wantedBy;
    // Weakly, or every picture on screen would hold on to its bytes.
    cancel.whenCancelled(this, [this, weak = std::weak_ptr(fetch), name] {
        const std::shared_ptr<Fetch> fetch = weak.lock();
        if (!fetch || --fetch->wantedBy > 0)
            return;
        fetch->cancel.cancel();
        if (fetches_.value(name) == fetch)
            fetches_.remove(name);
    });
    return *fetch->task;
}

Task<QByteArray> PictureStore::run(std::shared_ptr<Fetch> fetch) {
    const QString name = nameOf(fetch->request);
    const Finally forget(this, [this, fetch, name] {
        if (fetches_.value(name) == fetch)
            fetches_.remove(name);
    });
    const QString source = fetch->request.source;
    if (!isRemote(source)) {
        Task<QByteArray> reading = inBackground([source] { return readLocal(source); });
        co_return co_await reading;
    }
    const QByteArray hash = QCryptographicHash::hash(name.toUtf8(), QCryptographicHash::Sha256).toHex();
    const QString path = folder_ + u'/' + QString::fromLatin1(hash);
    Task<QByteArray> reading = inBackground([path] { return readFresh(path); });
    const QByteArray kept = co_await reading;
    if (!kept.isEmpty())
        co_return kept;
    const QByteArray bytes = co_await download(fetch);
    keepOnDisk(path, bytes);
    co_return bytes;
}

Task<QByteArray> PictureStore::download(std::shared_ptr<Fetch> fetch) {
    co_await lane();
    const Finally free(this, [this] { freeLane(); });
    if (fetch->cancel.token().isCancelled())
        throw Cancelled();
    HttpRequest request{.url = fetch->request.source,
                        .headers = fetch->request.headers,
                        .idleTimeout = 20s,
                        .maxBytes = fetch->request.maxBytes,
                        .cancel = fetch->cancel.token()};
    std::optional<HttpReply> reply;
    try {
        reply = co_await http_.send(std::move(request));
    } catch (const HttpConnectionError& error) {
        throw PictureOutOfReach(error.message());
    } catch (const HttpTimeoutError& error) {
        throw PictureOutOfReach(error.message());
    }
    if (reply->isSuccess())
        co_return reply->body;
    const QString problem = QStringLiteral("图片加载失败: %1").arg(reply->status);
    if (reply->status >= 500)
        throw PictureOutOfReach(problem);
    throw Failure(problem);
}

void PictureStore::keepOnDisk(const QString& path, const QByteArray& bytes) {
    const bool isTrimTime = ++writesSinceTrim_ % writesBetweenTrims == 0;
    inBackground([path, bytes, isTrimTime, folder = folder_] {
        try {
            saveFile(path, bytes);
        } catch (const Failure&) {
            // A full disk costs the cache, not the picture.
        }
        if (isTrimTime)
            keepNewestFiles(folder, diskBytes);
    });
}

Task<> PictureStore::lane() {
    if (lanesInUse_ < lanes) {
        ++lanesInUse_;
        co_return;
    }
    waiting_.emplace_back();
    const Task<> turn = waiting_.back().task();
    co_await turn;
}

void PictureStore::freeLane() {
    if (waiting_.empty()) {
        --lanesInUse_;
        return;
    }
    // The newest first: it is what the person looks at now.
    const Completer<> next = waiting_.back();
    waiting_.pop_back();
    next.complete();
}
