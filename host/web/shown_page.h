#pragma once

#include "engine/message_codec.h"
#include "host/web/page_input.h"
#include "host/web/page_picture.h"

/// What makes a page usable from the client's window: its picture goes there, and from there comes what a
/// person does.
class ShownPage : public QObject {
    Q_OBJECT

public:
    explicit ShownPage(QQuickWindow& window);

    /// False for a method that is none of its own.
    bool take(const MethodCall& call);

signals:
    void happened(const char* type, const MessageValue& value);

private:
    void tellTextCursor();
    void tellCursor();

    QQuickWindow& window_;
    PagePicture picture_;
    PageInput input_;
    QString cursor_;
    MessageValue textCursor_;
    double scale_ = 1;
};
