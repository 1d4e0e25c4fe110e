/*
 * Starts a helper process when a call needs it, and relays messages between the messenger and that
 * process over a local socket. A call enters at receive, waits in forward until the process is
 * ready, and is sent with a number under which waiting_ keeps its answer function; take finds it
 * by that number when the reply comes. Events go straight on to the messenger. When the process
 * exits or is stopped, forgetViews answers the calls still waiting and tells the open views that
 * they are gone.
 */
#include "platform/web_view/web_program.h"

#include "engine/message_codec.h"
#include "platform/host_channel/host_messenger.h"
#include "platform/text/log.h"
#include "platform/web_view/program_message.h"

#include <QCoreApplication>
#include <QDir>
#include <QFileInfo>
#include <QUuid>

namespace {
/// On a busy machine the engine hangs now and then as it starts, and a second start helps.
constexpr milliseconds patience[] = {3s, 20s};
const QString ended = QStringLiteral("网页组件已退出");

/// Beside the client; a test finds it in the folder next to its own.
QString programFile() {
    const QDir folder(QCoreApplication::applicationDirPath());
    const QString beside = folder.filePath(QStringLiteral("kivora-web"));
    return QFileInfo::exists(beside) ? beside : folder.filePath(QStringLiteral("../bin/kivora-web"));
}

std::string failed(const QString& reason) {
    return encodeReply(MethodReply::error("web_program", reason.toStdString()));
}
} // namespace

void WebProgram::serveChannels() {
    HostMessenger* messenger = HostMessenger::ofProcess();
    if (!messenger)
        messenger = new HostMessenger(QCoreApplication::instance());
    // The new object sets its own handler on this channel, which keeps later calls from making a
    // second one. The messenger owns it as its QObject parent.
    if (!messenger->hasHostHandler(visibleChannel.toStdString()))
        new WebProgram(*messenger);
}

WebProgram::WebProgram(HostMessenger& messenger)
    : QObject(&messenger)
    , messenger_(messenger) {
    openChannel(visibleChannel.toStdString());
    openChannel(headlessChannel.toStdString());
}

WebProgram::~WebProgram() {
    // Not more: the messenger is going too.
    endProcess();
    answerWaiting();
}

void WebProgram::receive(void* relay, const char* message, size_t size, KivoraReply reply,
                         void* replyContext) {
    // The pointer is the one that openChannel registered. The message is copied because forward
    // may be suspended for seconds before it sends it.
    const Relay& to = *static_cast<Relay*>(relay);
    to.program->forward(to.channel, std::string(message, size), [=](const std::string& answer) {
        reply(replyContext, answer.data(), answer.size());
    });
}

Task<> WebProgram::forward(std::string channel, std::string message, Answer answer) {
    // Caught before started(), which would launch a process only to end it. Headless views share
    // the process, so they end with it too.
    if (channel == visibleChannel.toStdString() && decodeCall(message).method == "disposeEnvironment") {
        stop();
        answer(encodeReply(MethodReply::success()));
        co_return;
    }
    QString failure;
    try {
        co_await started();
    } catch (const Failure& error) {
        failure = error.message();
    } catch (const Cancelled&) {
        failure = ended;
    }
    // The process can have ended between its ready message and this point, so the line is checked
    // even without a failure.
    if (!failure.isEmpty() || !line_) {
        answer(failed(failure));
        co_return;
    }
    // Numbers go on counting across restarts, so a reply can only meet the call it belongs to.
    waiting_[++lastCall_] = std::move(answer);
    sendMessage(*line_, {ProgramMessage::Call, lastCall_, QByteArray::fromStdString(channel),
                         QByteArray::fromStdString(message)});
}

Task<> WebProgram::started() {
    // Done without a line: it failed, and may do better now.
    if (!starting_ || (starting_->isDone() && !line_))
        starting_ = start();
    // A copy, because onEnded and stop reset starting_ while callers still wait for it. Calls that
    // come during a start share this one task.
    const Task<> starting = *starting_;
    co_await starting;
}

Task<> WebProgram::start() {
    for (const milliseconds limit : patience) {
        launch();
        // Taken after launch, which puts a new completer in place.
        const Task<> ready = ready_.task();
        if (co_await doneWithin(clock_, ready, limit)) {
            // Passes on the failure that onEnded has set. A process that exits by itself is
            // therefore not started again here; only one that stays silent gets the second, longer
            // try.
            co_await ready;
            co_return;
        }
        logLine(QStringLiteral("The web engine does not answer"));
        endProcess();
    }
    throw Failure(QStringLiteral("网页组件没有响应，请稍后再试"));
}

