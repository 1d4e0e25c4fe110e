#include "platform/http/http_transfer.h"

#include "platform/cut_off/cut_off.h"
#include "platform/http/http_errors.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QFile>

namespace {

constexpr milliseconds defaultConnectTimeout = 60s;
/// How long a connection lives on that is dead.
constexpr auto patienceWithDead = 10s;
constexpr qint64 mostKeptBytes = 16 << 20;
constexpr qint64 anySize = std::numeric_limits<qint64>::max();

/// Every later request to the same server would go out on a connection that is dead.
int endWhenDead(void*, curl_socket_t socket, curlsocktype) {
    endWhenCutOff(std::intptr_t(socket), patienceWithDead);
    return CURL_SOCKOPT_OK;
}

QByteArray formBody(const FormFields& fields) {
    QStringList pairs;
    for (const auto& [name, value] : fields)
        pairs += formValue(name) + '=' + formValue(value);
    return pairs.join('&').toLatin1();
}

} // namespace

HttpTransfer::HttpTransfer(CurlLoop& loop, Clock& clock, HttpRequest request, Settings settings)
    : Transfer(loop)
    , loop_(loop)
    , request_(std::move(request))
    , settings_(std::move(settings))
    , limit_(clock, [this] { giveUp(*request_.timeout); })
    , idle_(clock, [this] { giveUp(*longestPause()); }) {
    reply_.url = request_.url;
    setConnection();
    setBody();
    setHeaders();
    setSignIn();
    setLimits();
    loop_.add(handle_.get());
}

template <class Value> void HttpTransfer::set(CURLoption option, Value value) {
    if (const CURLcode result = curl_easy_setopt(handle_.get(), option, value); result != CURLE_OK)
        throw HttpConnectionError(QString::fromUtf8(curl_easy_strerror(result)));
}

void HttpTransfer::setConnection() {
    set(CURLOPT_PRIVATE, static_cast<Transfer*>(this));
    set(CURLOPT_URL, request_.url.toUtf8().constData());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_ERRORBUFFER, errorText_);
    set(CURLOPT_HEADERFUNCTION, readHeader);
    set(CURLOPT_HEADERDATA, this);
    set(CURLOPT_WRITEFUNCTION, readBody);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_XFERINFOFUNCTION, watchSending);
    set(CURLOPT_XFERINFODATA, this);
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_BUFFERSIZE, 256 * 1024L);
    set(CURLOPT_NOSIGNAL, 1L);
    // Tells a server that takes its time from a line that has gone: several of these must be lost for that.
    set(CURLOPT_TCP_KEEPALIVE, 1L);
    set(CURLOPT_TCP_KEEPIDLE, 4L);
    set(CURLOPT_TCP_KEEPINTVL, 2L);
    set(CURLOPT_SOCKOPTFUNCTION, endWhenDead);
    // Without it, giving up a request blocks until the name server has answered.
    set(CURLOPT_QUICK_EXIT, 1L);
    set(CURLOPT_ACCEPT_ENCODING, request_.isFile ? "identity" : "");
    if (!mayBeRepeated())
        set(CURLOPT_FRESH_CONNECT, 1L);
    if (isLoopbackHost(urlHost(request_.url)))
        set(CURLOPT_PROXY, "");
    if (!settings_.trustedRoots.isEmpty()) {
        curl_blob roots{settings_.trustedRoots.data(), size_t(settings_.trustedRoots.size()),
                        CURL_BLOB_NOCOPY};
        set(CURLOPT_CAINFO_BLOB, &roots);
    }
}

void HttpTransfer::setBody() {
    const QString& method = request_.method;
    if (const auto* fields = std::get_if<Multipart>(&request_.body)) {
        setMultipart(*fields);
    } else {
        if (const auto* bytes = std::get_if<QByteArray>(&request_.body))
            body_ = *bytes;
        if (const auto* form = std::get_if<FormFields>(&request_.body)) {
            body_ = formBody(*form);
            if (!request_.headers.contains("Content-Type"))
                request_.headers.set("Content-Type", "application/x-www-form-urlencoded");
        }
        const bool mayBeEmpty = method == "POST" || method == "PUT" || method == "PATCH";
        if (mayBeEmpty || !std::holds_alternative<std::monostate>(request_.body)) {
            set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(body_.size()));
            set(CURLOPT_POSTFIELDS, body_.constData());
        }
    }
    if (method == "HEAD")
        set(CURLOPT_NOBODY, 1L);
    else
        set(CURLOPT_CUSTOMREQUEST, method.toLatin1().constData());
}

