#pragma once

#include "app/admin/console/admin_editor.h"
#include "app/admin/releases/app_version.h"
#include "app/ui/controls/form_field.h"

/// What an administrator writes about a version of the client: the part that publishing a new one and editing
/// an old one share.
class AppVersionForm : public AdminEditor {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Of a dialog")
    Q_PROPERTY(FormField* version READ version CONSTANT)
    Q_PROPERTY(FormField* downloadUrl READ downloadUrl CONSTANT)
    Q_PROPERTY(FormField* description READ description CONSTANT)
    Q_PROPERTY(FormField* minVersion READ minVersion CONSTANT)
    Q_PROPERTY(QString system MEMBER system_ NOTIFY changed)
    /// To choose from, as appSystem; also one that is not known, when the version came with it.
    Q_PROPERTY(QVariantList systems READ systems NOTIFY changed)
    Q_PROPERTY(bool isForceUpdate MEMBER isForceUpdate_ NOTIFY changed)

public:
    AppVersionForm();

    FormField* version() { return &version_; }
    FormField* downloadUrl() { return &downloadUrl_; }
    FormField* description() { return &description_; }
    FormField* minVersion() { return &minVersion_; }
    QVariantList systems() const;

signals:
    void changed();

protected:
    void take(const AppVersion& version);
    /// Unless the form is not complete.
    Task<> sendVersion(QString method, QString path, QString refusedText);

private:
    Json body() const;

    FormField version_, downloadUrl_, description_, minVersion_;
    QString system_ = AppSystem::all().front().value;
    QString firstSystem_ = system_;
    bool isForceUpdate_ = false;
};

/// Publishes a version. Owned by its view.
class AppVersionPublishDialog : public AppVersionForm {
    Q_OBJECT
    QML_ELEMENT

public:
    Q_INVOKABLE void submit() { publish(); }
    Task<> publish();
};

/// Changes one that is published. Owned by its view.
class AppVersionEditDialog : public AppVersionForm {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(AppVersion published READ published WRITE setPublished NOTIFY changed)

public:
    const AppVersion& published() const { return published_; }
    void setPublished(const AppVersion& version);
    Q_INVOKABLE void submit() { save(); }
    Task<> save();

private:
    AppVersion published_;
};
