#pragma once

#include "app/admin/console/admin_editor.h"
#include "app/chat/stickers/sticker_records.h"
#include "app/ui/controls/form_field.h"

inline const QString gifStorePath = QStringLiteral("/admin/stickers/gif-store");

/// Adds a sticker to the service's store or changes one. Owned by its view.
class GifStickerEditDialog : public AdminEditor {
    Q_OBJECT
    QML_ELEMENT
    /// One without an id is new.
    Q_PROPERTY(StickerRecord sticker MEMBER sticker_ REQUIRED)
    Q_PROPERTY(FormField* name READ name CONSTANT)
    Q_PROPERTY(FormField* url READ url CONSTANT)
    /// What the typed address shows; empty while it is none.
    Q_PROPERTY(QString preview READ preview NOTIFY previewChanged)

public:
    GifStickerEditDialog();

    FormField* name() { return &name_; }
    FormField* url() { return &url_; }
    QString preview() const;

    Q_INVOKABLE void submit() { save(); }
    Task<> save();

signals:
    void previewChanged();

protected:
    void opened() override;

private:
    StickerRecord sticker_;
    FormField name_;
    FormField url_;
};
