#pragma once

#include <QHostAddress>
#include <QSocketNotifier>
#include <QTimer>

#include <curl/curl.h>

#include <map>

/// Runs curl's transfers on the event loop of the UI thread, and keeps their connections for later ones.
/// Belongs to HttpClient.
class CurlLoop : public QObject {
public:
    /// The transfer behind a curl handle, which holds it as its CURLOPT_PRIVATE. The loop owns it.
    class Transfer : public QObject {
    public:
        explicit Transfer(CurlLoop& loop)
            : QObject(loop.transfers_.get()) {}
        virtual void ended(CURLcode result) = 0;
    };

    CurlLoop();
    ~CurlLoop() override;

    /// Neither may be called by one of curl's own callbacks.
    void add(CURL* handle) { curl_multi_add_handle(multi_, handle); }
    void remove(CURL* handle) { curl_multi_remove_handle(multi_, handle); }

    /// The kept connections are dead: one has left a request without an answer, or the machine has changed to
    /// another network. Those who still wait here go on; whatever is new belongs into a loop of its own.
    bool isStale() const;
    void noteUnanswered() { hasUnanswered_ = true; }
    bool isIdle() const { return transfers_->children().isEmpty(); }

private:
    struct Watch {
        QSocketNotifier* read;
        QSocketNotifier* write;
    };
    static int watchSocket(CURL*, curl_socket_t socket, int what, void* self, void*);
    static int setTimer(CURLM*, long milliseconds, void* self);
    Watch& watchOf(curl_socket_t socket);
    void act(curl_socket_t socket, int events);
    void noteAddress(CURL* handle);

    CURLM* multi_ = curl_multi_init();
    // Real time, as curl measures its own.
    QTimer timer_;
    /// From where the last answer was asked for.
    QHostAddress address_;
    bool hasUnanswered_ = false;
    std::map<curl_socket_t, Watch> watches_;
    std::unique_ptr<QObject> transfers_ = std::make_unique<QObject>();
};
