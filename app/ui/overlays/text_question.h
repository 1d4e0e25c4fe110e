#pragma once

#include "app/core/navigator.h"

/// Says what is wrong with a text; nothing when it may stand.
class TextCheck : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made by askForText")

public:
    explicit TextCheck(std::function<QString(const QString&)> problem)
        : problem_(std::move(problem)) {}

    Q_INVOKABLE QString problem(const QString& text) const { return problem_ ? problem_(text) : QString(); }

private:
    std::function<QString(const QString&)> problem_;
};

struct TextQuestion {
    QString title;
    /// Explains over the field what is asked for; none when empty.
    QString message;
    QString label;
    /// What the field holds at first, selected.
    QString text;
    QString hint;
    /// "确定" when empty.
    QString confirmLabel;
    int maximumLength = 32767;
    /// What is wrong with the text, for the person; an empty text lets it pass.
    std::function<QString(const QString&)> problem;
};

/// Asks for one line of text ("InputDialog"); none when the dialog was dismissed.
Task<std::optional<QString>> askForText(Navigator& navigator, TextQuestion question);
