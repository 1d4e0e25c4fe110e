#include "app/admin/activities/dynamic_ui_editor_sheet.h"

#include "app/admin/activities/dynamic_ui_document.h"
#include "app/core/notices.h"
#include "app/server_content/activities/dynamic_ui_service.h"
#include "platform/text/indented_json.h"

QString DynamicUiEditorSheet::newDocument() { return newDynamicUiDocument(); }

Task<> DynamicUiEditorSheet::upload(QString key, QString name, QString description, QString json) {
    auto& notices = app<Notices>();
    if (isSending())
        co_return;
    if (key.isEmpty() || name.isEmpty() || json.isEmpty())
        co_return notices.showErrorToast(QStringLiteral("请填写所有必填字段"));
    try {
        const AdminRequest request{.path = dynamicUiPath(key),
                                   .method = "POST",
                                   .body = namedDynamicUiDocument(readWrittenJson(json), name, description)};
        co_await send(request);
    } catch (const Failure& failure) {
        co_return notices.showErrorToast(QStringLiteral("保存失败: ") + failure.message());
    }
    app<DynamicUiService>().clearCache(key);
    notices.showSuccessToast(QStringLiteral("动态UI配置保存成功"));
    emit saved();
}

QString DynamicUiEditorSheet::formatJson(const QString& json) {
    try {
        const QString tidy = indentedJson(readWrittenJson(json));
        app<Notices>().showSuccessToast(QStringLiteral("JSON格式化成功"));
        return tidy;
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("JSON格式错误: ") + failure.message());
        return json;
    }
}

void DynamicUiEditorSheet::validateJson(const QString& json) {
    try {
        readWrittenJson(json);
        app<Notices>().showSuccessToast(QStringLiteral("JSON格式正确"));
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("JSON格式错误: ") + failure.message());
    }
}
