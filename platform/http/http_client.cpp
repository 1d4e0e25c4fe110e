#include "platform/http/http_client.h"

#include "platform/http/http_redirect.h"
#include "platform/http/http_transfer.h"
#include "platform/text/url_text.h"

#include <QRegularExpression>
#include <QSaveFile>
#include <QSslCertificate>
#include <QSslConfiguration>

namespace {

void checkMethod(const QString& method) {
    static const QRegularExpression valid("\\A[A-Z]+\\z");
    if (!valid.match(method).hasMatch())
        throw Failure(QStringLiteral("不支持的 HTTP 方法: ") + method.simplified());
}

QByteArray systemRoots() {
    const char* path = curl_version_info(CURLVERSION_NOW)->cainfo;
    QFile file(QFile::decodeName(path));
    return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
}

} // namespace

HttpClient::HttpClient(Clock& clock)
    : clock_(clock)
    , loop_(std::make_unique<CurlLoop>()) {}

HttpClient::~HttpClient() = default;

Task<HttpReply> HttpClient::send(HttpRequest request) { return follow(std::move(request), nullptr, {}); }

Task<HttpReply> HttpClient::download(HttpRequest request, QString path, HttpProgress progress) {
    const auto file = std::make_shared<QSaveFile>(path);
    if (!file->open(QSaveFile::WriteOnly))
        throw Failure(QStringLiteral("无法写入文件: ") + file->errorString());
    HttpReply reply = co_await follow(std::move(request), file, std::move(progress));
    if (reply.isSuccess()) {
        // On a worker, because it waits until a file of any size is on the disk.
        const Task<bool> saved = inBackground([file] { return file->commit(); });
        if (!co_await saved)
            throw Failure(QStringLiteral("写入文件失败: ") + file->errorString());
    }
    co_return reply;
}

Task<HttpReply> HttpClient::follow(HttpRequest request, std::shared_ptr<QIODevice> target,
                                   HttpProgress progress) {
    checkMethod(request.method);
    request.url = resolveUrl({}, request.url);
    if (request.url.isEmpty())
        throw HttpRefusedUrlError(QStringLiteral("地址无效"));

    const milliseconds start = clock_.elapsed();
    for (int redirects = 0;; ++redirects) {
        if (request.cancel && request.cancel->isCancelled())
            throw Cancelled();
        if (request.headersFor)
            request.headers = request.headersFor(request.url);
        HttpTransfer::Settings settings{trustedRoots_, {}, target, progress};
        if (request.timeout)
            settings.timeLeft = *request.timeout - (clock_.elapsed() - start);
        auto* transfer = new HttpTransfer(*loop_, clock_, request, std::move(settings));
        HttpReply reply = co_await transfer->reply();

        auto next = request.maxRedirects > 0 ? redirected(request, reply) : std::nullopt;
        if (!next)
            co_return reply;
        if (redirects == request.maxRedirects)
            throw HttpConnectionError(QStringLiteral("重定向次数过多"));
        request = std::move(*next);
    }
}

void HttpClient::addTrustedRoots(const QByteArray& pem) {
    // Read and written anew: one damaged certificate among them would make every handshake fail.
    const auto roots = QSslCertificate::fromData(pem);
    if (roots.isEmpty())
        throw Failure(QStringLiteral("没有可用的根证书"));
    QByteArray trusted = trustedRoots_.isEmpty() ? systemRoots() : trustedRoots_;
    const qsizetype known = trusted.size();
    for (const QSslCertificate& root : roots)
        if (!trusted.contains(root.toPem()))
            trusted += '\n' + root.toPem();
    // An up-to-date system has them all, and is quicker with its own.
    if (trusted.size() == known)
        return;
    trustedRoots_ = trusted;
    QSslConfiguration sockets = QSslConfiguration::defaultConfiguration();
    sockets.setCaCertificates(QSslCertificate::fromData(trusted));
    QSslConfiguration::setDefaultConfiguration(sockets);
}
