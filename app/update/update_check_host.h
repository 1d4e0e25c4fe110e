#pragma once

#include <QQuickItem>

/// Holds the root page and looks for a newer version of the client once it has been drawn.
class UpdateCheckHost : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT

public:
    UpdateCheckHost() { setFlag(ItemIsFocusScope); }

protected:
    void itemChange(ItemChange change, const ItemChangeData& value) override;
};
