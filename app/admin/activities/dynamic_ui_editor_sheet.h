#pragma once

#include "app/core/screen.h"
#include "platform/async/task.h"

/// Writes a configuration, new or known. Stays open until the service has taken it, so that nothing is lost.
/// Owned by its view.
class DynamicUiEditorSheet : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isSaving READ isSaving NOTIFY changed)

public:
    bool isSaving() const { return isSaving_; }

    Q_INVOKABLE static QString newDocument();
    Q_INVOKABLE void save(const QString& key, const QString& name, const QString& description,
                          const QString& json) {
        send(key, name, description, json);
    }
    /// The text in tidy lines, or as it is when it is no JSON.
    Q_INVOKABLE QString formatJson(const QString& json);
    Q_INVOKABLE void validateJson(const QString& json);

signals:
    void changed();
    void saved();

private:
    Task<> send(QString key, QString name, QString description, QString json);

    bool isSaving_ = false;
};
