#pragma once

#include "app/core/screen.h"
#include "platform/clock/clock.h"

#include <QUrl>

/// Decides what stands below everything that is opened: a splash when reading the session takes a while, the
/// sign-in screen, the home page, or the media servers in the reduced form of the client. Owned by its view.
class AppRoot : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QUrl page READ page NOTIFY pageChanged)

public:
    const QUrl& page() const { return page_; }

signals:
    void pageChanged();

private:
    void opened() override;
    QUrl choosePage() const;
    void followSession();
    void show(const QUrl& page);

    QUrl page_;
    std::unique_ptr<Timer> splash_;
};
