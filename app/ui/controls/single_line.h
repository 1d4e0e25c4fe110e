#pragma once

#include <QQmlEngine>
#include <QValidator>

/// Keeps out of a field what nobody would see in its one line: pasted line breaks, and half an emoji where
/// the field is full. TextField { validator: SingleLine { maximumLength: 50 } }
///
/// The field gets no `maximumLength` of Qt's, which would also count the breaks.
class SingleLine : public QValidator {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(int maximumLength MEMBER maximumLength_)
    /// In a password a space would be one character more.
    Q_PROPERTY(bool isPassword MEMBER isPassword_)
    /// A whole one. Blanks go, as they come with what is copied from a table; anything else is refused.
    Q_PROPERTY(bool isNumber MEMBER isNumber_)

public:
    using QValidator::QValidator;

    State validate(QString& text, int& cursor) const override;

private:
    QString withoutBreaks(const QString& text) const;

    int maximumLength_ = 32767;
    bool isPassword_ = false;
    bool isNumber_ = false;
};
