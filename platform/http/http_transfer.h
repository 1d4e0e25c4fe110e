#pragma once

#include "platform/http/curl_loop.h"
#include "platform/http/http_message.h"

/// One request and its reply, without redirects. Lives from its creation to its end in the loop, which
/// owns it.
class HttpTransfer : public CurlLoop::Transfer {
public:
    struct Settings {
        /// All the certificates to trust; empty for the system's own.
        QByteArray trustedRoots;
        /// What is left of the request's time limit.
        std::optional<milliseconds> timeLeft;
        /// Takes the body of a successful reply in place of HttpReply::body.
        HttpSink sink;
        HttpProgress progress;
    };

    /// Throws when the request cannot be sent at all.
    HttpTransfer(CurlLoop& loop, Clock& clock, HttpRequest request, Settings settings);
    ~HttpTransfer() override { loop_.remove(handle_.get()); }

    Task<HttpReply> reply() const { return result_.task(); }

private:
    struct Free {
        void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
        void operator()(curl_slist* list) const { curl_slist_free_all(list); }
        void operator()(curl_mime* form) const { curl_mime_free(form); }
    };

    template <class Value> void set(CURLoption option, Value value);
    void setConnection();
    void setBody();
    void setMultipart(const Multipart& fields);
    void setHeaders();
    void setSignIn();
    void setLimits();

    static size_t readHeader(char* data, size_t, size_t size, void* self);
    static size_t readBody(char* data, size_t, size_t size, void* self);
    static int watchSending(void* self, curl_off_t, curl_off_t, curl_off_t, curl_off_t sent);
    bool take(const char* data, qint64 size);
    std::optional<milliseconds> longestPause() const;
    void restartIdle();
    void giveUp(milliseconds limit);
    void tellProgress();

    void ended(CURLcode result) override;
    bool mayBeRepeated() const;
    bool wasLeftUnanswered() const;
    void repeat();
    std::exception_ptr errorOf(CURLcode result) const;
    void fail(std::exception_ptr error);

    CurlLoop& loop_;
    HttpRequest request_;
    Settings settings_;
    Completer<HttpReply> result_;
    HttpReply reply_;

    QByteArray body_;
    char errorText_[CURL_ERROR_SIZE] = "";
    std::unique_ptr<curl_slist, Free> headers_;
    std::unique_ptr<curl_mime, Free> multipart_;
    std::unique_ptr<CURL, Free> handle_{curl_easy_init()};

    Timer limit_;
    Timer idle_;
    qint64 sent_ = 0;
    qint64 received_ = 0;
    bool progressIsDue_ = false;
    bool isRepeated_ = false;
};
