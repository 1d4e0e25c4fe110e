#pragma once

#include "app/ui/controls/form_field.h"
#include "platform/text/json.h"

/// A whole number of the configuration, and what a person reads about it.
struct NumberKey {
    const char* key;
    const char* label;
    const char* note;
    /// Shown where the configuration has none.
    int usual;
    /// 0 or 1.
    int least;
    /// Has a row of its own.
    bool isAlone;
};

class NumberInput : public FormField {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a NumberSection")
    Q_PROPERTY(QString label READ label CONSTANT)
    Q_PROPERTY(QString note READ note CONSTANT)
    Q_PROPERTY(bool isAlone READ isAlone CONSTANT)

public:
    NumberInput(const NumberKey& about, QObject* parent);

    QString label() const { return about_.label; }
    QString note() const { return about_.note; }
    bool isAlone() const { return about_.isAlone; }

    void read(const Json& record);
    void write(Json& record) const { record[about_.key] = text().trimmed().toLongLong(); }

private:
    NumberKey about_;
};

/// The numbers in a part of the page that unfolds. One that is wrong unfolds it.
class NumberSection : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of the configuration")
    Q_PROPERTY(QVariantList inputs READ inputs CONSTANT)
    Q_PROPERTY(bool isOpen MEMBER isOpen_ NOTIFY isOpenChanged)

public:
    explicit NumberSection(std::initializer_list<NumberKey> keys);

    QVariantList inputs() const;
    void addTo(std::vector<FormField*>& fields) const {
        fields.insert(fields.end(), inputs_.begin(), inputs_.end());
    }

    void read(const Json& record);
    void write(Json& record) const;

signals:
    void isOpenChanged();
    void edited();

private:
    void unfoldFor(FormField* wrong);

    std::vector<NumberInput*> inputs_;
    bool isOpen_ = false;
};
