/*
 * Runs the checks of a form: a field says nothing until a check fails, then setText looks again at
 * each change until the problem is gone, and checkAll asks for focus on the first wrong field.
 */
#include "app/ui/controls/form_field.h"

FormField::Check FormField::needs(const QString& problem) {
    return [problem](const QString& text) {
        return text.trimmed().isEmpty() ? TextPair{problem, problem} : TextPair();
    };
}

void FormField::setText(const QString& text) {
    if (text == text_)
        return;
    text_ = text;
    emit textChanged();
    if (!problem_.isEmpty())
        check();
}

bool FormField::check() {
    const TextPair problem = check_ ? check_(text_) : TextPair();
    if (problem != problem_) {
        problem_ = problem;
        emit problemChanged();
    }
    return problem_.isEmpty();
}

void FormField::checkWhenLeft() {
    if (!text_.isEmpty())
        check();
}

bool FormField::checkAll(const std::vector<FormField*>& fields) {
    FormField* firstWrong = nullptr;
    // No early end at the first failure: each field is checked, so that all the wrong ones show
    // their problem.
    for (FormField* field : fields)
        if (!field->check() && !firstWrong)
            firstWrong = field;
    if (firstWrong)
        emit firstWrong->focusWanted();
    return !firstWrong;
}
