#pragma once

#include "app/core/screen.h"

/// The menu of the administration. The service decides who may do what there.
class AdminConsolePage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Each with "title" and "entries", and these with "title", "subtitle", "icon" and "page".
    Q_PROPERTY(QVariantList sections READ sections CONSTANT)

public:
    /// What the client has a page for.
    QVariantList sections() const;
};
