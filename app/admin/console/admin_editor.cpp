#include "app/admin/console/admin_editor.h"

Task<Json> AdminEditor::send(AdminRequest request) {
    setSending(true);
    const Finally done(this, [this] { setSending(false); });
    const Task<Json> sending = sendAdminRequest(context(), std::move(request));
    co_return co_await sending;
}
