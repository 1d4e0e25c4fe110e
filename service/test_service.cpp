/*
 * Runs the service as a child process and speaks to it over HTTP. start() reads the address from
 * the first line the process prints, and every call then ends in request(), which waits in an
 * event loop of its own. Methods that prepare a test go through control() to the /test/ routes,
 * which the service has because start() passes --test-controls, and throw unless the status is
 * 200. The others return whatever came back, failures included.
 */
#include "service/test_service.h"

#include <QDir>
#include <QEventLoop>
#include <QJsonDocument>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QTimer>
#include <QUrl>

#include <stdexcept>

#ifdef Q_OS_LINUX
#include <csignal>
#include <sys/prctl.h>
#endif

TestService::TestService(const QStringList& options)
    : options_(options) {
    QDir(folder_.path()).mkdir("media");
    // Errors of the service appear among those of the test, while its standard output stays apart
    // for start() to read.
    process_.setProcessChannelMode(QProcess::ForwardedErrorChannel);
#ifdef Q_OS_LINUX
    // A test that crashes runs no destructor.
    process_.setChildProcessModifier([] { prctl(PR_SET_PDEATHSIG, SIGTERM); });
#endif
    // Port 0 lets the system choose a free one, so tests can run side by side. The child process
    // settings above must be made before this.
    start("0");
}

// The process has to be gone before folder_ is destroyed and removes the database.
TestService::~TestService() { stop(); }

void TestService::start(const QString& port) {
    const QStringList arguments{
        "--port",  port,          "--database",     folder_.filePath("service.sqlite"),
        "--media", mediaFolder(), "--test-controls"};
    process_.start(KIVORA_SERVICE_PROGRAM, arguments + options_);
    // Output may come in pieces, so this waits until a whole line is there, up to 20 seconds for
    // each piece. A process that cannot start or ends early makes the wait fail and throws too.
    while (!process_.canReadLine())
        if (!process_.waitForReadyRead(20000))
            throw std::runtime_error("the service does not start");
    // Only the address is kept; restart() takes the port from it.
    origin_ = QString::fromUtf8(process_.readLine()).trimmed().remove("listening on ");
}

// Asks first and gives the process 3 seconds, then kills it. A frozen process does not act on the
// request to end, so it takes the second way. Calling this twice does no harm.
void TestService::stop() {
    if (process_.state() == QProcess::NotRunning)
        return;
    process_.terminate();
    if (!process_.waitForFinished(3000)) {
        process_.kill();
        process_.waitForFinished();
    }
}

// A stopped process runs no code, but the system keeps its connections open, so clients see
// silence and not a close.
void TestService::freeze(bool isFrozen) {
#ifdef Q_OS_LINUX
    ::kill(pid_t(process_.processId()), isFrozen ? SIGSTOP : SIGCONT);
#else
    throw std::runtime_error("the service cannot be frozen on this system");
#endif
}

void TestService::restart() {
    stop();
    // origin_ still holds the old address after stop(), until start() overwrites it.
    start(QString::number(QUrl(origin_).port()));
}

// The code must be mailed before /register, which is given what mailedCode() reads back.
void TestService::addUser(const QString& username, const QString& email, const QString& password) {
    send("POST", "/send-verify-code", QJsonObject{{"email", email}});
    const Answer answer = send("POST", "/register",
                               QJsonObject{{"username", username},
                                           {"email", email},
                                           {"password", password},
                                           {"verification_code", mailedCode(email)}});
    if (answer.status != 200)
        throw std::runtime_error("the service refuses the account: " + answer.detail().toStdString());
}

QString TestService::mailedCode(const QString& address) {
    // Encoded, as a "+" or "&" in the address would otherwise change the query.
    return get("/test/code?address=" + QUrl::toPercentEncoding(address)).json()["code"].toString();
}

int TestService::requestCount(const QString& path) {
    return get("/test/requests?path=" + QUrl::toPercentEncoding(path)).json()["count"].toInt();
}

