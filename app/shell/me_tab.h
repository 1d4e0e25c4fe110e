#pragma once

#include "app/core/screen.h"
#include "app/shell/shell_destinations.h"

/// The "me" section: who is signed in, and the ways to all that is theirs. Owned by its view.
class MeTab : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QVariantList shortcuts READ shortcuts NOTIFY destinationsChanged)
    /// [{title, rows}]; a group without rows is not among them.
    Q_PROPERTY(QVariantList groups READ groups NOTIFY destinationsChanged)
    /// Rows that belong to no group.
    Q_PROPERTY(QVariantList others READ others NOTIFY destinationsChanged)
    Q_PROPERTY(bool isRefreshing READ isRefreshing NOTIFY isRefreshingChanged)

public:
    const QVariantList& shortcuts() const { return shortcuts_; }
    const QVariantList& groups() const { return groups_; }
    const QVariantList& others() const { return others_; }
    bool isRefreshing() const { return isRefreshing_; }

    Q_INVOKABLE void refresh() { refreshAccount(); }

    Task<> refreshAccount();

signals:
    void destinationsChanged();
    void isRefreshingChanged();

private:
    void opened() override;
    void readDestinations();
    void setRefreshing(bool isRefreshing);

    QVariantList shortcuts_;
    QVariantList groups_;
    QVariantList others_;
    bool isRefreshing_ = false;
};
