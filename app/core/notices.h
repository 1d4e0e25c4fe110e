#pragma once

#include "app/core/navigator.h"

#include <deque>

/// The tone of a toast; it decides icon, colours and how long it stays.
class SnackTone : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    // QML finds no enumerator that begins with a small letter, but it does find a property.
    Q_PROPERTY(int success READ successTone CONSTANT)
    Q_PROPERTY(int warning READ warningTone CONSTANT)
    Q_PROPERTY(int error READ errorTone CONSTANT)
    Q_PROPERTY(int info READ infoTone CONSTANT)

public:
    enum Tone { success, warning, error, info };
    Q_ENUM(Tone)

    static int successTone() { return success; }
    static int warningTone() { return warning; }
    static int errorTone() { return error; }
    static int infoTone() { return info; }
};

/// The short messages over every page. A toast replaces what is shown; a plain snack bar waits for its
/// turn. NoticeHost draws the current one. Texts are shown as they are given, never as markup.
class Notices : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(Notices)
    Q_PROPERTY(bool isShown READ isShown NOTIFY changed)
    Q_PROPERTY(QString text READ text NOTIFY changed)
    /// Invalid for a plain snack bar.
    Q_PROPERTY(QVariant tone READ tone NOTIFY changed)
    Q_PROPERTY(QString actionLabel READ actionLabel NOTIFY changed)
    /// It stands at the upper edge, over everything.
    Q_PROPERTY(bool isBanner READ isBanner NOTIFY changed)

public:
    Notices(Clock& clock, Navigator& navigator);

    Q_INVOKABLE void showToast(const QString& text, SnackTone::Tone tone);
    Q_INVOKABLE void showErrorToast(const QString& text) { showToast(text, SnackTone::error); }
    Q_INVOKABLE void showSuccessToast(const QString& text) { showToast(text, SnackTone::success); }
    Q_INVOKABLE void showWarningToast(const QString& text) { showToast(text, SnackTone::warning); }
    Q_INVOKABLE void showInfoToast(const QString& text) { showToast(text, SnackTone::info); }
    /// For news that a toast would bring below what the person looks at, such as the controls of a player.
    void showBanner(const QString& text, SnackTone::Tone tone);
    /// A toast with a button: true when it was pressed.
    Task<bool> showToastWithAction(const QString& text, SnackTone::Tone tone, const QString& actionLabel);
    Q_INVOKABLE void showSnackBar(const QString& text, int milliseconds = 4000);

    struct Question {
        QString title;
        QString message;
        QString confirmLabel;
        QString cancelLabel;
        bool isDestructive = false;
        /// Over the title; none when empty.
        QString icon;
    };
    /// Asks in a dialog ("ConfirmDialog"); true only when the person confirmed. Empty labels are the
    /// usual ones of the language.
    Task<bool> confirm(Question question);
    /// Asks before something is dropped that was typed or changed: "放弃修改？". The message says what of.
    Task<bool> confirmDiscarding(const QString& message);
    /// Asks before something is deleted that cannot be had back.
    Task<bool> confirmDeleting(const QString& title, const QString& message = {});
    /// Asks before something new is sent again that got no answer: there may be two of it then.
    Task<bool> confirmSendingAgain();
    /// Says something in the same dialog that the person is to have read; labels for "cancel" count for
    /// nothing.
    Task<> inform(Question news);

    bool isShown() const { return !queue_.empty(); }
    QString text() const { return isShown() ? queue_.front().text : QString(); }
    QVariant tone() const;
    bool isBanner() const { return isShown() && queue_.front().isBanner; }
    QString actionLabel() const { return isShown() ? queue_.front().actionLabel : QString(); }

    Q_INVOKABLE void pressAction();
    /// For whoever tries again: what an error or a warning said is no longer true.
    void dismissComplaint();
    /// What is shown stays while somebody is on its button; afterwards it has its whole time again.
    Q_INVOKABLE void hold(bool isHeld);
    /// Ends what is shown; the next in line follows.
    Q_INVOKABLE void dismiss();

signals:
    void changed();

private:
    struct Notice {
        QString text;
        std::optional<SnackTone::Tone> tone;
        milliseconds duration;
        QString actionLabel;
        Completer<bool> pressed;
        bool isBanner = false;
    };

    Task<bool> openDialog(Question question, bool hasCancel);
    void replaceBy(Notice notice);
    void showFront();
    void countDown();

    Navigator& navigator_;
    std::deque<Notice> queue_;
    Timer timer_;
    bool isHeld_ = false;
};
