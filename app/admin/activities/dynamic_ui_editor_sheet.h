#pragma once

#include "app/admin/console/admin_editor.h"

/// Writes a configuration, new or known. Stays open until the service has taken it, so that nothing is lost.
/// Owned by its view.
class DynamicUiEditorSheet : public AdminEditor {
    Q_OBJECT
    QML_ELEMENT

public:
    Q_INVOKABLE static QString newDocument();
    Q_INVOKABLE void save(const QString& key, const QString& name, const QString& description,
                          const QString& json) {
        upload(key, name, description, json);
    }
    /// The text in tidy lines, or as it is when it is no JSON.
    Q_INVOKABLE QString formatJson(const QString& json);
    Q_INVOKABLE void validateJson(const QString& json);

private:
    Task<> upload(QString key, QString name, QString description, QString json);
};
