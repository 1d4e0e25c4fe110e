#pragma once

#include "app/core/screen.h"
#include "app/shell/shell_destinations.h"

/// The profile tab of the classic home: who is signed in, and the ways to all that is theirs. Owned by its
/// view.
class MePage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QVariantList shortcuts READ shortcuts NOTIFY changed)
    Q_PROPERTY(QVariantList rows READ rows NOTIFY changed)
    /// What the service wants to stand out below the rows.
    Q_PROPERTY(QVariantList highlights READ highlights NOTIFY changed)
    Q_PROPERTY(bool hasProfile READ hasProfile NOTIFY changed)
    Q_PROPERTY(bool hasMessages READ hasMessages NOTIFY changed)

public:
    QVariantList shortcuts() const { return asModel(shortcuts_); }
    QVariantList rows() const { return asModel(rows_); }
    QVariantList highlights() const { return asModel(highlights_); }
    /// A page that others see, too.
    bool hasProfile() const;
    bool hasMessages() const;

    Q_INVOKABLE void openOwnProfile();
    Q_INVOKABLE void openProfileEditor() { editProfile(); }
    Task<> editProfile();
    Q_INVOKABLE void reloadUser();

signals:
    void changed();

private:
    void opened() override;
    void readDestinations();

    ShellDestinations shortcuts_;
    ShellDestinations rows_;
    ShellDestinations highlights_;
};