void HttpTransfer::setMultipart(const Multipart& fields) {
    multipart_.reset(curl_mime_init(handle_.get()));
    for (const MultipartField& field : fields) {
        curl_mimepart* part = curl_mime_addpart(multipart_.get());
        curl_mime_name(part, field.name.toUtf8());
        if (field.filePath.isEmpty())
            curl_mime_data(part, field.data, size_t(field.data.size()));
        else if (curl_mime_filedata(part, QFile::encodeName(field.filePath)) != CURLE_OK)
            throw Failure(QStringLiteral("无法读取文件: ") + field.filePath);
        if (!field.fileName.isEmpty())
            curl_mime_filename(part, field.fileName.toUtf8());
        if (!field.contentType.isEmpty())
            curl_mime_type(part, field.contentType.toUtf8());
    }
    set(CURLOPT_MIMEPOST, multipart_.get());
}

void HttpTransfer::setHeaders() {
    const auto add = [this](const QString& line) {
        headers_.reset(curl_slist_append(headers_.release(), line.toUtf8().constData()));
    };
    for (const auto& [name, value] : request_.headers)
        add(value.isEmpty() ? name + ';' : name + ": " + value);
    // curl would wait a second for the server's leave to send, and call every body a form.
    add("Expect:");
    if (!multipart_ && !request_.headers.contains("Content-Type"))
        add("Content-Type:");
    set(CURLOPT_HTTPHEADER, headers_.get());
}

void HttpTransfer::setSignIn() {
    if (!request_.signIn)
        return;
    // With more than one way allowed, curl waits for the server to ask and takes the safest that it offers.
    set(CURLOPT_HTTPAUTH, long(CURLAUTH_BASIC | CURLAUTH_DIGEST));
    set(CURLOPT_USERNAME, request_.signIn->user.toUtf8().constData());
    set(CURLOPT_PASSWORD, request_.signIn->password.toUtf8().constData());
}

void HttpTransfer::setLimits() {
    set(CURLOPT_CONNECTTIMEOUT_MS, long(request_.connectTimeout.value_or(defaultConnectTimeout).count()));
    if (settings_.timeLeft)
        limit_.once(*settings_.timeLeft);
    restartIdle();
    if (request_.cancel)
        request_.cancel->whenCancelled(this, [this] { fail(std::make_exception_ptr(Cancelled())); });
}

std::optional<milliseconds> HttpTransfer::longestPause() const {
    return received_ == 0 && request_.firstByteTimeout ? request_.firstByteTimeout : request_.idleTimeout;
}

void HttpTransfer::giveUp(milliseconds limit) {
    // Behind a proxy on this machine the system cannot tell that a connection is dead: the proxy takes all
    // that is sent.
    if (wasLeftUnanswered())
        loop_.noteUnanswered();
    fail(std::make_exception_ptr(HttpTimeoutError(limit)));
}

void HttpTransfer::restartIdle() {
    if (const auto pause = longestPause())
        idle_.once(*pause);
    else
        idle_.stop();
}

size_t HttpTransfer::readHeader(char* data, size_t, size_t size, void* self) {
    auto& transfer = *static_cast<HttpTransfer*>(self);
    transfer.restartIdle();
    const QString line = QString::fromUtf8(data, qsizetype(size)).trimmed();
    if (line.startsWith("HTTP/"))
        transfer.reply_.headers = {}; // an interim reply came before
    else if (line.contains(':'))
        try {
            transfer.reply_.headers.add(line.section(':', 0, 0), line.section(':', 1).trimmed());
        } catch (const Failure&) {
            // A malformed line is no header, and no reason to lose the reply.
        }
    return size;
}

size_t HttpTransfer::readBody(char* data, size_t, size_t size, void* self) {
    return static_cast<HttpTransfer*>(self)->take(data, qint64(size)) ? size : 0;
}

int HttpTransfer::watchSending(void* self, curl_off_t, curl_off_t, curl_off_t, curl_off_t sent) {
    auto& transfer = *static_cast<HttpTransfer*>(self);
    if (std::exchange(transfer.sent_, sent) != sent)
        transfer.restartIdle();
    return transfer.result_.isDone();
}

