#pragma once

#include <QJsonObject>
#include <QProcess>
#include <QTemporaryDir>

/// What goes wrong with the next requests whose path starts with `path`. HTTP libraries send a GET again by
/// themselves when its connection closes without a byte: give `drop` and `loseReply` more `times` for one.
struct ServiceFault {
    QString path;
    QString method = {}; ///< any, when empty
    int times = 1;
    int delayMs = 0;
    int status = 0; ///< answer with this status and `body`, without doing what was asked
    QByteArray body;
    bool drop = false;      ///< close the connection without doing what was asked
    bool loseReply = false; ///< do what was asked, then close the connection without an answer
    qint64 cutAfter = -1;   ///< close the connection after so many bytes of the answer's body
};

/// For tests: the real service in a process of its own, on a free port, with a fresh database in a folder of
/// its own. The calls wait for their answer while the event loop runs on. Ends the process with itself.
///
///     TestService service;
///     service.addUser("li", "li@example.com", "secret1");
///     service.breakNext({.path = "/users/me", .status = 500});
///
/// A WebSocket at /test/echo sends every text back.
class TestService {
public:
    /// `options` as on the command line, for example {"--demo"}.
    explicit TestService(const QStringList& options = {});
    ~TestService();

    QString origin() const { return origin_; }
    /// Files that a test puts here are served under /media/.
    QString mediaFolder() const { return folder_.filePath("media"); }
    /// Ends the service and starts it again on the same port, with the same database.
    void restart();
    void stop();
    /// It answers nobody any more and keeps every connection, as if the line had gone dead; or it goes on.
    void freeze(bool isFrozen);

    /// Registers an account, mailed code included.
    void addUser(const QString& username, const QString& email, const QString& password);
    /// The code that was mailed last to this address; empty when there was none.
    QString mailedCode(const QString& address);
    /// How often exactly this path was asked for, whatever the method.
    int requestCount(const QString& path);

    void breakNext(const ServiceFault& fault);
    void forgetFaults();
    void setAccessTokenSeconds(int seconds);
    void setMailedCodeSeconds(int seconds);
    /// Members that replace those of GET /api/config; null removes one.
    void changeConfiguration(const QJsonObject& changes);
    /// What clients are told about the latest version from now on.
    void changeManifest(const QJsonObject& manifest);

    struct Answer {
        int status = 0; ///< 0 when the connection failed
        QByteArray body;
        QHash<QByteArray, QByteArray> headers; ///< names in lower case
        QJsonObject json() const;
        QString detail() const { return json()["detail"].toString(); }
    };
    /// Any request, past every client.
    Answer get(const QString& path, const QString& accessToken = {},
               const QHash<QByteArray, QByteArray>& headers = {});
    Answer postForm(const QString& path, const QByteArray& fields);
    /// Without a body when the object is empty.
    Answer send(const QByteArray& method, const QString& path, const QJsonObject& body = {},
                const QString& accessToken = {});

private:
    void start(const QString& port);
    Answer request(const QByteArray& method, const QString& path, const QByteArray& body,
                   QHash<QByteArray, QByteArray> headers, const QString& accessToken = {});
    void control(const QByteArray& method, const QString& path, const QJsonObject& body = {});

    QTemporaryDir folder_;
    QStringList options_;
    QProcess process_;
    QString origin_;
};
