#pragma once

#include "app/core/locale_notifier.h"

#include <functional>
#include <vector>

/// One field of a form: what is typed in it and what is wrong with it. Owned by its form.
///
/// A check that fails shows its reason below the field, and goes on looking while the person corrects it.
class FormField : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a form")
    Q_PROPERTY(QString text READ text WRITE setText NOTIFY textChanged)
    Q_PROPERTY(TextPair problem READ problem NOTIFY problemChanged)

public:
    /// Gives what is wrong with a text; an empty pair when it may stand.
    using Check = std::function<TextPair(const QString&)>;

    /// The one that most fields have: more than spaces.
    static Check needs(const QString& problem);

    explicit FormField(Check check = {})
        : check_(std::move(check)) {}

    const QString& text() const { return text_; }
    void setText(const QString& text);
    const TextPair& problem() const { return problem_; }

    bool check();
    /// For forms that speak up early: a field that was left with something in it.
    Q_INVOKABLE void checkWhenLeft();
    /// Checks all of them, and takes the person to the first that is wrong.
    static bool checkAll(const std::vector<FormField*>& fields);

signals:
    void textChanged();
    void problemChanged();
    /// The person should go on here.
    void focusWanted();

private:
    Check check_;
    QString text_;
    TextPair problem_;
};
