#include "app/account/sign_out.h"

#include "app/account/sign_in.h"
#include "app/core/locale_notifier.h"
#include "app/core/notices.h"

Task<> confirmLogout(const AppContext& context) {
    const auto& language = context.get<LocaleNotifier>();
    Notices::Question question{.title = language.text("确认退出", "Confirm Logout"),
                               .message =
                                   language.text("确定要退出登录吗？", "Are you sure you want to logout?"),
                               .confirmLabel = language.text("退出登录", "Logout")};
    if (!co_await context.get<Notices>().confirm(std::move(question)))
        co_return;
    // An old refusal would greet the person on the account screen.
    context.get<SignIn>().takePendingError();
    co_await context.get<AuthSession>().logout();
}
