/*
 * Sends HTTP requests and follows their redirects. send, download and receive all lead to follow,
 * which waits until curl is ready and, for https, until roots being added are in place, and then
 * runs one HttpTransfer per address on the current CurlLoop. loop() starts a new one when the last
 * is stale, while older ones finish what they have. Roots are added by a chain of tasks, whose
 * latest stands in addingRoots_.
 */
#include "platform/http/http_client.h"

#include "platform/curl/curl_library.h"
#include "platform/http/http_redirect.h"
#include "platform/http/http_transfer.h"
#include "platform/saved_file/saved_file.h"
#include "platform/text/url_text.h"

#include <QRegularExpression>
#include <QSslCertificate>
#include <QSslConfiguration>

namespace {

// The anchors cover the whole text, where "$" would let a line break at the end pass. Small
// letters are refused, not converted.
void checkMethod(const QString& method) {
    static const QRegularExpression valid("\\A[A-Z]+\\z");
    if (!valid.match(method).hasMatch())
        throw Failure(QStringLiteral("不支持的 HTTP 方法: ") + method.simplified());
}

// A file that cannot be read gives an empty text, so the roots are then built from the added ones
// alone.
QByteArray systemRoots() {
    const char* path = curl_version_info(CURLVERSION_NOW)->cainfo;
    QFile file(QFile::decodeName(path));
    return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
}

// Compares the certificates as text, byte by byte. One that is merely wrapped differently counts
// as missing, which only costs the closer look in extendedRoots. A beginning without an end counts
// as missing, too.
bool hasAll(const QByteArray& trusted, const QByteArray& pem) {
    const QByteArray end = "-----END CERTIFICATE-----";
    for (qsizetype from = pem.indexOf("-----BEGIN"), to; from >= 0; from = pem.indexOf("-----BEGIN", to)) {
        to = pem.indexOf(end, from);
        if (to < 0 || !trusted.contains(pem.mid(from, to + end.size() - from)))
            return false;
    }
    return true;
}

/// Both together; empty when the first has them all, for an up-to-date system is quicker with its own.
QByteArray extendedRoots(QByteArray trusted, const QByteArray& pem) {
    // Reading certificates loads libraries, which holds up whatever else the program loads at its start.
    if (hasAll(trusted, pem))
        return {};
    // If the size is unchanged at the end, nothing was new after all, and the empty result says
    // so.
    const qsizetype known = trusted.size();
    // Read and written anew: one damaged certificate among them would make every handshake fail.
    for (const QSslCertificate& root : QSslCertificate::fromData(pem))
        if (!trusted.contains(root.toPem()))
            trusted += '\n' + root.toPem();
    return trusted.size() == known ? QByteArray() : trusted;
}

} // namespace

HttpClient::HttpClient(Clock& clock)
    : clock_(clock) {}

HttpClient::~HttpClient() = default;

Task<HttpReply> HttpClient::send(HttpRequest request) { return follow(std::move(request), nullptr, {}); }

Task<HttpReply> HttpClient::download(HttpRequest request, QString path, HttpProgress progress) {
    // Shared, because the sink and the task on the worker both need it. QSaveFile writes beside
    // the target and replaces it on commit, so an older file stays as it was after an error or a
    // reply without success.
    const auto file = std::make_shared<QSaveFile>(path);
    if (!file->open(QSaveFile::WriteOnly))
        throw Failure(QStringLiteral("无法写入文件: ") + file->errorString());
    request.isFile = true;
    const HttpSink write = [file](const HttpReply&, QByteArrayView piece) {
        if (file->write(piece.data(), piece.size()) != piece.size())
            throw Failure(QStringLiteral("写入文件失败: ") + file->errorString());
    };
    HttpReply reply = co_await follow(std::move(request), write, std::move(progress));
    if (reply.isSuccess()) {
        // On a worker, because it waits until a file of any size is on the disk.
        const Task<> saved = inBackground([file] { commitWhole(*file); });
        try {
            co_await saved;
        } catch (const Failure& failure) {
            throw Failure(QStringLiteral("写入文件失败: ") + failure.message());
        }
    }
    co_return reply;
}

