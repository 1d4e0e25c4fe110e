#pragma once

#include "app/admin/console/admin_editor.h"
#include "app/admin/rooms/admin_room.h"
#include "app/ui/controls/form_field.h"

/// The form in which an administrator changes a room. Owned by its view.
class AdminRoomEditDialog : public AdminEditor {
    Q_OBJECT
    QML_ELEMENT
    /// As it was when the dialog opened.
    Q_PROPERTY(AdminRoom room READ room WRITE setRoom NOTIFY changed)
    Q_PROPERTY(FormField* name READ name CONSTANT)
    Q_PROPERTY(FormField* videoUrl READ videoUrl CONSTANT)
    Q_PROPERTY(int maxMembers READ maxMembers WRITE setMaxMembers NOTIFY changed)
    Q_PROPERTY(bool isPrivate READ isPrivate WRITE setPrivate NOTIFY changed)

public:
    const AdminRoom& room() const { return room_; }
    void setRoom(const AdminRoom& room);
    FormField* name() { return &name_; }
    FormField* videoUrl() { return &videoUrl_; }
    int maxMembers() const { return maxMembers_; }
    void setMaxMembers(int limit);
    bool isPrivate() const { return isPrivate_; }
    void setPrivate(bool isPrivate);

    Q_INVOKABLE void submit() { save(); }
    Task<> save();

signals:
    void changed();

private:
    /// What is sent: the fields that were changed here, and the others as the room has them by now.
    Task<Json> changedRecord();
    Task<Json> sendChanges();

    AdminRoom room_;
    FormField name_;
    FormField videoUrl_{[](const QString& text) {
        return text.isEmpty() ? TextPair{"请输入视频链接", "请输入视频链接"} : TextPair();
    }};
    int maxMembers_ = 0;
    bool isPrivate_ = false;
};
