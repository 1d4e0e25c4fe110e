#pragma once

#include "app/core/screen.h"
#include "app/sources/plugins/rule_plugin.h"
#include "app/ui/controls/form_field.h"
#include "platform/async/task.h"

/// One text of a rule in the editor.
class RuleField : public FormField {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a PluginEditorPage")
    Q_PROPERTY(QString label READ label CONSTANT)
    Q_PROPERTY(QString hint READ hint CONSTANT)
    Q_PROPERTY(QString icon READ icon CONSTANT)
    /// An address or a selector, which may be long.
    Q_PROPERTY(bool isCode READ isCode CONSTANT)
    /// As in AppTextField. Selectors may look for Chinese.
    Q_PROPERTY(int characters READ characters CONSTANT)

public:
    struct Look {
        const char* label;
        const char* hint;
        const char* icon;
        QString RulePlugin::*member;
        bool isNeeded = true;
        bool isCode = true;
        Qt::InputMethodHint characters = Qt::ImhNone;
    };

    explicit RuleField(const Look& look);

    QString label() const { return QString::fromUtf8(look_.label); }
    QString hint() const { return QString::fromUtf8(look_.hint); }
    QString icon() const { return QLatin1String(look_.icon); }
    bool isCode() const { return look_.isCode; }
    int characters() const { return look_.characters; }
    QString RulePlugin::*member() const { return look_.member; }

private:
    const Look& look_;
};

/// Writes a rule, or changes an installed one. Owned by its view.
class PluginEditorPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Empty for a new rule.
    Q_PROPERTY(QString pluginName MEMBER pluginName_)
    Q_PROPERTY(bool isNew READ isNew NOTIFY changed)
    Q_PROPERTY(bool usePost MEMBER usePost_ NOTIFY changed)
    Q_PROPERTY(bool noChapter MEMBER noChapter_ NOTIFY changed)
    /// All that is filled in, for an UnsentText.
    Q_PROPERTY(QStringList entries READ entries WRITE setEntries NOTIFY changed)
    Q_PROPERTY(bool isSaving READ isSaving NOTIFY changed)

public:
    enum Section { Basics, Site, Search, Episodes };
    Q_ENUM(Section)

    PluginEditorPage();

    bool isNew() const { return pluginName_.isEmpty(); }
    QStringList entries() const;
    void setEntries(const QStringList& entries);
    bool isSaving() const { return isSaving_; }
    /// The RuleFields of one section.
    Q_INVOKABLE QVariantList fieldsOf(PluginEditorPage::Section section) const;

    Q_INVOKABLE void save() { saveRule(); }
    /// Asks first when something would be lost.
    Q_INVOKABLE void leave() { confirmLeaving(); }
    Q_INVOKABLE void exportRule();
    Q_INVOKABLE void openRepository() { openRepositoryPage(); }
    Q_INVOKABLE void copy(const QString& json);

    /// The rule as others can install it.
    QString buildExportJson() const;

signals:
    void changed();
    /// Once it is saved, or given up.
    void closeRequested(bool isSaved);

private:
    void opened() override;
    Task<> saveRule();
    Task<> confirmLeaving();
    Task<> openRepositoryPage();
    RulePlugin rule() const;

    QString pluginName_;
    RulePlugin original_;
    /// What the page began with, as it would be saved.
    Json before_;
    std::vector<std::pair<Section, std::unique_ptr<RuleField>>> fields_;
    bool usePost_ = false;
    bool noChapter_ = false;
    bool isSaving_ = false;
};
