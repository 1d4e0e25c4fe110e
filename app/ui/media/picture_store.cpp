#include "app/ui/media/picture_store.h"

#include "platform/http/http_errors.h"
#include "platform/saved_file/saved_file.h"
#include "platform/text/local_path.h"

#include <QCryptographicHash>
#include <QDir>
#include <QUrl>

namespace {

constexpr int memoryKilobytes = 96 << 10;
constexpr qint64 diskBytes = 256 << 20;
constexpr int writesBetweenTrims = 100;
constexpr int secondsOnDisk = 7 * 24 * 60 * 60;
constexpr int lanes = 6;
constexpr milliseconds laneTime = 3s;
constexpr milliseconds betweenQuestions = 5min;

QString memoryKey(const PictureRequest& request) {
    const PictureShape& shape = request.shape;
    return QStringLiteral("%1x%2 %3 %4 ")
               .arg(shape.room.width())
               .arg(shape.room.height())
               .arg(int(shape.isCropped))
               .arg(shape.radius) +
           request.name();
}

QByteArray readFile(const QString& path) {
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

bool isOfProgram(const QString& source) { return source.startsWith(QLatin1String("qrc:")); }

QByteArray readLocal(const QString& source) {
    return isOfProgram(source) ? readFile(u':' + QUrl(source).path())
                               : readPictureFile(QUrl(source).toLocalFile());
}

QByteArray readFresh(const QString& path) {
    const QDateTime written = QFileInfo(path).lastModified();
    const bool isFresh = written.isValid() && written.secsTo(QDateTime::currentDateTime()) < secondsOnDisk;
    return isFresh ? readFile(path) : QByteArray();
}

/// Beside the picture, what its server calls this state of it.
QString tagFile(const QString& path) { return path + QStringLiteral(".tag"); }

void writePicture(const QString& path, const QByteArray& bytes, const QString& tag) {
    QFile::remove(tagFile(path));
    try {
        saveFile(path, bytes);
        if (!tag.isEmpty())
            saveFile(tagFile(path), tag.toUtf8());
    } catch (const Failure&) {
        // A full disk costs the cache, not the picture; an older one would be wrong.
        QFile::remove(path);
    }
}

} // namespace

/// The bytes of one picture on their way, for all who wait for them.
struct PictureStore::Fetch {
    PictureRequest request;
    int wantedBy = 0;
    CancelSource cancel;
    std::optional<Task<QByteArray>> task;
};

PictureStore::PictureStore(HttpClient& http, Clock& clock, QString folder)
    : http_(http)
    , clock_(clock)
    , folder_(std::move(folder))
    , memory_(memoryKilobytes) {
    inBackground([folder = folder_] {
        QDir().mkpath(folder);
        keepNewestFiles(folder, diskBytes);
    });
}

QImage PictureStore::atHand(const PictureRequest& request) {
    if (const QImage* image = memory_.object(memoryKey(request))) {
        compareSoon(request);
        return *image;
    }
    if (!isOfProgram(request.source))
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
    const int replaced = replaced_.value(request.name());
    QByteArray bytes;
    try {
        bytes = co_await this->bytes(request, cancel);
    } catch (const Failure&) {
        // Others still wait for it, and hear why there is none.
        if (!cancel.isCancelled())
            throw;
    }
    if (cancel.isCancelled())
        throw Cancelled();
    Task<QImage> decoding = inBackground([bytes, shape = request.shape, isChosen = request.isChosenFile] {
        return decodePicture(bytes, shape, isChosen);
    });
    const QImage image = co_await decoding;
    if (replaced == replaced_.value(request.name()))
        keepInMemory(request, image);
    co_return image;
}

Task<QByteArray> PictureStore::bytes(PictureRequest request, CancelToken cancel) {
    const QString name = request.name();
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
    const QString name = fetch->request.name();
    const Finally forget(this, [this, fetch, name] {
        if (fetches_.value(name) == fetch)
            fetches_.remove(name);
    });
    const QString source = fetch->request.source;
    if (!isWebAddress(source)) {
        if (!isOfProgram(source) && !fetch->request.isChosenFile)
            throw Failure(QStringLiteral("图片地址无效"));
        Task<QByteArray> reading = inBackground([source] { return readLocal(source); });
        co_return co_await reading;
    }
    const QString path = fileOf(name);
    const int replaced = replaced_.value(name);
    Task<QByteArray> reading = inBackground([path] { return readFresh(path); });
    const QByteArray kept = co_await reading;
    if (!kept.isEmpty()) {
        compareSoon(fetch->request);
        co_return kept;
    }
    asked_.insert(name, clock_.elapsed());
    const HttpReply reply = co_await ask(fetch->request, fetch->cancel.token());
    if (replaced == replaced_.value(name))
        keepOnDisk(path, reply.body, reply.headers.value("ETag"));
    co_return reply.body;
}

/// A reply with a picture, or one that says that the known one still holds.
Task<HttpReply> PictureStore::ask(PictureRequest picture, CancelToken cancel) {
    co_await lane();
    // A host that takes its time does not hold up the pictures of all others.
    Timer slow(clock_, [this] { freeLane(); });
    slow.once(laneTime);
    const Finally free(this, [this, &slow] {
        if (slow.isActive())
            freeLane();
    });
    if (cancel.isCancelled())
        throw Cancelled();
    HttpRequest request{.url = picture.source,
                        .headers = picture.headers,
                        .idleTimeout = 20s,
                        .maxBytes = picture.maxBytes,
                        .cancel = cancel};
    std::optional<HttpReply> reply;
    try {
        reply = co_await http_.send(std::move(request));
    } catch (const HttpConnectionError& error) {
        throw PictureOutOfReach(error.message());
    } catch (const HttpTimeoutError& error) {
        throw PictureOutOfReach(error.message());
    }
    if (reply->isSuccess() || reply->status == 304)
        co_return std::move(*reply);
    const QString problem = QStringLiteral("图片加载失败: %1").arg(reply->status);
    if (reply->status >= 500)
        throw PictureOutOfReach(problem);
    throw Failure(problem);
}

QString PictureStore::fileOf(const QString& name) const {
    const QByteArray hash = QCryptographicHash::hash(name.toUtf8(), QCryptographicHash::Sha256).toHex();
    return folder_ + u'/' + QString::fromLatin1(hash);
}

Task<> PictureStore::keepOnDisk(QString path, QByteArray bytes, QString tag) {
    const bool isTrimTime = ++writesSinceTrim_ % writesBetweenTrims == 0;
    const Task<> writing = inBackground([path, bytes, tag, isTrimTime, folder = folder_] {
        writePicture(path, bytes, tag);
        if (isTrimTime)
            keepNewestFiles(folder, diskBytes);
    });
    co_await writing;
}

void PictureStore::compareSoon(const PictureRequest& request) {
    const QString& name = request.name();
    const auto last = asked_.constFind(name);
    if (!request.mayChange || (last != asked_.cend() && clock_.elapsed() - *last < betweenQuestions))
        return;
    asked_.insert(name, clock_.elapsed());
    compare(request);
}

Task<> PictureStore::compare(PictureRequest request) {
    const QString path = fileOf(request.name());
    const int replaced = replaced_.value(request.name());
    Task<QByteArray> reading = inBackground([path] { return readFile(tagFile(path)); });
    const QByteArray tag = co_await reading;
    if (!tag.isEmpty())
        request.headers.set("If-None-Match", QString::fromUtf8(tag));
    const CancelSource cancel;
    try {
        const HttpReply reply = co_await ask(request, cancel.token());
        if (reply.status == 304 || replaced != replaced_.value(request.name()))
            co_return;
        Task<bool> comparing = inBackground([path, body = reply.body] { return readFile(path) == body; });
        if (!co_await comparing)
            co_await replaceNamed(request.name(), reply.body, reply.headers.value("ETag"));
    } catch (const Failure&) {
        // What is kept is good enough until the next time.
    }
}

Task<> PictureStore::replace(QString source, QByteArray bytes) {
    asked_.insert(source, clock_.elapsed());
    return replaceNamed(source, bytes, {});
}

Task<> PictureStore::replaceNamed(QString name, QByteArray bytes, QString tag) {
    ++replaced_[name];
    co_await keepOnDisk(fileOf(name), bytes, tag);
    fetches_.remove(name);
    for (const QString& key : memory_.keys())
        if (key.endsWith(u' ' + name))
            memory_.remove(key);
    emit changed(name);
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
