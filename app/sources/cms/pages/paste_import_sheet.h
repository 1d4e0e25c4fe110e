#pragma once

#include "app/core/screen.h"
#include "app/ui/controls/form_field.h"

/// Takes a list of sources that somebody has sent, or the link of one.
class PasteImportSheet : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(FormField* content READ content CONSTANT)

public:
    FormField* content() { return &content_; }
    Q_INVOKABLE void paste();
    Q_INVOKABLE bool check() { return content_.check(); }

private:
    static TextPair problemOf(const QString& text);

    FormField content_{problemOf};
};
