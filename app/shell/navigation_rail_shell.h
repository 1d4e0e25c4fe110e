#pragma once

#include "app/core/screen.h"
#include "app/shell/shell_destinations.h"

/// Which of its three sections the new home shows. Owned by its view.
class NavigationRailShell : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QVariantList sections READ sections CONSTANT)
    Q_PROPERTY(int current READ current NOTIFY currentChanged)
    /// The one that was there before the last switch.
    Q_PROPERTY(int previous READ previous NOTIFY currentChanged)

public:
    QVariantList sections() const { return asModel(allDestinations(context(), ShellPlace::section)); }
    int current() const { return current_; }
    int previous() const { return previous_; }

    Q_INVOKABLE void selectSection(int index);

signals:
    void currentChanged();

private:
    void opened() override;

    int current_ = 0;
    int previous_ = 0;
};
