#pragma once

#include "app/sources/media_server/pages/media_screen.h"

/// The saved accounts, and which of them is used. Owned by its view.
class EmbyAccountsPage : public MediaScreen {
    Q_OBJECT
    QML_ELEMENT
    /// Maps: "id", "name", "username", "server", "logo" and "isCurrent".
    Q_PROPERTY(QVariantList accounts READ accounts NOTIFY changed)

public:
    void opened() override;
    QVariantList accounts() const;

    Q_INVOKABLE void choose(const QString& id) { switchAccount(id); }
    Q_INVOKABLE void remove(const QString& id) { deleteAccount(id); }
    Q_INVOKABLE void reload() { refresh(); }
    /// The button that adds an account knows a second use, for who holds it.
    Q_INVOKABLE void pressAdd() { pressedAt_ = app<Clock>().elapsed(); }
    Q_INVOKABLE void releaseAdd();

    Task<> switchAccount(QString id);
    Task<> deleteAccount(QString id);
    Task<> refresh();

private:
    std::optional<milliseconds> pressedAt_;
};
