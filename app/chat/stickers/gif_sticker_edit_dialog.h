#pragma once

#include "app/core/screen.h"

/// What an entry of the service's sticker store has to be. Owned by the dialog that asks for one.
class GifStickerEditDialog : public Screen {
    Q_OBJECT
    QML_ELEMENT

public:
    /// What is wrong with a field; empty when nothing is.
    Q_INVOKABLE static QString nameProblem(const QString& name);
    Q_INVOKABLE static QString urlProblem(const QString& url);
};
