#pragma once

#include "app/core/navigator.h"

/// What the view of an OperationDialog shows. It belongs to the open dialog, which outlives the work by
/// its exit animation.
class OperationState : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made by OperationDialog")
    Q_PROPERTY(QString text MEMBER text NOTIFY changed)
    Q_PROPERTY(QString hint MEMBER hint NOTIFY changed)
    Q_PROPERTY(QString title MEMBER title NOTIFY changed)
    /// From 0 to 1; below 0 while nobody knows.
    Q_PROPERTY(double progress MEMBER progress NOTIFY changed)
    Q_PROPERTY(bool canCancel MEMBER canCancel NOTIFY changed)

public:
    QString text;
    QString hint;
    QString title;
    double progress = -1;
    bool canCancel = false;

signals:
    void changed();
    /// The person wants the work to end.
    void cancelRequested();
};

/// What a person reads meanwhile: what is being done, and where that says too little a smaller line below it
/// and a title above.
struct OperationText {
    OperationText(QString text, QString hint = {}, QString title = {})
        : text(std::move(text))
        , hint(std::move(hint))
        , title(std::move(title)) {}

    QString text;
    QString hint;
    QString title;
};

/// Shows that something takes a while and keeps the person from doing anything else meanwhile. It is open
/// exactly as long as this object lives, so it also closes when the work fails:
///
///     OperationDialog progress(navigator, "正在上传…", [&] { upload.cancel(); });
///     co_await send(file);
///
/// With a cancel action there is a button for it, and Esc does the same; so does the end of the session. Most
/// work that can be cancelled runs through runCancellable instead.
class OperationDialog {
public:
    OperationDialog(Navigator& navigator, const OperationText& text, std::function<void()> cancel = {});
    ~OperationDialog() { close(); }
    Q_DISABLE_COPY_MOVE(OperationDialog)

    void setText(const QString& text);
    void setProgress(double progress);
    /// False also when the end of the session has closed it.
    bool isOpen() const { return route_ && !route_->isClosing(); }
    /// Closes it before its end.
    void close();

private:
    QPointer<OperationState> state_;
    QPointer<Route> route_;
};
