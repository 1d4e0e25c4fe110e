#include "app/library/downloads/media_fetcher.h"

#include "app/library/downloads/episode_folder.h"
#include "platform/http/browser_name.h"
#include "platform/web_view/media_address.h"

#include <QRegularExpression>

#include <filesystem>

namespace {

constexpr qint64 mostListBytes = 8 << 20;
/// Some hosts fetch a film from elsewhere before they send it.
constexpr milliseconds longestSilence = 30min;
const QByteArray listStart = "#EXTM3U";

/// Not what was asked for, so that nothing more of it need be read.
struct NoList {};
/// The host has another film by now, or none that could be continued.
struct OtherFilm {};

bool mayBeList(const QByteArray& start) {
    const QByteArray text = start.trimmed();
    return text.startsWith(listStart) || (text.size() < listStart.size() && listStart.startsWith(text));
}

/// Networks on trains answer everything with the page on which one signs in to them.
bool isPage(QByteArrayView start) {
    const QByteArray text =
        start.first(std::min<qsizetype>(start.size(), 64)).toByteArray().trimmed().toLower();
    return text.startsWith("<!doctype html") || text.startsWith("<html");
}

void mustBeSuccess(const HttpReply& reply) {
    if (reply.isSuccess())
        return;
    for (const long status : {401, 403, 404, 410})
        if (reply.status == status)
            throw AddressRefused(status, QStringLiteral("视频地址已失效（%1）").arg(status));
    const QString problem = QStringLiteral("视频服务器返回错误（%1）").arg(reply.status);
    if (reply.status >= 500 || reply.status == 429)
        throw LineBroken(problem);
    throw Failure(problem);
}

/// Where a reply begins and how long the whole film is, 0 when the host does not say. "bytes 1000-4999/5000";
/// without it, all of a file comes from its first byte on.
HlsRange sentRange(const HttpReply& head) {
    static const QRegularExpression form(R"((\d+)-\d+/(\d*))");
    const auto range = form.match(head.headers.value("Content-Range"));
    if (head.status == 206)
        return {range.captured(1).toLongLong(), range.captured(2).toLongLong()};
    // What comes packed although it was not to be is longer than that.
    const bool isPacked = head.headers.contains("Content-Encoding");
    return {0, isPacked ? 0 : head.headers.value("Content-Length").toLongLong()};
}

/// A film in one file, as it grows.
class FilmFile {
public:
    FilmFile(const QString& folder, QString address, std::shared_ptr<DownloadEpisode> episode)
        : folder_(folder)
        , address_(std::move(address))
        , episode_(std::move(episode))
        , file_(folder + '/' + filmFileName) {
        if (file_.size() > 0 && originOfFolder(folder_).isEmpty())
            file_.clear();
    }

    qint64 size() const { return file_.size(); }
    bool isWhole() const { return isLengthOfFilm(folder_, size()); }
    void startOver() { file_.clear(); }

    /// Of each reply, by which it is told from the next.
    void expectReply() { hasBegun_ = false; }
    bool hasBegun() const { return hasBegun_; }
    /// Without a length, a reply's regular end is the film's.
    bool hasLength() const { return total_ > 0; }
    void take(const HttpReply& head, QByteArrayView piece) {
        if (!hasBegun_)
            begin(head);
        file_.append(piece);
        episode_->receivedBytes += piece.size();
        episode_->totalBytes = size();
        if (total_ > 0)
            episode_->progressPercent = double(size()) / double(total_);
    }
    void finish() {
        file_.finish();
        keepOnly(folder_, {filmFileName});
    }

private:
    void begin(const HttpReply& head) {
        if (head.headers.value("Content-Type").startsWith("text/html", Qt::CaseInsensitive)) {
            const QString problem = QStringLiteral("这个地址是一个网页，不是视频");
            if (isDirectVideoUrl(address_))
                throw PageInstead(problem);
            throw AddressRefused(head.status, problem);
        }
        const HlsRange range = sentRange(head);
        total_ = range.length;
        const QByteArray origin = originOf(head);
        if (range.start != size() || (range.start > 0 && origin != originOfFolder(folder_))) {
            if (head.status == 206)
                throw OtherFilm();
            file_.clear();
        }
        if (size() == 0)
            noteOrigin(folder_, origin);
        hasBegun_ = true;
    }
    /// Addresses carry signatures that change, so the host's own mark of the file counts where it gives one.
    QByteArray originOf(const HttpReply& head) const {
        for (const char* mark : {"ETag", "Last-Modified"})
            if (head.headers.contains(mark))
                return QByteArray::number(total_) + ' ' + head.headers.value(mark).toUtf8();
        return QByteArray::number(total_) + ' ' + address_.toUtf8();
    }

    QString folder_;
    QString address_;
    std::shared_ptr<DownloadEpisode> episode_;
    GrowingFile file_;
    qint64 total_ = 0;
    bool hasBegun_ = false;
};

} // namespace

