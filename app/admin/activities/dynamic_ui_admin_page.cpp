#include "app/admin/activities/dynamic_ui_admin_page.h"

#include "app/admin/activities/dynamic_ui_document.h"
#include "app/core/notices.h"
#include "app/server_content/activities/dynamic_ui_service.h"
#include "platform/text/date_text.h"
#include "platform/text/indented_json.h"
#include "platform/text/text_form.h"

ListedDynamicUi readListedDynamicUi(const Json& record) {
    return {.key = textForm(valueAt(record, "config_key")),
            .name = textAt(record, "config_name", QStringLiteral("未命名配置")),
            .description = textAt(record, "description"),
            .isOnline = textForm(valueAt(record, "enabled")).toLower() != u"false",
            .createdAt = formatTimestamp(valueAt(record, "created_at")),
            .updatedAt = formatTimestamp(valueAt(record, "updated_at"))};
}

QString formatTimestamp(const Json& time) {
    if (time.is_null())
        return QStringLiteral("未知");
    const QString minute = writtenMinute(textForm(time));
    return minute.isEmpty() ? QStringLiteral("格式错误") : minute;
}

Task<PagedList<ListedDynamicUi>::Page> DynamicUiAdminPage::load() {
    const AdminRequest request{.path = "/api/dynamic_ui", .refusedText = QStringLiteral("获取配置失败: ")};
    PagedList<ListedDynamicUi>::Page page{.isLast = true};
    try {
        const Json reply = co_await sendAdminRequest(context(), request);
        for (const Json& record : requiredList(reply, "data"))
            page.items.push_back(readListedDynamicUi(record));
    } catch (const Failure& failure) {
        throw Failure(QStringLiteral("加载失败: ") + failure.message());
    }
    co_return page;
}

Task<Json> DynamicUiAdminPage::ask(QString key, AdminRequest request) {
    busyKeys_.append(key);
    emit busyKeysChanged();
    const Finally answered(this, [this, key] {
        busyKeys_.removeOne(key);
        emit busyKeysChanged();
    });
    request.path = dynamicUiPath(key) + request.path;
    co_return co_await sendAdminRequest(context(), request);
}

Task<QString> DynamicUiAdminPage::fetchDocument(QString key) {
    const Route* const place = app<Navigator>().top();
    Task<Json> loading = latestDocument_(ask(key, {}));
    const Json reply = co_await loading;
    if (app<Navigator>().top() != place)
        throw Cancelled();
    const Json& document = valueAt(reply, "data");
    if (document.is_null())
        throw Failure(QStringLiteral("服务器没有返回配置内容"));
    co_return indentedJson(document);
}

Task<> DynamicUiAdminPage::openEditor(QVariantMap config) {
    QStringList keys;
    for (int row = 0; row < configs_.count(); ++row)
        keys.append(configs_.keyAt(row));
    config["takenKeys"] = keys;
    const QVariant isSaved = co_await app<Navigator>().open("DynamicUiEditorSheet", config);
    if (isSaved.toBool())
        configs_.refresh();
}

Task<> DynamicUiAdminPage::editConfig(ListedDynamicUi config) {
    QString document;
    try {
        document = co_await fetchDocument(config.key);
    } catch (const Failure& failure) {
        co_return app<Notices>().showErrorToast(QStringLiteral("加载配置失败: ") + failure.message());
    }
    openEditor({{"configKey", config.key},
                {"configName", config.name},
                {"description", config.description},
                {"document", document}});
}

Task<> DynamicUiAdminPage::showDocument(ListedDynamicUi config) {
    try {
        const QString document = co_await fetchDocument(config.key);
        app<Navigator>().show("DynamicUiJsonDialog", {{"configName", config.name}, {"document", document}});
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("预览失败: ") + failure.message());
    }
}

void DynamicUiAdminPage::preview(const ListedDynamicUi& config) {
    if (!config.key.isEmpty())
        app<Navigator>().show("ActivityPage", {{"configKey", config.key}, {"preview", true}});
}

void DynamicUiAdminPage::setEnabled(const QString& key, bool enabled) {
    const AdminRequest request{.path = "/enabled",
                               .method = "POST",
                               .body = Json{{"enabled", enabled}},
                               .refusedText = QStringLiteral("操作失败: ")};
    if (enabled)
        change(key, request, QStringLiteral("配置已上线"), QStringLiteral("上线失败: "));
    else
        change(key, request, QStringLiteral("配置已下线"), QStringLiteral("下线失败: "));
}

Task<> DynamicUiAdminPage::deleteConfig(QString key) {
    Notices::Question question{
        .title = QStringLiteral("确认删除"),
        .message = QStringLiteral("确定要删除配置 \"%1\" 吗？\n\n此操作不可撤销，请谨慎操作！").arg(key),
        .confirmLabel = QStringLiteral("确认删除"),
        .isDestructive = true,
        .icon = "warning"};
    const bool isConfirmed = co_await app<Notices>().confirm(std::move(question));
    if (isConfirmed)
        change(key, {.method = "DELETE"}, QStringLiteral("动态UI配置删除成功"), QStringLiteral("删除失败: "));
}

Task<> DynamicUiAdminPage::change(QString key, AdminRequest request, QString done, QString failed) {
    try {
        const Task<Json> sending = ask(key, std::move(request));
        co_await sending;
    } catch (const Failure& failure) {
        co_return app<Notices>().showErrorToast(failed + failure.message());
    }
    app<DynamicUiService>().clearCache(key);
    app<Notices>().showSuccessToast(done);
    configs_.refresh();
}
