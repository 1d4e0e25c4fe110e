#include "app/admin/bots/number_section.h"

#include "platform/text/text_form.h"

namespace {

FormField::Check atLeast(int least) {
    return [least](const QString& text) {
        bool isWhole = false;
        const qint64 number = text.trimmed().toLongLong(&isWhole);
        if (isWhole && number >= least)
            return TextPair();
        return least > 0
                   ? TextPair{QStringLiteral("请输入正整数"), QStringLiteral("A whole number from 1 on")}
                   : TextPair{QStringLiteral("请输入大于等于 0 的整数"),
                              QStringLiteral("A whole number from 0 on")};
    };
}

} // namespace

NumberInput::NumberInput(const NumberKey& about, QObject* parent)
    : FormField(atLeast(about.least))
    , about_(about) {
    setParent(parent);
    read({});
}

void NumberInput::read(const Json& record) {
    const QString text = textForm(valueAt(record, about_.key));
    setText(text.isEmpty() ? QString::number(about_.usual) : text);
}

NumberSection::NumberSection(std::initializer_list<NumberKey> keys) {
    for (const NumberKey& about : keys) {
        auto* input = new NumberInput(about, this);
        connect(input, &FormField::textChanged, this, &NumberSection::edited);
        connect(input, &FormField::focusWanted, this, [this, input] { unfoldFor(input); });
        inputs_.push_back(input);
    }
}

void NumberSection::unfoldFor(FormField* wrong) {
    if (std::exchange(isOpen_, true))
        return;
    emit isOpenChanged();
    // Its view is there only now, and has not heard the first call.
    emit wrong->focusWanted();
}

QVariantList NumberSection::inputs() const {
    QVariantList list;
    for (NumberInput* input : inputs_)
        list.append(QVariant::fromValue(input));
    return list;
}

void NumberSection::read(const Json& record) {
    for (NumberInput* input : inputs_)
        input->read(record);
}

void NumberSection::write(Json& record) const {
    for (const NumberInput* input : inputs_)
        input->write(record);
}
