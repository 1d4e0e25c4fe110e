#pragma once

#include "app/core/navigator.h"

/// Says what is wrong with a text, nothing when it may stand, and what becomes of it as it is typed.
class TextCheck : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made by askForText")

public:
    using Function = std::function<QString(const QString&)>;

    TextCheck(Function problem, Function correction)
        : problem_(std::move(problem))
        , correction_(std::move(correction)) {}

    Q_INVOKABLE QString problem(const QString& text) const { return problem_ ? problem_(text) : QString(); }
    Q_INVOKABLE QString corrected(const QString& text) const {
        return correction_ ? correction_(text) : text;
    }

private:
    Function problem_;
    Function correction_;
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
    /// For an address or a code, as in AppTextField.
    Qt::InputMethodHint characters = Qt::ImhNone;
    /// What is wrong with the text, for the person; an empty text lets it pass.
    TextCheck::Function problem;
    /// What the field makes of a text that was typed or pasted.
    TextCheck::Function correction;
};

/// Asks for one line of text ("InputDialog"); none when the dialog was dismissed.
Task<std::optional<QString>> askForText(Navigator& navigator, TextQuestion question);
