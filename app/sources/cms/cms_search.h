#pragma once

#include "app/sources/cms/cms_reply.h"

/// A film or a series that a search has found.
class CmsSearchResult {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    Q_PROPERTY(QString subtitle MEMBER subtitle CONSTANT)
    Q_PROPERTY(QString type MEMBER type CONSTANT)
    Q_PROPERTY(QString poster READ shownPoster CONSTANT)
    Q_PROPERTY(QString summary READ summary CONSTANT)

public:
    QString shownPoster() const { return webAddress(poster); }
    QString summary() const;
    /// Tells it apart among the results.
    QString key() const { return id + '\n' + title; }
    /// What VideoDetailPage shows.
    QVariantMap record() const;

    QString id;
    QString title;
    QString subtitle;
    QString type;
    QString poster;
    /// Ends with a "#".
    QString playList;
    /// In labelled lines, which the page of the video reads.
    QString details;
};

using CmsSearchResults = std::vector<CmsSearchResult>;

/// Both fail when the reply is of another form, and then have added nothing.
/// `reply` is what a source itself answers,
void appendDirectResults(CmsSearchResults& results, const Json& reply);
/// and `data` what the service has found there.
void appendProxyResults(CmsSearchResults& results, const Json& data);

struct CmsResultFacts {
    QString title, subtitle, type, tag, actors, director, area, language, year, remarks, synopsis;
};
QString buildResultDetails(const CmsResultFacts& facts);
/// One line out of the details, for a card.
QString summarizeResultDetails(const QString& details);
