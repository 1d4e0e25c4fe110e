/*
 * Checks what an administrator has written about a version and sends it as JSON, with POST for a
 * new version and PUT for a published one. Both dialogs go through sendVersion, which shows a
 * failure as a snack bar and emits saved only once the service has accepted. Editing starts with
 * setPublished, which fills the fields and keeps the id that save puts into the path.
 */
#include "app/admin/releases/app_version_form.h"

#include "app/core/notices.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

const QString versionsPath = QStringLiteral("/api/app/versions");

TextPair problem(const char* text) { return {text, text}; }

// The check keeps the bare pointer, so the text has to outlive the field, as a string literal
// does.
FormField::Check isFilled(const char* otherwise) {
    return [otherwise](const QString& text) { return text.isEmpty() ? problem(otherwise) : TextPair(); };
}

TextPair downloadProblem(const QString& text) {
    if (text.isEmpty())
        return problem("请输入下载链接");
    return urlOrigin(text).isEmpty() ? problem("请输入有效的URL") : TextPair();
}

// The minimum may stay empty; otherwise "2" is refused and "2.0" passes, since a dot is all that
// is looked for.
TextPair minimumProblem(const QString& text) {
    return text.isEmpty() || text.contains('.') ? TextPair() : problem("请输入有效的版本号格式，如 1.0.0");
}

} // namespace

AppVersionForm::AppVersionForm()
    : version_(isFilled("请输入版本号"))
    , downloadUrl_(&downloadProblem)
    , description_(isFilled("请输入更新说明"))
    , minVersion_(&minimumProblem) {}

void AppVersionForm::take(const AppVersion& version) {
    version_.setText(version.version);
    downloadUrl_.setText(version.downloadUrl);
    description_.setText(version.description);
    minVersion_.setText(version.minVersion);
    // Only system_ follows the choice afterwards; firstSystem_ stays, so that systems() goes on
    // offering an unknown one.
    system_ = firstSystem_ = version.system;
    isForceUpdate_ = version.isForceUpdate;
    emit changed();
}

QVariantList AppVersionForm::systems() const {
    QVariantList systems;
    for (const AppSystem& system : AppSystem::all())
        systems.append(QVariant::fromValue(system));
    if (std::ranges::find(AppSystem::all(), firstSystem_, &AppSystem::value) == AppSystem::all().end())
        systems.append(QVariant::fromValue(AppSystem::of(firstSystem_)));
    return systems;
}

Json AppVersionForm::body() const {
    Json body;
    body["version"] = version_.text();
    body["download_url"] = downloadUrl_.text();
    body["description"] = description_.text();
    body["is_force_update"] = isForceUpdate_;
    body["system"] = system_;
    body["min_version"] = minVersion_.text().isEmpty() ? Json() : Json(minVersion_.text());
    return body;
}

Task<> AppVersionForm::sendVersion(QString method, QString path, QString refusedText) {
    if (isSending() || !FormField::checkAll({&version_, &downloadUrl_, &description_, &minVersion_}))
        co_return;
    try {
        AdminRequest request{.path = path, .method = method, .body = body(), .refusedText = refusedText};
        co_await send(std::move(request));
    } catch (const Failure& failure) {
        // The text may hold what the service has answered, so no log gets it.
        logLine(QStringLiteral("%1 %2 失败").arg(method, path));
        co_return app<Notices>().showSnackBar(QStringLiteral("错误: ") + failure.message());
    }
    emit saved();
}

Task<> AppVersionPublishDialog::publish() {
    return sendVersion("POST", versionsPath, QStringLiteral("发布失败: "));
}

// The record is stored first because take emits changed, which also tells the view to read
// published again.
void AppVersionEditDialog::setPublished(const AppVersion& version) {
    published_ = version;
    take(version);
}

Task<> AppVersionEditDialog::save() {
    return sendVersion("PUT", versionsPath + '/' + pathSegment(published_.id), QStringLiteral("更新失败: "));
}
