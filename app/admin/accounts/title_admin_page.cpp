#include "app/admin/accounts/title_admin_page.h"

#include "app/admin/console/admin_request.h"
#include "app/core/notices.h"
#include "platform/text/url_text.h"

QVariantList TitleAdminPage::searchResults() const {
    return found_ ? QVariantList{QVariant::fromValue(*found_)} : QVariantList();
}

void TitleAdminPage::select(const AdminUser& user) {
    selectedUser_ = user;
    emit changed();
    emit titleChosen(user.title);
}

void TitleAdminPage::refresh() {
    if (!titledUsers_.isLoading())
        titledUsers_.refresh();
}

void TitleAdminPage::loadMore() {
    if (titledUsers_.errorText().isEmpty())
        titledUsers_.loadMore();
    else
        titledUsers_.retry();
}

Task<TitleAdminPage::Users::Page> TitleAdminPage::loadTitles(int page) {
    const AdminRequest request{.path =
                                   QStringLiteral("/api/social/users/titles?page=%1&page_size=20").arg(page),
                               .refusedText = QStringLiteral("加载头衔列表失败: ")};
    const Json reply = co_await sendAdminRequest(context(), request);
    Users::Page loaded{.isLast = page >= intAt(reply, "total_pages")};
    for (const Json& record : requiredList(reply, "users"))
        loaded.items.push_back(readAdminUser(record));
    co_return loaded;
}

Task<> TitleAdminPage::searchByEmail(QString email) {
    if (isSearching_)
        co_return;
    if (email.isEmpty())
        co_return app<Notices>().showSnackBar(QStringLiteral("请输入用户邮箱进行搜索"));
    isSearching_ = true;
    found_.reset();
    selectedUser_ = {};
    emit changed();
    const Finally done(this, [this] {
        isSearching_ = false;
        emit changed();
    });
    try {
        const AdminRequest request{.path = "/api/social/users/search?email=" + queryComponent(email)};
        const Json reply = co_await sendAdminRequest(context(), request);
        found_ = readAdminUser(reply);
    } catch (const AdminRefusal& refusal) {
        if (refusal.status() == 404)
            app<Notices>().showSnackBar(QStringLiteral("未找到该用户"));
        else
            app<Notices>().showErrorToast(QStringLiteral("搜索失败: ") + refusal.message());
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("搜索失败: ") + failure.message());
    }
}

Task<> TitleAdminPage::assignTitle(AdminUser user, QString title) {
    if (isAssigning_)
        co_return;
    if (user.userId == 0)
        co_return app<Notices>().showSnackBar(QStringLiteral("请先选择用户"));
    isAssigning_ = true;
    emit changed();
    const Finally done(this, [this] {
        isAssigning_ = false;
        emit changed();
    });
    try {
        const Json assignment{{"user_id", user.userId}, {"title", title}};
        const AdminRequest request{.path = QStringLiteral("/api/social/users/title"),
                                   .method = QStringLiteral("PUT"),
                                   .body = assignment};
        const Json reply = co_await sendAdminRequest(context(), request);
        // Somebody else may be selected by now.
        const QString given = textAt(reply, "title", title);
        if (found_ && found_->userId == user.userId)
            found_->title = given;
        if (selectedUser_.userId == user.userId)
            selectedUser_.title = given;
        app<Notices>().showSuccessToast(
            QStringLiteral("已成功设置 %1 的头衔").arg(textAt(reply, "username", user.name())));
        titledUsers_.refresh();
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("设置头衔失败: ") + failure.message());
    }
}
