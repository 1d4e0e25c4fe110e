#pragma once

#include "app/sources/video_search/rule_search.h"

/// Searches for anime in all rule sources. Owned by its view.
class AnimeTabPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// What was searched for; empty before, and after "another word".
    Q_PROPERTY(QString keyword READ keyword NOTIFY changed)
    Q_PROPERTY(RuleSearch* found READ found CONSTANT)
    /// How many rules are installed; none until they have been read.
    Q_PROPERTY(int pluginCount READ pluginCount NOTIFY changed)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)

public:
    const QString& keyword() const { return keyword_; }
    RuleSearch* found() { return &found_; }
    int pluginCount() const;
    bool isLoading() const { return isLoading_; }

    /// Takes the place of a search that runs. Nothing for a blank text.
    Q_INVOKABLE void search(const QString& text) { searchFor(text.trimmed()); }
    Q_INVOKABLE void chooseAnotherWord();

    Task<> searchFor(QString keyword);

signals:
    void changed();

private:
    void opened() override;
    Task<> loadPlugins();

    QString keyword_;
    RuleSearch found_{*this};
    bool isLoading_ = false;
};