bool HttpTransfer::take(const char* data, qint64 size) {
    if (result_.isDone())
        return false;
    received_ += size;
    restartIdle();
    curl_easy_getinfo(handle_.get(), CURLINFO_RESPONSE_CODE, &reply_.status);
    const bool isKept = !settings_.sink || !reply_.isSuccess();
    if (received_ > request_.maxBytes.value_or(isKept ? mostKeptBytes : anySize)) {
        fail(std::make_exception_ptr(Failure(QStringLiteral("内容过大"))));
        return false;
    }
    if (isKept) {
        reply_.body.append(data, size);
        return true;
    }
    try {
        settings_.sink(reply_, QByteArrayView(data, size));
    } catch (...) {
        fail(std::current_exception());
        return false;
    }
    // Told from the event loop: the listener may start or cancel requests, which curl forbids in here.
    if (!std::exchange(progressIsDue_, true))
        QMetaObject::invokeMethod(this, &HttpTransfer::tellProgress, Qt::QueuedConnection);
    return true;
}

void HttpTransfer::tellProgress() {
    if (!std::exchange(progressIsDue_, false) || !settings_.progress || result_.isDone())
        return;
    curl_off_t total = -1;
    if (!reply_.headers.contains("Content-Encoding"))
        curl_easy_getinfo(handle_.get(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &total);
    settings_.progress(received_, total);
}

void HttpTransfer::ended(CURLcode result) {
    tellProgress();
    // Given up from here, for a reason of its own.
    if (result_.isDone())
        return deleteLater();
    // Behind a proxy curl may choose a connection that is still being made, and then sends nothing.
    const bool wasNotSent = result == CURLE_FAILED_INIT;
    if (result != CURLE_OK && (wasNotSent || wasLeftUnanswered()) && mayBeRepeated() &&
        !std::exchange(isRepeated_, true))
        return repeat();
    if (result != CURLE_OK)
        return fail(errorOf(result));
    curl_easy_getinfo(handle_.get(), CURLINFO_RESPONSE_CODE, &reply_.status);
    result_.complete(std::move(reply_));
    deleteLater();
}

/// On a kept connection that ends unanswered a request is sent again. What changes something would then be
/// done twice.
bool HttpTransfer::mayBeRepeated() const { return request_.method == "GET" || request_.method == "HEAD"; }

bool HttpTransfer::wasLeftUnanswered() const {
    const char* server = nullptr; // none when its name was not found
    long newConnections = 0;
    long status = 0;
    curl_easy_getinfo(handle_.get(), CURLINFO_PRIMARY_IP, &server);
    curl_easy_getinfo(handle_.get(), CURLINFO_NUM_CONNECTS, &newConnections);
    curl_easy_getinfo(handle_.get(), CURLINFO_RESPONSE_CODE, &status);
    return *server && newConnections == 0 && status == 0;
}

/// curl does so by itself, but not over HTTP/2.
void HttpTransfer::repeat() {
    loop_.remove(handle_.get());
    set(CURLOPT_FRESH_CONNECT, 1L);
    loop_.add(handle_.get());
}

std::exception_ptr HttpTransfer::errorOf(CURLcode result) const {
    const QString reason = QString::fromUtf8(*errorText_ ? errorText_ : curl_easy_strerror(result));
    switch (result) {
    case CURLE_OPERATION_TIMEDOUT:
        return std::make_exception_ptr(
            HttpTimeoutError(request_.connectTimeout.value_or(defaultConnectTimeout)));
    case CURLE_PEER_FAILED_VERIFICATION:
        logLine(QStringLiteral("证书不受信任: ") + reason);
        return std::make_exception_ptr(
            HttpHandshakeError(reason, QStringLiteral("服务器的证书不受信任，无法安全连接")));
    case CURLE_SSL_CONNECT_ERROR:
    case CURLE_SSL_CIPHER:
    case CURLE_SSL_CACERT_BADFILE:
    case CURLE_SSL_ISSUER_ERROR:
    case CURLE_SSL_INVALIDCERTSTATUS:
        logLine(QStringLiteral("安全连接失败: ") + reason);
        return std::make_exception_ptr(HttpHandshakeError(reason));
    default:
        // The reason is English, and names hosts that nobody but a developer knows.
        logLine(QStringLiteral("网络连接失败: ") + reason);
        return std::make_exception_ptr(HttpConnectionError(QStringLiteral("网络连接失败，请检查网络后重试")));
    }
}

void HttpTransfer::fail(std::exception_ptr error) {
    result_.fail(std::move(error));
    deleteLater();
}
