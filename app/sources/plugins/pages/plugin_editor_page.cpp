/*
 * Fills a form from a rule and turns the form back into a rule to save, export or compare. A table
 * ties each text field to a member of RulePlugin, so that loading, checking and reading back are
 * loops over the same fields. opened() comes first: it takes over the installed rule and notes the
 * starting state that confirmLeaving() compares with. rule() is the one way from the form to a
 * RulePlugin.
 */
#include "app/sources/plugins/pages/plugin_editor_page.h"

#include "app/core/browser.h"
#include "app/core/navigator.h"
#include "app/core/notices.h"
#include "app/core/outside_addresses.h"
#include "app/sources/plugins/plugin_manager.h"
#include "platform/text/indented_json.h"

#include <QClipboard>
#include <QGuiApplication>

namespace {

const char selectorHint[] = "CSS 选择器或 XPath";

// Each row makes one field. The order of the rows is the order within a section, the order of
// entries(), and decides which of several failing fields gets the focus. Rows that stop after the
// member take the defaults of Look: needed, code, no input hint.
const std::pair<PluginEditorPage::Section, RuleField::Look> looks[] = {
    {PluginEditorPage::Basics, {"插件名称", "用于本地唯一标识", "badge", &RulePlugin::name, true, false}},
    {PluginEditorPage::Basics, {"显示名称", "例如 4K影视", "label", &RulePlugin::displayName, true, false}},
    {PluginEditorPage::Basics,
     {"版本号", "例如 1.0.0", "tag", &RulePlugin::version, true, false, Qt::ImhLatinOnly}},
    {PluginEditorPage::Basics,
     {"User-Agent", "可选，自定义请求 UA", "web", &RulePlugin::userAgent, false, true, Qt::ImhLatinOnly}},
    {PluginEditorPage::Site,
     {"基础 URL", "例如 https://video.example.com", "home", &RulePlugin::baseURL, true, true,
      Qt::ImhUrlCharactersOnly}},
    {PluginEditorPage::Site,
     {"搜索 URL", "使用 @keyword 作为关键词占位符", "search", &RulePlugin::searchURL, true, true,
      Qt::ImhUrlCharactersOnly}},
    {PluginEditorPage::Site,
     {"Referer", "可选，设置请求来源", "http", &RulePlugin::referer, false, true, Qt::ImhUrlCharactersOnly}},
    {PluginEditorPage::Search, {"搜索列表选择器", selectorHint, "list", &RulePlugin::searchList}},
    {PluginEditorPage::Search, {"搜索项名称选择器", selectorHint, "title", &RulePlugin::searchName}},
    {PluginEditorPage::Search, {"搜索项链接选择器", selectorHint, "link", &RulePlugin::searchResult}},
    {PluginEditorPage::Episodes,
     {"播放线路选择器", selectorHint, "account_tree", &RulePlugin::chapterRoads, false}},
    {PluginEditorPage::Episodes,
     {"分集结果选择器", selectorHint, "video_library", &RulePlugin::chapterResult, false}},
};

} // namespace

// Both the check and look_ refer to the caller's Look, which must therefore outlive the field; the
// rows of the static table do. Blanks alone count as empty, so a needed "插件名称" with "  " gives
// "请输入插件名称".
RuleField::RuleField(const Look& look)
    : FormField([&look](const QString& text) {
        const QString problem = QStringLiteral("请输入") + QString::fromUtf8(look.label);
        return look.isNeeded && text.trimmed().isEmpty() ? TextPair{problem, problem} : TextPair{};
    })
    , look_(look) {}

PluginEditorPage::PluginEditorPage() {
    for (const auto& [section, look] : looks) {
        auto field = std::make_unique<RuleField>(look);
        // fieldsOf() hands these parentless objects to QML, whose engine could otherwise take them
        // over and delete what fields_ still owns.
        QJSEngine::setObjectOwnership(field.get(), QJSEngine::CppOwnership);
        connect(field.get(), &FormField::textChanged, this, &PluginEditorPage::changed);
        fields_.emplace_back(section, std::move(field));
    }
}

void PluginEditorPage::opened() {
    if (const RulePlugin* installed = app<PluginManager>().findPlugin(pluginName_))
        original_ = *installed;
    // The fields are filled for a new rule too, from a default RulePlugin.
    for (const auto& [section, field] : fields_)
        field->setText(original_.*field->member());
    usePost_ = original_.usePost;
    noChapter_ = original_.noChapter;
    // Taken through rule() and only after the fields are filled, so that an untouched page
    // compares equal in confirmLeaving().
    before_ = rule().toJson();
    emit changed();
}

