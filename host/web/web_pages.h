#pragma once

#include "engine/message_codec.h"

#include <QQmlEngine>

#include <map>

class QIODevice;
class WebPage;
struct ProgramMessage;

/// All pages that the client has open, each on a channel of its own.
class WebPages : public QObject {
    Q_OBJECT

public:
    explicit WebPages(QIODevice& line);
    ~WebPages() override;

private:
    void warmUp();
    void take(const ProgramMessage& message);
    MethodReply callGlobal(const std::string& channel, const MethodCall& call);
    void create(const std::string& channel, bool isShown);

    QIODevice& line_;
    QQmlEngine engine_;
    std::map<std::string, std::unique_ptr<WebPage>> pages_; ///< by channel
    int lastId_ = 0;
};
