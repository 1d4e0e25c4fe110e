#include "platform/host_channel/host_messenger.h"

#include <QCoreApplication>

HostMessenger* HostMessenger::ofProcess() {
    const QCoreApplication* application = QCoreApplication::instance();
    return application ? application->findChild<HostMessenger*>({}, Qt::FindDirectChildrenOnly) : nullptr;
}

HostMessenger::HostMessenger(QObject* parent)
    : QObject(parent) {}

void HostMessenger::setHostHandler(const std::string& channel, KivoraMessageHandler handler, void* context) {
    if (handler)
        hostHandlers_[channel] = {handler, context};
    else
        hostHandlers_.erase(channel);
}

Task<std::string> HostMessenger::ask(std::string channel, std::string message) {
    Completer<std::string> answer;
    const auto deliver = [=, this] { askNow(channel, message, answer); };
    QMetaObject::invokeMethod(this, deliver, Qt::QueuedConnection);
    return answer.task();
}

void HostMessenger::askNow(const std::string& channel, const std::string& message,
                           Completer<std::string> answer) const {
    const auto found = hostHandlers_.find(channel);
    if (found == hostHandlers_.end()) {
        answer.complete();
        return;
    }
    const auto take = [](void* context, const char* bytes, size_t size) {
        const std::unique_ptr<Completer<std::string>> waiting(static_cast<Completer<std::string>*>(context));
        waiting->complete(bytes, size);
    };
    // Its own handler may take the channel away, or add others, before it returns.
    const HostHandler handler = found->second;
    handler.handle(handler.context, message.data(), message.size(), take,
                   new Completer<std::string>(std::move(answer)));
}
