#include "app/admin/console/admin_editor.h"

Task<Json> AdminEditor::send(AdminRequest request) {
    return sendAll(sendAdminRequest(context(), std::move(request)));
}

Task<Json> AdminEditor::sendAll(Task<Json> work) {
    setSending(true);
    const Finally done(this, [this] { setSending(false); });
    co_return co_await work;
}
