/*
 * Reads the requests that await an answer, keeps those whose sender still has an account, and
 * posts the person's decision. The list loads when opened and again at each reloaded() of the
 * page. An answer ends in page_->reload(), which emits that signal while the person is signed in,
 * so nothing here has to fetch the list itself. isRestoring_ picks the address for reading as well
 * as answering.
 */
#include "app/social/couple/couple_requests.h"

#include "app/core/notices.h"

void CoupleRequests::opened() {
    connect(page_, &CoupleSpacePage::reloaded, this, &CoupleRequests::load);
    load();
}

QString CoupleRequests::path() const {
    return isRestoring_ ? QStringLiteral("/api/social/couple/restore/requests")
                        : QStringLiteral("/api/social/couple/requests");
}

bool CoupleRequests::namesDeletedAccount(const Json& requests) {
    return std::ranges::any_of(requests, [](const Json& request) {
        return isDeletedAccountEmail(textAt(objectAt(request, "requester"), "email"));
    });
}

Task<> CoupleRequests::loadRequests() {
    try {
        Json answer = co_await read(path());
        if (namesDeletedAccount(listAt(answer, "requests"))) {
            // The page shares one clean-up among its askers, so this may just wait for one that
            // runs already.
            co_await page_->cleanUpDeletedAccounts();
            answer = co_await read(path());
        }
        errorText_.clear();
        take(listAt(answer, "requests"));
    } catch (const Failure& failure) {
        // The former list stays beside the error, as take() has not run.
        errorText_ = failure.message();
    }
    emit changed();
}

void CoupleRequests::take(const Json& requests) {
    list_.clear();
    for (const Json& record : requests) {
        const CoupleRequest request{intAt(record, "id"), readCouplePerson(objectAt(record, "requester")),
                                    textAt(record, "message")};
        // Nobody can be with them, whatever the service still keeps.
        if (!isDeletedAccountEmail(request.requester.email))
            list_.append(QVariant::fromValue(request));
    }
}

Task<> CoupleRequests::handle(qint64 id, bool isAccepted) {
    if (isBusy())
        co_return;
    const QString accepted = isRestoring_ ? QStringLiteral("同意") : QStringLiteral("接受");
    const QString what = isRestoring_ ? QStringLiteral("恢复申请") : QStringLiteral("绑定申请");
    Change change{.method = "POST",
                  .path = QStringLiteral("%1/%2/handle").arg(path()).arg(id),
                  .body = {{"action", isAccepted ? "accept" : "reject"}},
                  .done = QStringLiteral("已") + (isAccepted ? accepted : QStringLiteral("拒绝")) + what,
                  .problem = QStringLiteral("操作失败")};
    // Set before tell(), whose isBusyChanged() announces this value too.
    answered_ = id;
    const Task<std::optional<Json>> telling = tell(std::move(change));
    co_await telling;
    // Also after a refusal: the page still offers what is over.
    page_->reload();
}
