#pragma once

#include "app/admin/console/admin_editor.h"
#include "app/ui/controls/form_field.h"

/// Makes a new account for a bot. Stays open until the service has taken it, so that the name is not lost.
class BotAccountSheet : public AdminEditor {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(FormField* name READ name CONSTANT)
    /// Why the service did not take it.
    Q_PROPERTY(QString problem MEMBER problem_ NOTIFY changed)

public:
    FormField* name() { return &name_; }

    Q_INVOKABLE void submit() { create(); }
    Task<> create();

signals:
    void changed();
    /// The record of the account.
    void created(const QVariant& account);

private:
    FormField name_{[](const QString& text) {
        return text.trimmed().isEmpty()
                   ? TextPair{QStringLiteral("请输入 Bot 名称"), QStringLiteral("Enter a name")}
                   : TextPair();
    }};
    QString problem_;
};
