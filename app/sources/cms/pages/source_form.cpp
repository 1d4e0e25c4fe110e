/*
 * Fills the two fields from the store, checks them and writes them back as one record. It changes
 * the store in memory only; saving to disk is left to whoever opened the editor.
 */
#include "app/sources/cms/pages/source_form.h"

#include "app/sources/cms/pages/source_changes.h"
#include "app/sources/cms/search_source_store.h"

void SourceForm::opened() {
    if (const SearchSource* source = app<SearchSourceStore>().find(sourceId_)) {
        name_.setText(source->name());
        url_.setText(source->url());
        usesProxy_ = source->usesProxy();
    }
    emit changed();
}

TextPair SourceForm::nameProblem(const QString& text) const {
    const auto& store = app<SearchSourceStore>();
    const SearchSource* edited = store.find(sourceId_);
    if (text.isEmpty())
        return {nameMissing_, nameMissing_};
    // The source under edit may keep its own name: while editing "B", "B" passes and a taken "A"
    // does not. The field trims the text before it comes here.
    if (store.hasName(text) && !(edited && edited->name() == text))
        return {QStringLiteral("该源名称已存在"), QStringLiteral("该源名称已存在")};
    return {};
}

bool SourceForm::save() {
    if (!FormField::checkAll({&name_, &url_}))
        return false;
    const Json record = SearchSource::newRecord(name_.text().trimmed(), url_.text().trimmed(), usesProxy_);
    if (sourceId_ == 0)
        app<SearchSourceStore>().add(record);
    else
        app<SearchSourceStore>().replace(sourceId_, record);
    return true;
}

void SourceForm::openHelp() { openImportGuide(context()); }
