/*
 * Ties a piece of work to its dialog through a shared state object: the setters write to it, the
 * view reads it, and closing the route reports back through its cancelRequested signal.
 */
#include "app/ui/overlays/operation_dialog.h"

OperationDialog::OperationDialog(Navigator& navigator, const OperationText& text,
                                 std::function<void()> cancel)
    : state_(new OperationState) {
    state_->text = text.text;
    state_->hint = text.hint;
    state_->title = text.title;
    state_->canCancel = bool(cancel);
    if (cancel)
        QObject::connect(state_, &OperationState::cancelRequested, state_, std::move(cancel));
    navigator.open(QStringLiteral("OperationDialog"), {{"operation", QVariant::fromValue(state_.get())}});
    // Read right after open(), while the new dialog is still the top one.
    route_ = navigator.top();
    state_->setParent(route_);
    QObject::connect(route_, &Route::isClosingChanged, state_, &OperationState::cancelRequested);
}

void OperationDialog::setText(const QString& text) {
    // Going through the property emits changed(), which a plain assignment to the member would
    // not.
    if (state_)
        state_->setProperty("text", text);
}

void OperationDialog::setProgress(double progress) {
    if (state_)
        state_->setProperty("progress", progress);
}

void OperationDialog::close() {
    // Has to come before the route closes: isClosingChanged is passed on as cancelRequested and
    // would call the cancel action for work that is already over.
    if (state_)
        state_->disconnect(SIGNAL(cancelRequested()));
    if (route_)
        route_->close();
}