HttpRequest MediaFetcher::request(const QString& address) const {
    HttpRequest request{.url = address, .connectTimeout = 30s, .idleTimeout = 15s, .cancel = cancel_};
    // As the player does: who lets it play lets it keep.
    request.headers.set("User-Agent", browserUserAgent);
    return request;
}

Task<HttpReply> MediaFetcher::receive(HttpRequest request, HttpSink sink) {
    QString problem;
    try {
        co_return co_await http_.receive(std::move(request), std::move(sink));
    } catch (const HttpTimeoutError& error) {
        // Who was silent for so long has nothing to say.
        if (error.limit() == longestSilence)
            throw;
        problem = error.message();
    } catch (const HttpConnectionError& error) {
        problem = error.message();
    } catch (const HttpHandshakeError& error) {
        problem = error.message();
    }
    throw LineBroken(problem);
}

Task<std::optional<HlsText>> MediaFetcher::fetchList(QString address) {
    const auto text = std::make_shared<QByteArray>();
    const HttpSink read = [text](const HttpReply&, QByteArrayView piece) {
        text->append(piece);
        if (!mayBeList(*text))
            throw NoList();
    };
    HttpRequest asked = request(address);
    asked.maxBytes = mostListBytes;
    try {
        const HttpReply reply = co_await receive(std::move(asked), read);
        mustBeSuccess(reply);
        if (text->trimmed().startsWith(listStart))
            co_return HlsText{QString::fromUtf8(*text), reply.url};
    } catch (const NoList&) {
        // Then it is the film itself.
    }
    co_return std::nullopt;
}

Task<qint64> MediaFetcher::fetchFile(OfflineFile wanted, QString folder) {
    const auto file = std::make_shared<GrowingFile>(folder + '/' + wanted.name);
    file->clear();
    const std::optional<HlsRange> range = wanted.range;
    const HttpSink write = [file, range, episode = episode_](const HttpReply& head, QByteArrayView piece) {
        if (range && head.status != 206)
            throw Failure(QStringLiteral("视频服务器不支持分段读取"));
        if (file->size() == 0 && isPage(piece))
            throw LineBroken(QStringLiteral("网络返回了网页，不是视频"));
        file->append(piece);
        episode->receivedBytes += piece.size();
    };
    HttpRequest asked = request(wanted.address);
    if (range)
        asked.headers.set(
            "Range", QStringLiteral("bytes=%1-%2").arg(range->start).arg(range->start + range->length - 1));
    const HttpReply reply = co_await receive(std::move(asked), write);
    mustBeSuccess(reply);
    const qint64 size = file->size();
    if (range && size != range->length)
        throw Failure(QStringLiteral("视频分片不完整"));
    const Task<> finishing = inBackground([file] { file->finish(); });
    co_await finishing;
    co_return size;
}

Task<qint64> MediaFetcher::fetchPatiently(OfflineFile wanted, QString folder) {
    for (Retries retries(4s);; co_await pause(retries))
        try {
            co_return co_await fetchFile(wanted, folder);
        } catch (const AddressRefused& refusal) {
            // An address that has expired does not come back; a part may be late on one of many hosts.
            if (refusal.status != 404 || retries.areOver())
                throw;
        } catch (const Failure&) {
            // Lines break all the time.
            if (retries.areOver())
                throw;
        }
}

Task<> MediaFetcher::fetchFilm(QString address, QString folder) {
    const auto makeFolder = [folder] {
        std::filesystem::create_directories(QFileInfo(folder).filesystemFilePath());
    };
    const Task<> making = inBackground(makeFolder);
    co_await making;
    auto film = std::make_shared<FilmFile>(folder, address, episode_);
    const HttpSink write = [film](const HttpReply& head, QByteArrayView piece) { film->take(head, piece); };
    for (bool wasOther = false; !film->isWhole();) {
        const qint64 known = film->size();
        HttpRequest asked = request(address);
        asked.isFile = true;
        asked.idleTimeout = 60s;
        asked.firstByteTimeout = longestSilence;
        if (known > 0)
            asked.headers.set("Range", QStringLiteral("bytes=%1-").arg(known));
        film->expectReply();
        bool isOther = false;
        try {
            const HttpReply reply = co_await receive(std::move(asked), write);
            isOther = reply.status == 416 && known > 0;
            if (!isOther)
                mustBeSuccess(reply);
        } catch (const OtherFilm&) {
            isOther = true;
        }
        if (isOther) {
            if (std::exchange(wasOther, true))
                throw Failure(QStringLiteral("视频在下载时发生了变化"));
            film->startOver();
        } else if (!film->hasBegun()) {
            throw Failure(known == 0 ? QStringLiteral("视频文件是空的")
                                     : QStringLiteral("视频服务器没有发送视频的其余部分"));
        } else if (!film->hasLength()) {
            break;
        }
    }
    const Task<> finishing = inBackground([film] { film->finish(); });
    co_await finishing;
}
