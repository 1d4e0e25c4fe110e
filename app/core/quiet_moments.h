#pragma once

#include "app/core/api_client.h"
#include "app/core/navigator.h"

/// When something may open that nobody asked for: never over a film, and never under typing hands. App-wide.
///
///     if (co_await moments.next()) {
///         navigator.show("SurveySheet", survey);
///         moments.holdKeysBack();
///     }
class QuietMoments : public QObject {
    Q_OBJECT

public:
    QuietMoments(ApiClient& api, Clock& clock, Navigator& navigator);

    /// Comes when nothing is open and no key has been pressed for a while, which may take hours. Whoever
    /// waited opens at once; the next one waits until that is closed. False when somebody has signed in or
    /// out since.
    Task<bool> next();
    /// What has just opened gets no key until it has been in view for a moment and the hands have rested:
    /// Enter would answer what nobody has read.
    void holdKeysBack();

private:
    bool eventFilter(QObject* receiver, QEvent* event) override;
    bool isUnseen(milliseconds now) const;

    ApiClient& api_;
    Clock& clock_;
    Navigator& navigator_;
    milliseconds lastKey_;
    QPointer<Route> uninvited_;
    std::optional<milliseconds> inViewSince_;
};
