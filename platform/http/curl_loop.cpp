/*
 * Lets curl's multi interface run on Qt's event loop. curl tells watchSocket which sockets it
 * waits for and setTimer when it wants to be woken; notifiers and timer then call act, which lets
 * curl work and tells each finished Transfer its result. Successful transfers also leave their
 * local address, by which isStale notices a change of network.
 */
#include "platform/http/curl_loop.h"

#include "platform/text/url_text.h"

CurlLoop::CurlLoop() {
    curl_multi_setopt(multi_, CURLMOPT_SOCKETFUNCTION, watchSocket);
    curl_multi_setopt(multi_, CURLMOPT_SOCKETDATA, this);
    curl_multi_setopt(multi_, CURLMOPT_TIMERFUNCTION, setTimer);
    curl_multi_setopt(multi_, CURLMOPT_TIMERDATA, this);
    timer_.setSingleShot(true);
    timer_.setTimerType(Qt::PreciseTimer);
    connect(&timer_, &QTimer::timeout, this, [this] { act(CURL_SOCKET_TIMEOUT, 0); });
}

CurlLoop::~CurlLoop() {
    // The transfers have to go while the multi handle still exists, as curl wants its easy handles
    // released first.
    transfers_.reset();
    curl_multi_cleanup(multi_);
}

int CurlLoop::watchSocket(CURL*, curl_socket_t socket, int what, void* self, void*) {
    auto& loop = *static_cast<CurlLoop*>(self);
    Watch& watch = loop.watchOf(socket);
    // CURL_POLL_REMOVE matches neither line, so both notifiers are silent before they are deleted.
    watch.read->setEnabled(what == CURL_POLL_IN || what == CURL_POLL_INOUT);
    watch.write->setEnabled(what == CURL_POLL_OUT || what == CURL_POLL_INOUT);
    if (what == CURL_POLL_REMOVE) {
        // One of them may be calling us.
        watch.read->deleteLater();
        watch.write->deleteLater();
        // The system may reuse the number for a later socket, which then gets notifiers of its
        // own.
        loop.watches_.erase(socket);
    }
    return 0;
}

CurlLoop::Watch& CurlLoop::watchOf(curl_socket_t socket) {
    const auto known = watches_.find(socket);
    if (known != watches_.end())
        return known->second;
    const auto notifier = [this, socket](QSocketNotifier::Type type, int event) {
        auto* result = new QSocketNotifier(socket, type, this);
        connect(result, &QSocketNotifier::activated, this, [this, socket, event] { act(socket, event); });
        return result;
    };
    const Watch watch{notifier(QSocketNotifier::Read, CURL_CSELECT_IN),
                      notifier(QSocketNotifier::Write, CURL_CSELECT_OUT)};
    return watches_.emplace(socket, watch).first->second;
}

int CurlLoop::setTimer(CURLM*, long milliseconds, void* self) {
    QTimer& timer = static_cast<CurlLoop*>(self)->timer_;
    // curl passes -1 to cancel the timer. A 0 still goes through the event loop, since curl must
    // not be called again from its own callback.
    if (milliseconds < 0)
        timer.stop();
    else
        timer.start(int(milliseconds));
    return 0;
}

void CurlLoop::act(curl_socket_t socket, int events) {
    int running = 0;
    curl_multi_socket_action(multi_, socket, events, &running);
    int left = 0;
    // One action can finish several transfers, so the messages are read until none is left.
    while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
        if (message->msg != CURLMSG_DONE)
            continue;
        const CURLcode result = message->data.result;
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        // Read before ended() is called, after which the handle may be gone.
        if (result == CURLE_OK)
            noteAddress(message->easy_handle);
        transfer->ended(result);
    }
}

void CurlLoop::noteAddress(CURL* handle) {
    const char* text = nullptr;
    curl_easy_getinfo(handle, CURLINFO_LOCAL_IP, &text);
    const QHostAddress address(QString::fromLatin1(text));
    // A loopback address is the same in every network and would hide a change.
    if (!address.isLoopback())
        address_ = address;
}

bool CurlLoop::isStale() const { return hasUnanswered_ || (!address_.isNull() && !isOwnAddress(address_)); }
