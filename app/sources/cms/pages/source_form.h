#pragma once

#include "app/core/screen.h"
#include "app/ui/controls/form_field.h"

/// What is written about one source, for the editors. Each has words of its own for a field that is empty.
class SourceForm : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// 0 for a new one. Set once.
    Q_PROPERTY(int sourceId MEMBER sourceId_)
    Q_PROPERTY(QString nameMissing MEMBER nameMissing_)
    Q_PROPERTY(QString urlMissing MEMBER urlMissing_)
    Q_PROPERTY(FormField* name READ name CONSTANT)
    Q_PROPERTY(FormField* url READ url CONSTANT)
    Q_PROPERTY(bool usesProxy MEMBER usesProxy_ NOTIFY changed)

public:
    FormField* name() { return &name_; }
    FormField* url() { return &url_; }

    /// False, and nothing is kept, while something is wrong; the field says what.
    Q_INVOKABLE bool save();
    Q_INVOKABLE void openHelp();

signals:
    void changed();

private:
    void opened() override;
    TextPair nameProblem(const QString& text) const;

    int sourceId_ = 0;
    QString nameMissing_;
    QString urlMissing_;
    bool usesProxy_ = false;
    FormField name_{[this](const QString& text) { return nameProblem(text.trimmed()); }};
    FormField url_{[this](const QString& text) {
        return text.trimmed().isEmpty() ? TextPair{urlMissing_, urlMissing_} : TextPair();
    }};
};
