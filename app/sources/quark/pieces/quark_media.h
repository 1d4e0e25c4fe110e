#pragma once

#include "app/core/app_context.h"

/// For QML: what the drive's hosts want to see before they give out a picture.
class QuarkMedia : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    explicit QuarkMedia(QObject* parent = nullptr)
        : QObject(parent) {}

    Q_INVOKABLE QVariantMap headersFor(const QString& url) const;
};