Task<HttpReply> HttpClient::receive(HttpRequest request, HttpSink sink, HttpProgress progress) {
    return follow(std::move(request), std::move(sink), std::move(progress));
}

// The parameters are taken by value because the coroutine goes on after its caller's own variables
// may be gone.
Task<HttpReply> HttpClient::follow(HttpRequest request, HttpSink sink, HttpProgress progress) {
    checkMethod(request.method);
    co_await curlReady();
    request.url = resolveUrl({}, request.url);
    if (request.url.isEmpty())
        throw HttpRefusedUrlError(QStringLiteral("地址无效"));

    if (addingRoots_ && request.url.startsWith(QLatin1String("https:")))
        co_await *addingRoots_;
    // The clock starts after the waits above, so they do not use up the request's timeout.
    const milliseconds start = clock_.elapsed();
    for (int redirects = 0;; ++redirects) {
        // Asked again before each redirect, so no further transfer starts after a cancel.
        if (request.cancel && request.cancel->isCancelled())
            throw Cancelled();
        // Made anew for each address, so that a redirect to another host gets the headers meant
        // for that host.
        if (request.headersFor)
            request.headers = request.headersFor(request.url);
        HttpTransfer::Settings settings{trustedRoots_, {}, sink, progress};
        // All redirects share one timeout: of 10 seconds, a first reply after 4 leaves 6 for the
        // next.
        if (request.timeout)
            settings.timeLeft = *request.timeout - (clock_.elapsed() - start);
        // Not deleted here, as the loop owns its transfers.
        auto* transfer = new HttpTransfer(loop(), clock_, request, std::move(settings));
        HttpReply reply = co_await transfer->reply();

        // With maxRedirects 0 the caller gets the redirecting reply itself.
        auto next = request.maxRedirects > 0 ? redirected(request, reply) : std::nullopt;
        if (!next)
            co_return reply;
        // Counts redirects already followed: with a maximum of 2, three requests are sent, and a
        // redirect from the third fails.
        if (redirects == request.maxRedirects)
            throw HttpConnectionError(QStringLiteral("重定向次数过多"));
        request = std::move(*next);
    }
}

CurlLoop& HttpClient::loop() {
    if (loops_.empty() || loops_.back()->isStale()) {
        // Loops with transfers stay until a later call finds them idle; deleting one would end its
        // transfers.
        std::erase_if(loops_, [](const auto& loop) { return loop->isIdle(); });
        loops_.push_back(std::make_unique<CurlLoop>());
    }
    return *loops_.back();
}

void HttpClient::addTrustedRoots(const QByteArray& pem) {
    // Thrown straight to the caller, since this is no coroutine; later failures are held by the
    // task.
    if (!pem.contains("-----BEGIN CERTIFICATE-----"))
        throw Failure(QStringLiteral("没有可用的根证书"));
    addingRoots_ = trustAlso(pem);
}

Task<> HttpClient::trustAlso(QByteArray pem) {
    // Copied, because addTrustedRoots replaces addingRoots_ while this waits. Going one after
    // another lets each addition build on the roots of the one before.
    if (const std::optional<Task<>> earlier = addingRoots_)
        co_await *earlier;
    co_await curlReady();
    // On a worker: it would hold up the program's first picture.
    const Task<QByteArray> extended = inBackground([pem, trusted = trustedRoots_] {
        // Works on copies, so the worker touches no member. The system's roots are the base as
        // long as trustedRoots_ is empty.
        return extendedRoots(trusted.isEmpty() ? systemRoots() : trusted, pem);
    });
    const QByteArray roots = co_await extended;
    if (roots.isEmpty())
        co_return;
    trustedRoots_ = roots;
    // Qt's own sockets do not go through curl and have to be given the same roots.
    QSslConfiguration sockets = QSslConfiguration::defaultConfiguration();
    sockets.setCaCertificates(QSslCertificate::fromData(roots));
    QSslConfiguration::setDefaultConfiguration(sockets);
}
