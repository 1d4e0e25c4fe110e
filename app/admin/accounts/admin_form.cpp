#include "app/admin/accounts/admin_form.h"

#include "app/core/notices.h"

Task<std::optional<Json>> AdminForm::send(AdminRequest request, QString problem) {
    if (isSending_)
        co_return std::nullopt;
    setSending(true);
    const Finally done(this, [this] { setSending(false); });
    try {
        co_return co_await sendAdminRequest(context(), std::move(request));
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(problem + failure.message());
    }
    co_return std::nullopt;
}

void AdminForm::setSending(bool isSending) {
    isSending_ = isSending;
    emit isSendingChanged();
}
