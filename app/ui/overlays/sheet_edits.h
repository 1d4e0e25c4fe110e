#pragma once

#include "app/core/screen.h"

#include <QQuickItem>

/// Asks before a sheet is left in which a person has changed something. It finds the fields itself, and
/// compares them with what they held before the first key or click: some are filled in only after the sheet
/// has opened.
class SheetEdits : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// What holds the fields.
    Q_PROPERTY(QQuickItem* fields MEMBER fields_)
    /// They were given back what an earlier visit had left unsent.
    Q_PROPERTY(bool holdUnsent MEMBER holdUnsent_)

public:
    /// Emits left() unless the person wants to stay.
    Q_INVOKABLE void leave() { confirmLeaving(); }

signals:
    void left();

protected:
    void opened() override;
    bool eventFilter(QObject* receiver, QEvent* event) override;

private:
    Task<> confirmLeaving();
    bool hasEdits() const;

    QQuickItem* fields_ = nullptr;
    bool holdUnsent_ = false;
    std::optional<QStringList> before_;
};
