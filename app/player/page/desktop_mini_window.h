#pragma once

#include "app/core/app_context.h"

#include <QPointer>
#include <QSize>

class QQuickWindow;

/// The shape of a small window for a video: its own, or 16 : 9 when it is unknown or out of the ordinary.
QSize miniWindowAspect(QSize video);

/// The one window of the client as a small picture that stays above all others, and its way back. App-wide.
class DesktopMiniWindow : public QObject {
    Q_OBJECT

public:
    static DesktopMiniWindow& of(AppContext& context) {
        auto* existing = context.find<DesktopMiniWindow>();
        return existing ? *existing : context.add<DesktopMiniWindow>();
    }

    bool isActive() const { return isActive_; }
    void enter(QQuickWindow* window, QSize video);
    void exit();

signals:
    void changed();

private:
    void keepAspect();

    QPointer<QQuickWindow> window_;
    QSize aspect_;
    QRect before_;
    QSize minimumBefore_;
    Qt::WindowStates statesBefore_;
    bool isActive_ = false;
};
