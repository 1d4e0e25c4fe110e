#pragma once

#include "app/sources/bilibili/bilibili_parser.h"

/// What can be searched for. The names are the site's own.
struct BilibiliSearchType {
    const char* id;
    QString label;
    QString iconName;

    bool isVideo() const { return id == QLatin1String("video"); }
};
const std::vector<BilibiliSearchType>& bilibiliSearchTypes();

/// One hit.
struct BilibiliSearchResult {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    Q_PROPERTY(QString subtitle MEMBER subtitle CONSTANT)
    Q_PROPERTY(QString description MEMBER description CONSTANT)
    Q_PROPERTY(QString coverUrl MEMBER coverUrl CONSTANT)
    Q_PROPERTY(QString link MEMBER link CONSTANT)
    Q_PROPERTY(QString typeLabel MEMBER typeLabel CONSTANT)

public:
    QString title;
    /// Who made it and how long it is, or how far a series has come.
    QString subtitle;
    QString description;
    QString coverUrl;
    /// Empty for a hit that cannot be opened.
    QString link;
    QString typeLabel;
};
BilibiliSearchResult searchResultOf(const Json& hit, const BilibiliSearchType& type);

/// Finds something to watch by its name. App-wide.
class BilibiliSearchService : public QObject {
    Q_OBJECT

public:
    BilibiliSearchService(AppContext& context, HttpClient& http, BilibiliParser& parser, Clock& clock)
        : context_(context)
        , http_(http)
        , parser_(parser)
        , clock_(clock) {}

    /// The first twenty. Fails with a text for the person.
    Task<std::vector<BilibiliSearchResult>> search(QString keyword, BilibiliSearchType type);

private:
    AppContext& context_;
    HttpClient& http_;
    BilibiliParser& parser_;
    Clock& clock_;
};
