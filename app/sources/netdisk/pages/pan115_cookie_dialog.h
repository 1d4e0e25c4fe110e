#pragma once

#include "app/core/screen.h"

/// The cookie of drive 115, pasted by hand. Owned by its view.
class Pan115CookieDialog : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// As it was kept; the field begins with it.
    Q_PROPERTY(QString cookie MEMBER cookie_ NOTIFY loaded)

public:
    /// A blank one changes nothing.
    Q_INVOKABLE void save(const QString& cookie);

signals:
    void loaded();

private:
    void opened() override { load(); }
    Task<> load();

    QString cookie_;
};
