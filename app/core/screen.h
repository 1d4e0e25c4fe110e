#pragma once

#include "app/core/locale_notifier.h"

#include <QQmlParserStatus>

/// The state and the operations of a page, dialog, sheet or tab. Its view makes it and owns it:
///
///     class RoomLobbyPage : public Screen { Q_OBJECT QML_ELEMENT … };      RoomLobbyPage { id: page }
class Screen : public QObject, public QQmlParserStatus {
    Q_OBJECT
    QML_ANONYMOUS
    Q_INTERFACES(QQmlParserStatus)

public:
    AppContext& context() const { return *context_; }

protected:
    /// Runs once, when the view has given its properties their first values.
    virtual void opened() {}
    template <class T> T& app() const { return context().get<T>(); }
    QString inLanguage(const TextPair& text) const { return app<LocaleNotifier>().text(text); }

private:
    void classBegin() final { context_ = &AppContext::of(this); }
    void componentComplete() final { opened(); }

    /// Kept, since a screen hears of changes until it is destroyed, and its engine forgets it earlier.
    AppContext* context_ = nullptr;
};