void WebProgram::launch() {
    // The completer of an earlier run may be completed already, and would make the new process
    // look ready at once.
    ready_ = Completer<>();
    lastOutput_.clear();
    server_ = std::make_unique<QLocalServer>();
    server_->setSocketOptions(QLocalServer::UserAccessOption);
    connect(server_.get(), &QLocalServer::newConnection, this, &WebProgram::acceptLine);
    // Listening comes before the process starts, since it gets the server's full name as its
    // argument. The new UUID keeps several clients and repeated tries apart.
    if (!server_->listen(QStringLiteral("kivora-web-") + QUuid::createUuid().toString(QUuid::Id128)))
        throw Failure(QStringLiteral("网页组件无法启动：") + server_->errorString());

    process_ = std::make_unique<QProcess>();
    process_->setStandardInputFile(QProcess::nullDevice());
    process_->setProcessChannelMode(QProcess::MergedChannels);
    connect(process_.get(), &QProcess::readyRead, this, &WebProgram::noteOutput);
    connect(process_.get(), &QProcess::finished, this, &WebProgram::onEnded);
    // QProcess does not emit finished when the program could not be started at all, so that case
    // is led to the same end here.
    connect(process_.get(), &QProcess::errorOccurred, this, [this](QProcess::ProcessError error) {
        if (error == QProcess::FailedToStart)
            onEnded();
    });
    process_->start(programFile(), {server_->fullServerName()});
}

void WebProgram::acceptLine() {
    line_ = server_->nextPendingConnection();
    // As a child of the process object the socket is deleted with it, and the QPointer line_
    // becomes null by itself.
    line_->setParent(process_.get());
    connect(line_, &QLocalSocket::readyRead, this,
            [this] { takeMessages(*line_, [this](const ProgramMessage& message) { take(message); }); });
    // Nobody else is expected, and the name is free again.
    server_->close();
}

void WebProgram::take(const ProgramMessage& message) {
    const std::string channel = message.channel.toStdString();
    switch (message.kind) {
    case ProgramMessage::Ready:
        ready_.complete();
        break;
    case ProgramMessage::OpenChannel:
        openChannel(channel);
        break;
    case ProgramMessage::CloseChannel:
        closeChannel(channel);
        break;
    case ProgramMessage::Reply:
        // The entry leaves the map before its answer runs. A number that is not waiting is passed
        // over.
        if (const auto waiting = waiting_.extract(message.call))
            waiting.mapped()(message.content.toStdString());
        break;
    case ProgramMessage::Event:
        emit messenger_.receivedFromHost(channel, message.content.toStdString());
        break;
    default:
        break;
    }
}

void WebProgram::noteOutput() {
    const QStringList lines = QString::fromUtf8(process_->readAll()).split(u'\n', Qt::SkipEmptyParts);
    for (const QString& line : lines)
        logLine(line);
    if (!lines.isEmpty())
        lastOutput_ = lines.last();
}

void WebProgram::onEnded() {
    // Read while process_ still holds the object. The last printed line goes before Qt's general
    // error text.
    const QString reason = lastOutput_.isEmpty() ? process_->errorString() : lastOutput_;
    ready_.fail(Failure(QStringLiteral("网页组件已退出：") + reason));
    // Not within its own signal.
    process_.release()->deleteLater();
    // The socket lives on until the deferred deletion, so the QPointer would not be null yet.
    line_ = nullptr;
    // Without a kept start, the next call launches a new process.
    starting_.reset();
    forgetViews();
}

void WebProgram::stop() {
    endProcess();
    // Whoever waits for the start gets Cancelled, which forward turns into an error reply.
    ready_.cancel();
    starting_.reset();
    forgetViews();
}

void WebProgram::endProcess() {
    if (!process_)
        return;
    // Otherwise waitForFinished would emit finished, and onEnded would release process_ in the
    // middle of this method.
    disconnect(process_.get(), nullptr, this, nullptr);
    // It keeps nothing that would need a proper end.
    process_->kill();
    process_->waitForFinished();
    process_.reset();
}

void WebProgram::answerWaiting() {
    // The map is emptied before the first answer runs, so a call made by an answer goes into the
    // new map and not into the one being walked.
    for (const auto& [call, answer] : std::exchange(waiting_, {}))
        answer(failed(ended));
}

void WebProgram::forgetViews() {
    answerWaiting();
    // Names are collected first because closeChannel erases from channels_. Only views have a
    // slash in theirs; the two base channels stay open, so that a later call can start the program
    // again.
    std::vector<std::string> views;
    for (const auto& [channel, relay] : channels_)
        if (channel.find('/') != std::string::npos)
            views.push_back(channel);
    for (const std::string& view : views) {
        closeChannel(view);
        emit messenger_.receivedFromHost(view + "/events", encodeCall({"event", {{"type", "viewGone"}}}));
    }
}

void WebProgram::openChannel(const std::string& channel) {
    auto& relay = channels_[channel];
    // The messenger holds only the raw pointer, and channels_ owns the relay. On the heap it keeps
    // its address while the map changes.
    relay.reset(new Relay{this, channel});
    messenger_.setHostHandler(channel, &WebProgram::receive, relay.get());
}

void WebProgram::closeChannel(const std::string& channel) {
    // The handler goes first, or the messenger would keep a pointer to a deleted relay.
    messenger_.setHostHandler(channel, nullptr, nullptr);
    channels_.erase(channel);
}
