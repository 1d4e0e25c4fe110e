#pragma once

#include "app/admin/announcements/announcement_record.h"
#include "app/admin/console/admin_editor.h"
#include "app/ui/controls/form_field.h"

/// Writes an announcement or changes one. Owned by its view.
class AnnouncementEditorDialog : public AdminEditor {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(AnnouncementRecord announcement MEMBER announcement_ REQUIRED)
    Q_PROPERTY(FormField* title READ title CONSTANT)
    Q_PROPERTY(FormField* content READ content CONSTANT)
    Q_PROPERTY(QString type MEMBER type_ NOTIFY changed)
    Q_PROPERTY(bool isInHome MEMBER isInHome_ NOTIFY changed)
    Q_PROPERTY(bool isPopup MEMBER isPopup_ NOTIFY changed)

public:
    FormField* title() { return &title_; }
    FormField* content() { return &content_; }

    Q_INVOKABLE void submit() { save(); }
    Task<> save();

signals:
    void changed();

protected:
    void opened() override;

private:
    AnnouncementRecord announcement_;
    FormField title_{FormField::needs(QStringLiteral("请输入标题"))};
    FormField content_{FormField::needs(QStringLiteral("请输入内容"))};
    QString type_;
    bool isInHome_ = false;
    bool isPopup_ = false;
};
