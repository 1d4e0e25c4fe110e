/*
 * Keeps a stored switch and flips it on demand, saving the new value before the dialog asks about
 * a restart, so that it holds for the next start even if the person declines.
 */
#include "app/settings/app_store_mode.h"

// With nothing stored the mode is off.
AppStoreMode::AppStoreMode(Preferences& preferences, Notices& notices)
    : preferences_(preferences)
    , notices_(notices)
    , isOn_(preferences.boolean("app_store_mode_override").value_or(false)) {}

Task<> AppStoreMode::toggleAppStoreMode() {
    isOn_ = !isOn_;
    preferences_.set("app_store_mode_override", isOn_);
    Notices::Question question{
        .title = QStringLiteral("🎉 隐藏功能已激活"),
        .message = isOn_ ? QStringLiteral("已开启 App Store 模式！\n\n部分功能将被隐藏以符合商店规范。\n\n"
                                          "请重启应用以使更改生效。")
                         : QStringLiteral("已关闭 App Store 模式！\n\n现在可以使用完整功能，包括创建房间等。"
                                          "\n\n请重启应用以使更改生效。"),
        .confirmLabel = QStringLiteral("重启应用"),
        .cancelLabel = QStringLiteral("知道了")};
    if (co_await notices_.confirm(std::move(question)))
        emit restartWanted();
}