// The body travels as text within JSON, so only valid UTF-8 arrives unchanged.
void TestService::breakNext(const ServiceFault& fault) {
    control("POST", "/test/faults",
            {{"path", fault.path},
             {"method", fault.method},
             {"times", fault.times},
             {"delay_ms", fault.delayMs},
             {"status", fault.status},
             {"body", QString::fromUtf8(fault.body)},
             {"drop", fault.drop},
             {"lose_reply", fault.loseReply},
             {"cut_after", fault.cutAfter}});
}

void TestService::forgetFaults() { control("DELETE", "/test/faults"); }

void TestService::setAccessTokenSeconds(int seconds) {
    // Names one lifetime only, so the other stays as it is.
    control("PUT", "/test/lifetimes", {{"access_token", seconds}});
}

void TestService::setMailedCodeSeconds(int seconds) {
    control("PUT", "/test/lifetimes", {{"mailed_code", seconds}});
}

void TestService::changeConfiguration(const QJsonObject& changes) {
    control("PUT", "/test/configuration", changes);
}

void TestService::changeManifest(const QJsonObject& manifest) { control("POST", "/test/releases", manifest); }

void TestService::control(const QByteArray& method, const QString& path, const QJsonObject& body) {
    // A connection that failed has status 0 and throws as well.
    if (send(method, path, body).status != 200)
        throw std::runtime_error("the service refuses " + path.toStdString());
}

TestService::Answer TestService::get(const QString& path, const QString& accessToken,
                                     const QHash<QByteArray, QByteArray>& headers) {
    return request("GET", path, {}, headers, accessToken);
}

// The fields are sent as given; the caller encodes them.
TestService::Answer TestService::postForm(const QString& path, const QByteArray& fields) {
    return request("POST", path, fields, {{"Content-Type", "application/x-www-form-urlencoded"}});
}

TestService::Answer TestService::send(const QByteArray& method, const QString& path, const QJsonObject& body,
                                      const QString& accessToken) {
    const QByteArray text =
        body.isEmpty() ? QByteArray() : QJsonDocument(body).toJson(QJsonDocument::Compact);
    return request(method, path, text, {{"Content-Type", "application/json"}}, accessToken);
}

TestService::Answer TestService::request(const QByteArray& method, const QString& path,
                                         const QByteArray& body, QHash<QByteArray, QByteArray> headers,
                                         const QString& accessToken) {
    // A connection of its own for each call: none is left over from before a restart or a fault.
    QNetworkAccessManager network;
    QNetworkRequest request{QUrl(origin_ + path)};
    // Ends the wait when the service is silent, for example while frozen; the answer then has
    // status 0.
    request.setTransferTimeout(30000);
    // Replaces an Authorization that the caller put among the headers.
    if (!accessToken.isEmpty())
        headers.insert("Authorization", "Bearer " + accessToken.toUtf8());
    for (auto header = headers.begin(); header != headers.end(); ++header)
        request.setRawHeader(header.key(), header.value());

    // The reply belongs to network and goes with it on return, so all that is needed is copied
    // into the answer.
    QNetworkReply* reply = network.sendCustomRequest(request, method, body);
    QEventLoop loop;
    QObject::connect(reply, &QNetworkReply::finished, &loop, &QEventLoop::quit);
    // Timers and sockets of the test go on working during this wait, so its handlers may run
    // before the call returns.
    loop.exec();

    Answer answer;
    // Without an HTTP answer the attribute is empty, which toInt() makes 0.
    answer.status = reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    answer.body = reply->readAll();
    for (const auto& [name, value] : reply->rawHeaderPairs())
        answer.headers.insert(name.toLower(), value);
    return answer;
}

// A body that is no JSON object gives an empty one, so looking up a member yields a default and
// does not fail.
QJsonObject TestService::Answer::json() const { return QJsonDocument::fromJson(body).object(); }
