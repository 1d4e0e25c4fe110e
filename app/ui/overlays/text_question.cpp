/*
 * Opens the input dialog with the question's texts and a TextCheck that wraps its two functions,
 * then waits for the answer and turns it into an optional string.
 */
#include "app/ui/overlays/text_question.h"

Task<std::optional<QString>> askForText(Navigator& navigator, TextQuestion question) {
    auto* check = new TextCheck(question.problem, question.correction);
    const QVariantMap arguments{
        {"title", question.title},
        {"message", question.message},
        {"label", question.label},
        {"text", question.text},
        {"hint", question.hint},
        {"confirmLabel", question.confirmLabel},
        {"maximumLength", question.maximumLength},
        {"characters", int(question.characters)},
        {"check", QVariant::fromValue(check)},
    };
    // Not awaited yet: the check first needs the new route, found as navigator.top(), for its
    // parent.
    const Task<QVariant> opened = navigator.open(QStringLiteral("InputDialog"), arguments);
    // The view may still ask it while it fades away.
    check->setParent(navigator.top());
    const QVariant answer = co_await opened;
    // An invalid answer means dismissed; an empty text is valid and is returned as such.
    if (!answer.isValid())
        co_return std::nullopt;
    co_return answer.toString();
}
