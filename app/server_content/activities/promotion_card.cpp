/*
 * Turns the blocks that the service sends into maps for the views, and carries out the action of a
 * tapped one. Both ways share pageOf(), which names the page that an action opens: drawing uses it
 * to leave out actions whose page the navigator does not know, and tapping uses it to open the
 * page. Texts are resolved to one language while drawing, so a change of language needs the blocks
 * drawn again.
 */
#include "app/server_content/activities/promotion_card.h"

#include "app/core/app_config_provider.h"
#include "app/core/browser.h"
#include "app/core/home_tabs.h"
#include "app/core/locale_notifier.h"
#include "app/core/notices.h"
#include "app/room/making/room_entry.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QClipboard>
#include <QGuiApplication>

namespace {

const QString reviewsPage = QStringLiteral("ReviewsPage");

// Keys are the arguments of native actions. Two keys may share a page, as "promotion" and "invite"
// do. A page named here is still checked against the navigator before its action is drawn.
const QMap<QString, QString> inAppTargets{{"reviews", reviewsPage},
                                          {"checkin", "CheckInPage"},
                                          {"couple", "CoupleSpacePage"},
                                          {"bangumi", "BangumiSchedulePage"},
                                          {"favorites", "FavoritesPage"},
                                          {"history", "WatchHistoryPage"},
                                          {"promotion", "InvitePage"},
                                          {"invite", "InvitePage"},
                                          {"ranking", "UserLeaderboardPage"},
                                          {"annual_report", "AnnualReportPage"},
                                          {"watch_stats", "ViewingArchivePage"},
                                          {"screenings", "ScreeningsPage"},
                                          {"settings", "SettingsPage"}};

/// The page that it opens; empty for one that opens none.
QString pageOf(const DynamicUiAction& action) {
    switch (action.type) {
    case DynamicUiActionType::native:
        // An argument that is not in the map gives an empty page name.
        return inAppTargets.value(action.argument);
    case DynamicUiActionType::reviews:
        return reviewsPage;
    case DynamicUiActionType::search:
        return QStringLiteral("VideoSearchPage");
    case DynamicUiActionType::createRoom:
        return QStringLiteral("SourcePickerSheet");
    case DynamicUiActionType::page:
        return QStringLiteral("ActivityPage");
    default:
        return {};
    }
}

void openPage(AppContext& context, const QString& page, const DynamicUiAction& action) {
    // Compares the page and not the type of the action, so a native action with "reviews" is held
    // back by the switch as well.
    if (page == reviewsPage && !context.get<AppConfigProvider>().isFeatureEnabled("user_reviews"))
        return context.get<Notices>().showErrorToast(QStringLiteral("影评功能暂未开放"));
    // The target pages read these names, so they must match what those pages expect. Other types
    // open their page without arguments.
    QVariantMap arguments;
    if (action.type == DynamicUiActionType::page)
        arguments["configKey"] = action.argument;
    if (action.type == DynamicUiActionType::search)
        arguments["initialKeyword"] = action.argument;
    context.get<Navigator>().show(page, arguments);
}

// The address is taken by value because the coroutine still needs it after it has been suspended;
// a reference could dangle by then.
Task<> openLink(AppContext& context, QString address) {
    try {
        co_await openInBrowser(address);
    } catch (const Failure& failure) {
        // The message may contain the address, so it is redacted before it reaches the log.
        logLine(redactAddress(failure.message()));
        context.get<Notices>().showErrorToast(QStringLiteral("打不开这个链接"));
    }
}

/// One map for the view, without what is missing.
class Drawn {
public:
    // The language is chosen once here, so the texts of all blocks drawn by one object agree. The
    // navigator is held by reference, so the object must not outlive the context.
    Drawn(const AppContext& context)
        : navigator_(context.get<Navigator>())
        , language_(context.get<LocaleNotifier>().isChinese() ? "zh" : "en") {}

