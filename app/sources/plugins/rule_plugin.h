#pragma once

#include "platform/text/json.h"

/// How one video site is searched and how its titles are read, without any code. People write them, share
/// them and install those of strangers: a rule chooses what is read, nothing else.
///
/// A selector that begins with "//" or "(//" is XPath, any other CSS.
struct RulePlugin {
    /// Throws a Failure for what is no rule.
    static RulePlugin fromJson(const Json& json);
    Json toJson() const;

    /// What people read.
    const QString& title() const { return displayName.isEmpty() ? name : displayName; }
    /// The address that a link on the site leads to. Fails for one that is no web address.
    QString addressOf(const QString& link) const;

    QString api = QStringLiteral("2");
    QString type = QStringLiteral("anime");
    /// What identifies it.
    QString name;
    QString displayName;
    QString version;
    bool muliSources = true;
    bool useWebview = true;
    bool useNativePlayer = true;
    /// The search is sent as a form.
    bool usePost = false;
    bool useLegacyParser = false;
    /// A title's page plays the film itself and has no list of episodes.
    bool noChapter = false;
    QString userAgent;
    /// The site's own address.
    QString baseURL;
    /// "@keyword" stands for what is searched.
    QString searchURL;
    /// The results on the page, and inside each of them its title and its link.
    QString searchList;
    QString searchName;
    QString searchResult;
    /// The lists of episodes on a title's page, and inside each of them the links.
    QString chapterRoads;
    QString chapterResult;
    QString referer;
};

/// The file that a rule is kept in. Throws a Failure for a name that could lead to any other place.
QString ruleFileName(const QString& pluginName);
