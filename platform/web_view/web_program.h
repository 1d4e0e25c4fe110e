#pragma once

#include "engine/engine.h"
#include "platform/clock/clock.h"

#include <QLocalServer>
#include <QLocalSocket>
#include <QProcess>

#include <map>
#include <memory>

class HostMessenger;
struct ProgramMessage;

/// Runs the program "kivora-web", which holds the web engine, and lets it answer the channels of web views as
/// a host would. Loaded into the client, the engine would slow down each start. Here it starts with the first
/// view and ends with the last one. Owned by the host's messenger; UI thread.
class WebProgram : public QObject {
    Q_OBJECT

public:
    static inline const QString visibleChannel = QStringLiteral("io.vxq.webview.win");
    static inline const QString headlessChannel = QStringLiteral("io.vxq.webview.win.headless");

    /// Makes sure that somebody answers these channels: the host where it can, else this program.
    static void serveChannels();

private:
    using Answer = std::function<void(const std::string&)>;
    /// A channel that the program serves.
    struct Relay {
        WebProgram* program;
        std::string channel;
    };

    explicit WebProgram(HostMessenger& messenger);
    ~WebProgram() override;

    static void receive(void* relay, const char* message, size_t size, KivoraReply reply, void* replyContext);
    Task<> forward(std::string channel, std::string message, Answer answer);
    Task<> started();
    Task<> start();
    void launch();
    void stop();
    void endProcess();

    void acceptLine();
    void take(const ProgramMessage& message);
    void noteOutput();
    void onEnded();
    void answerWaiting();
    void forgetViews();

    void openChannel(const std::string& channel);
    void closeChannel(const std::string& channel);

    HostMessenger& messenger_;
    SystemClock clock_; ///< the other program lives in real time, whatever the client's clock shows
    std::unique_ptr<QProcess> process_;
    std::unique_ptr<QLocalServer> server_;
    QPointer<QLocalSocket> line_;
    Completer<> ready_;
    std::optional<Task<>> starting_;
    QString lastOutput_;

    std::map<std::string, std::unique_ptr<Relay>> channels_;
    std::map<quint64, Answer> waiting_;
    quint64 lastCall_ = 0;
};