    QVariantMap block(const DynamicUiBlock& block) const {
        QVariantMap map{{"type", block.type},
                        {"id", block.id.value_or(QString())},
                        {"isDismissible", block.dismissible},
                        {"isBold", block.style.bold},
                        {"align", block.style.align},
                        {"tone", block.tone}};
        // From here on a missing value leaves its key out, so the view can tell "not given" from a
        // value. The keys above are always there; a missing id becomes an empty text.
        put(map, "badge", text(block.badge));
        put(map, "title", text(block.title));
        put(map, "subtitle", text(block.subtitle));
        put(map, "body", text(block.body));
        put(map, "caption", text(block.caption));
        put(map, "image", block.image);
        put(map, "background", block.background);
        put(map, "foreground", block.foreground);
        put(map, "height", block.height);
        put(map, "fontSize", block.style.fontSize);
        put(map, "color", block.style.color);
        // A block whose page this client lacks is still drawn, just without an action.
        if (block.action && leadsSomewhere(*block.action))
            map["action"] = QVariant::fromValue(*block.action);
        QVariantList bullets;
        for (const DynamicUiText& bullet : block.bullets)
            bullets.append(bullet.localizedValue(language_));
        // Bullets and buttons are set even when empty, so the view always finds a list.
        map["bullets"] = bullets;
        map["buttons"] = buttons(block.buttons);
        return map;
    }

private:
    template <class T> static void put(QVariantMap& map, const char* key, const std::optional<T>& value) {
        if (value)
            map[key] = *value;
    }

    // A text that resolves to nothing counts as missing: a badge whose localized value is empty
    // yields no "badge" key.
    std::optional<QString> text(const std::optional<DynamicUiText>& text) const {
        const QString shown = text ? text->localizedValue(language_) : QString();
        return shown.isEmpty() ? std::nullopt : std::optional(shown);
    }

    QVariantList buttons(const QList<DynamicUiButton>& buttons) const {
        QVariantList list;
        // Unlike a block, a button without a usable action is dropped as a whole, since it would
        // do nothing when pressed.
        for (const DynamicUiButton& button : buttons)
            if (leadsSomewhere(button.action))
                list.append(QVariantMap{{"label", button.label.localizedValue(language_)},
                                        {"style", button.style},
                                        {"action", QVariant::fromValue(button.action)}});
        return list;
    }

    bool leadsSomewhere(const DynamicUiAction& action) const {
        const QString page = pageOf(action);
        // Actions such as url, copy or tab open no page and pass on the empty name. A search
        // action passes only if the navigator knows "VideoSearchPage".
        return page.isEmpty() || navigator_.knows(page);
    }

    const Navigator& navigator_;
    QString language_;
};

} // namespace

// The action is a copy, so a caller may drop the task and its own action while a link or a room is
// still opening. The context is a reference and has to live until the end.
Task<> openPromotionCard(AppContext& context, DynamicUiAction action) {
    auto& navigator = context.get<Navigator>();
    switch (action.type) {
    case DynamicUiActionType::url:
        co_return co_await openLink(context, action.argument);
    case DynamicUiActionType::copy:
    // Sharing does the same as copying: the argument goes to the clipboard.
    case DynamicUiActionType::share:
        QGuiApplication::clipboard()->setText(action.argument);
        co_return context.get<Notices>().showSuccessToast(QStringLiteral("已复制"));
    case DynamicUiActionType::room:
        co_return co_await joinRoomByCode(context, action.argument);
    case DynamicUiActionType::tab:
        // The pages above the home page go first, else they would cover the chosen tab. The
        // argument is a number as text: "2" selects tab 2, and a text that is no number would give
        // 0.
        navigator.closeAll();
        co_return context.get<HomeTabs>().selectHomeTab(action.argument.toInt());
    case DynamicUiActionType::close:
        navigator.back();
        co_return;
    // Does nothing here; HomePromoBanner::run() catches this type before it calls this function.
    case DynamicUiActionType::dismiss:
        co_return;
    default:
        openPage(context, pageOf(action), action);
    }
}

QVariantList drawnBlocks(const AppContext& context, const QList<DynamicUiBlock>& blocks) {
    const Drawn drawn(context);
    QVariantList list;
    for (const DynamicUiBlock& block : blocks)
        list.append(drawn.block(block));
    return list;
}
