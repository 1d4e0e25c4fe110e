/*
 * Sends what an editor holds, keeps it busy meanwhile, and remembers when a request got no answer.
 */
#include "app/admin/console/admin_editor.h"

#include "app/core/navigator.h"
#include "app/core/notices.h"

Task<Json> AdminEditor::send(AdminRequest request) {
    if (isUnanswered_ && request.makesAnother) {
        const bool isMeant = co_await app<Notices>().confirmSendingAgain();
        if (!isMeant)
            throw Cancelled();
    }
    co_return co_await sendAll(sendAdminRequest(context(), std::move(request)));
}

Task<Json> AdminEditor::sendAll(Task<Json> work) {
    setSending(true);
    // Runs on every way out, so that a failure does not leave the sheet busy.
    const Finally done(this, [this] { setSending(false); });
    // Taken before the wait, as another route may be on top afterwards. The QPointer turns null if
    // the sheet is destroyed meanwhile.
    const QPointer<Route> sheet = app<Navigator>().top();
    try {
        co_return co_await work;
    } catch (const AdminRefusal&) {
        // A refusal is an answer. It is a Failure too, so it has to be caught first, or it would
        // count as unanswered.
        throw;
    } catch (const Failure&) {
        isUnanswered_ = true;
        if (sheet)
            sheet->setUsualAnswer(perhapsSaved);
        throw;
    }
}
