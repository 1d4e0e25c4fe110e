/*
 * Lists the published versions, narrows them to one system, and opens the dialogs that change
 * them. Changes are not copied into the list by hand: once a dialog reports that it has written,
 * or a deletion succeeds, the list is refreshed from the service through loadVersions().
 */
#include "app/admin/releases/admin_app_versions_page.h"

#include "app/admin/console/admin_request.h"
#include "app/core/notices.h"
#include "platform/text/url_text.h"

namespace {

const QString everySystem = QStringLiteral("all");

} // namespace

AdminAppVersionsPage::AdminAppVersionsPage() {
    // The counts and hasVersions are derived from the list, so its changes have to be passed on as
    // the page's own.
    connect(&versions_, &PagedListModel::stateChanged, this, &AdminAppVersionsPage::changed);
}

QVariantList AdminAppVersionsPage::platforms() {
    QVariantList platforms{QVariant::fromValue(AppSystem{everySystem, QStringLiteral("全部"), QString()})};
    for (const AppSystem& system : AppSystem::all())
        platforms.append(QVariant::fromValue(system));
    return platforms;
}

QVariantMap AdminAppVersionsPage::counts() const {
    // Counted over all versions, not the narrowed ones, so the numbers stay the same whichever
    // system is chosen.
    QVariantMap counts{{everySystem, int(versions_.all().size())}};
    for (const AppSystem& system : AppSystem::all())
        counts.insert(system.value,
                      int(std::ranges::count(versions_.all(), system.value, &AppVersion::system)));
    return counts;
}

void AdminAppVersionsPage::setPlatformFilter(const QString& system) {
    platformFilter_ = system;
    // The system is captured by value; a reference would tie the filter to the caller's string.
    versions_.narrow(
        [system](const AppVersion& version) { return system == everySystem || version.system == system; });
}

Task<std::vector<AppVersion>> AdminAppVersionsPage::loadVersions() {
    std::vector<AppVersion> versions;
    try {
        AdminRequest request{.path = "/api/app/versions"};
        const Json reply = co_await sendAdminRequest(context(), std::move(request));
        for (const Json& record : requiredList(reply))
            versions.push_back(readAppVersion(record));
    } catch (const Failure& failure) {
        // Covers the request and the reading alike: a record that fails with a Failure fails the
        // whole load, and no partial list is returned.
        throw Failure(QStringLiteral("获取版本列表失败: ") + failure.message());
    }
    co_return versions;
}

Task<> AdminAppVersionsPage::openEditor(QString name, QVariantMap arguments) {
    // A dialog that closes without a result gives an empty QVariant, which reads as false and
    // causes no refresh.
    const QVariant hasWritten = co_await app<Navigator>().open(name, arguments);
    if (hasWritten.toBool())
        versions_.refresh();
}

Task<> AdminAppVersionsPage::openPublishDialog() {
    return openEditor(QStringLiteral("AppVersionPublishDialog"), {});
}

Task<> AdminAppVersionsPage::openVersionEditor(AppVersion version) {
    return openEditor(QStringLiteral("AppVersionEditDialog"), {{"version", QVariant::fromValue(version)}});
}

// The id is taken by value because the coroutine goes on after its caller has returned, and a
// reference could be dangling once the question is answered.
Task<bool> AdminAppVersionsPage::deleteVersion(QString id) {
    auto& notices = app<Notices>();
    const QString question = QStringLiteral("确定要删除这个版本吗？\n\n此操作不可恢复");
    const bool isConfirmed = co_await notices.confirmDeleting(QStringLiteral("确认删除"), question);
    if (!isConfirmed)
        co_return false;
    try {
        AdminRequest request{.path = "/api/app/versions/" + pathSegment(id),
                             .method = "DELETE",
                             .refusedText = QStringLiteral("删除失败: ")};
        co_await sendAdminRequest(context(), std::move(request));
    } catch (const Failure& failure) {
        // The failure ends here as a message on the screen; callers learn of it by false alone.
        notices.showSnackBar(QStringLiteral("错误: ") + failure.message());
        co_return false;
    }
    notices.showSnackBar(QStringLiteral("版本删除成功"));
    versions_.refresh();
    co_return true;
}
