/*
 * Serves the client over one line: reads messages from it, hands each call to the page on its
 * channel and sends replies and events back. Calls on a channel without a page are global ones,
 * which create and dispose of pages. A first, blocked page warms up the engine, and Ready is sent
 * once that page has asked for something.
 */
#include "host/web/web_pages.h"

#include "host/web/web_page.h"
#include "platform/web_view/program_message.h"

#include <QIODevice>

WebPages::WebPages(QIODevice& line)
    : line_(line) {
    connect(&line_, &QIODevice::readyRead, this,
            [this] { takeMessages(line_, [this](const ProgramMessage& message) { take(message); }); });
    warmUp();
}

// Defined here because deleting the pages needs the complete WebPage, which the header only
// declares.
WebPages::~WebPages() = default;

void WebPages::warmUp() {
    // The engine is ready once it has asked for something; on a busy machine it hangs now and then before
    // that.
    auto page = std::make_shared<std::unique_ptr<WebPage>>(std::make_unique<WebPage>(engine_, false));
    // The lambda shares ownership of the page, which keeps it alive until the first request.
    // release() then leaves null behind, so further requests do not send Ready again.
    const auto ready = [this, page] {
        if (!*page)
            return;
        page->release()->deleteLater();
        sendMessage(line_, {ProgramMessage::Ready});
    };
    connect(page->get(), &WebPage::hasAsked, this, ready, Qt::QueuedConnection);
    (*page)->warmUp();
}

void WebPages::take(const ProgramMessage& message) {
    if (message.kind != ProgramMessage::Call)
        return;
    // Copies the call's number, since a script's reply comes after the message is gone.
    const auto reply = [this, call = message.call](const MethodReply& answer) {
        sendMessage(line_, {ProgramMessage::Reply, call, {}, QByteArray::fromStdString(encodeReply(answer))});
    };
    const std::string channel = message.channel.toStdString();
    try {
        const MethodCall call = decodeCall(message.content.toStdString());
        if (const auto page = pages_.find(channel); page != pages_.end())
            page->second->call(call, reply);
        else
            reply(callGlobal(channel, call));
    } catch (const std::exception& error) {
        reply(MethodReply::error("bad_arguments", error.what()));
    }
}

MethodReply WebPages::callGlobal(const std::string& channel, const MethodCall& call) {
    if (call.method == "initialize" || call.method == "createHeadless") {
        const bool isShown = call.method == "initialize";
        const int id = ++lastId_;
        create(channel + '/' + std::to_string(id), isShown);
        return isShown ? MethodReply::success({{"textureId", id}})
                       : MethodReply::success({{"webviewId", std::to_string(id)}});
    }
    if (call.method == "dispose" || call.method == "disposeHeadless") {
        // Takes the id in both forms that creating gave out: the number 3 and the string "3" both
        // lead to channel + "/3".
        const std::string id =
            call.argument.is_string() ? call.argument.get<std::string>() : call.argument.dump();
        const std::string page = channel + '/' + id;
        // Destroying the page answers its waiting scripts, so those replies go out before the
        // channel is closed. An unknown id erases nothing and still succeeds.
        pages_.erase(page);
        sendMessage(line_, {ProgramMessage::CloseChannel, 0, QByteArray::fromStdString(page)});
        return MethodReply::success();
    }
    return MethodReply::notImplemented();
}

void WebPages::create(const std::string& channel, bool isShown) {
    auto& page = pages_[channel] = std::make_unique<WebPage>(engine_, isShown);
    const QByteArray events = QByteArray::fromStdString(channel + "/events");
    connect(page.get(), &WebPage::happened, this,
            [this, events](const char* type, const MessageValue& value) {
                const std::string event = encodeCall({"event", {{"type", type}, {"value", value}}});
                sendMessage(line_, {ProgramMessage::Event, 0, events, QByteArray::fromStdString(event)});
            });
    // Sent before create() returns, so the client hears of the channel ahead of the reply that
    // carries the id.
    sendMessage(line_, {ProgramMessage::OpenChannel, 0, QByteArray::fromStdString(channel)});
}