QVariantList PluginEditorPage::fieldsOf(Section section) const {
    QVariantList fields;
    for (const auto& [place, field] : fields_)
        if (place == section)
            fields.append(QVariant::fromValue(field.get()));
    return fields;
}

// The two switches come first, as "true" or "false", then the texts just as typed, untrimmed.
// setEntries() reads them by the same positions, so both must change together.
QStringList PluginEditorPage::entries() const {
    QStringList entries{QVariant(usePost_).toString(), QVariant(noChapter_).toString()};
    for (const auto& [section, field] : fields_)
        entries.append(field->text());
    return entries;
}

void PluginEditorPage::setEntries(const QStringList& entries) {
    usePost_ = QVariant(entries[0]).toBool();
    noChapter_ = QVariant(entries[1]).toBool();
    // Entries 0 and 1 are the switches, so the first field, the rule's name, is entry 2. The list
    // must hold an entry for each field.
    for (qsizetype entry = 2; const auto& [section, field] : fields_)
        field->setText(entries[entry++]);
    emit changed();
}

// Texts are trimmed here and not in the fields, so a blank added at the end of a text is no change
// to confirmLeaving(). What has no control on the page is carried over from the original for api
// and type only; other members keep their defaults.
RulePlugin PluginEditorPage::rule() const {
    RulePlugin rule;
    rule.api = original_.api;
    rule.type = original_.type;
    rule.usePost = usePost_;
    rule.noChapter = noChapter_;
    for (const auto& [section, field] : fields_)
        rule.*field->member() = field->text().trimmed();
    return rule;
}

Task<> PluginEditorPage::saveRule() {
    bool isRight = true;
    // check() stands first in the condition so that it runs for every field and each shows its own
    // problem. The exchange gives true just once, which puts the focus on the first failing field.
    for (const auto& [section, field] : fields_)
        if (!field->check() && std::exchange(isRight, false))
            emit field->focusWanted();
    if (!isRight || isSaving_)
        co_return;
    // Set before the first wait: a second save and leaving are both turned away until it is
    // cleared.
    isSaving_ = true;
    emit changed();
    auto& manager = app<PluginManager>();
    auto& notices = app<Notices>();
    try {
        const Task<> saving = isNew() ? manager.addPlugin(rule()) : manager.updatePlugin(rule());
        co_await saving;
        notices.showSuccessToast(isNew() ? QStringLiteral("插件创建成功") : QStringLiteral("插件更新成功"));
        emit closeRequested(true);
    } catch (const Failure& failure) {
        notices.showErrorToast(QStringLiteral("保存失败: ") + failure.message());
    }
    isSaving_ = false;
    emit changed();
}

Task<> PluginEditorPage::confirmLeaving() {
    if (isSaving_)
        co_return;
    // The comparison comes first, so a page without changes closes without a question.
    if (rule().toJson() != before_ &&
        !co_await app<Notices>().confirmDiscarding(QStringLiteral("规则还没有保存。")))
        co_return;
    emit closeRequested(false);
}

QString PluginEditorPage::buildExportJson() const {
    const Json all = rule().toJson();
    Json json{{"name", all["name"]},
              {"displayName", all["displayName"]},
              {"version", all["version"]},
              {"author", "本地创建"}};
    // The keys are listed one by one, so a new member of RulePlugin is exported only once it is
    // added here. The author is the fixed text above, whatever the rule holds.
    for (const char* key : {"baseURL", "searchURL", "searchList", "searchName", "searchResult",
                            "chapterRoads", "chapterResult", "userAgent", "referer", "usePost", "noChapter",
                            "type", "api", "muliSources", "useWebview", "useNativePlayer", "useLegacyParser"})
        json[key] = all[key];
    return indentedJson(json);
}

void PluginEditorPage::exportRule() {
    app<Navigator>().show(QStringLiteral("PluginExportDialog"),
                          {{"page", QVariant::fromValue(this)}, {"json", buildExportJson()}});
}

void PluginEditorPage::copy(const QString& json) {
    QGuiApplication::clipboard()->setText(json);
    app<Notices>().showSuccessToast(QStringLiteral("配置已复制到剪贴板"));
}

Task<> PluginEditorPage::openRepositoryPage() {
    try {
        co_await openInBrowser(OutsideAddresses::ruleRepository);
    } catch (const Failure& failure) {
        app<Notices>().showSnackBar(QStringLiteral("无法打开链接: ") + failure.message());
    }
}
