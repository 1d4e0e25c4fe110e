#pragma once

#include "app/admin/console/admin_editor.h"

/// Sends a line to everybody who sits in a room at this moment. Owned by its view.
class RoomBroadcastSheet : public AdminEditor {
    Q_OBJECT
    QML_ELEMENT

public:
    Q_INVOKABLE void submit(const QString& text) { broadcast(text.trimmed()); }
    Task<> broadcast(QString text);

signals:
    /// What to tell the person.
    void broadcasted(const QString& outcome);
};
