#include "app/admin/releases/app_version_form.h"

#include "app/admin/console/admin_request.h"
#include "app/core/notices.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

const QString versionsPath = QStringLiteral("/api/app/versions");

TextPair problem(const char* text) { return {text, text}; }

FormField::Check isFilled(const char* otherwise) {
    return [otherwise](const QString& text) { return text.isEmpty() ? problem(otherwise) : TextPair(); };
}

TextPair downloadProblem(const QString& text) {
    if (text.isEmpty())
        return problem("请输入下载链接");
    return urlOrigin(text).isEmpty() ? problem("请输入有效的URL") : TextPair();
}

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

Task<bool> AppVersionForm::send(QString method, QString path, QString refusedText) {
    if (isSubmitting_ || !FormField::checkAll({&version_, &downloadUrl_, &description_, &minVersion_}))
        co_return false;
    isSubmitting_ = true;
    emit changed();
    const Finally over(this, [this] {
        isSubmitting_ = false;
        emit changed();
    });
    try {
        AdminRequest request{.path = path, .method = method, .body = body(), .refusedText = refusedText};
        co_await sendAdminRequest(context(), std::move(request));
    } catch (const Failure& failure) {
        // The text may hold what the service has answered, so no log gets it.
        logLine(QStringLiteral("%1 %2 失败").arg(method, path));
        app<Notices>().showSnackBar(QStringLiteral("错误: ") + failure.message());
        co_return false;
    }
    co_return true;
}

Task<> AppVersionPublishDialog::publish() {
    if (co_await send("POST", versionsPath, QStringLiteral("发布失败: ")))
        emit accepted();
}

void AppVersionEditDialog::setPublished(const AppVersion& version) {
    published_ = version;
    take(version);
}

Task<> AppVersionEditDialog::save() {
    const QString path = versionsPath + '/' + pathSegment(published_.id);
    if (co_await send("PUT", path, QStringLiteral("更新失败: ")))
        emit accepted();
}
