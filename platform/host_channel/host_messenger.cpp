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
    const auto deliver = [=, this] { answer.complete(askNow(channel, message)); };
    QMetaObject::invokeMethod(this, deliver, Qt::QueuedConnection);
    return answer.task();
}

std::string HostMessenger::askNow(const std::string& channel, const std::string& message) const {
    const auto found = hostHandlers_.find(channel);
    std::string answer;
    if (found == hostHandlers_.end())
        return answer;
    const auto take = [](void* context, const char* bytes, size_t size) {
        static_cast<std::string*>(context)->assign(bytes, size);
    };
    found->second.handle(found->second.context, message.data(), message.size(), take, &answer);
    return answer;
}
