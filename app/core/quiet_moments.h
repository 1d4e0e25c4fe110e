#pragma once

#include "app/core/api_client.h"
#include "app/core/navigator.h"

#include <QSet>

/// When something may open that nobody asked for: never over a film, and never under typing hands. App-wide.
///
///     if (co_await moments.next()) {
///         navigator.show("SurveySheet", survey);
///         moments.holdHandsBack();
///     }
class QuietMoments : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(QuietMoments)

public:
    QuietMoments(ApiClient& api, Clock& clock, Navigator& navigator);

    /// Comes when nothing is open, no menu either, and the hands rest, which may take hours. Whoever waited
    /// opens at once; the next one waits until that is closed. False when somebody has signed in or out
    /// since.
    Task<bool> next();
    /// Comes when no key has been pressed for a while and no word is half composed.
    Task<> handsRest();
    /// What has just opened gets neither key nor click until it has been in view for a moment and nobody
    /// types: Enter would answer what nobody has read, and a click that was meant for the page close it.
    void holdHandsBack();
    /// Menus say so themselves: what opened over one would soon lie below what its entry opens.
    Q_INVOKABLE void menuOpened(QObject* menu);
    Q_INVOKABLE void menuClosed(QObject* menu);

signals:
    void lastMenuClosed();

private:
    bool eventFilter(QObject* receiver, QEvent* event) override;
    bool isUnseen(milliseconds now) const;
    milliseconds restLeft() const;

    ApiClient& api_;
    Clock& clock_;
    Navigator& navigator_;
    milliseconds lastKey_;
    QSet<QObject*> openMenus_;
    QPointer<Route> uninvited_;
    std::optional<milliseconds> inViewSince_;
};
