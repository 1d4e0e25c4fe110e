#pragma once

#include "service/people/social_graph.h"

/// What users write about films, with likes and comments.
class FilmReviews {
public:
    FilmReviews(HttpServer& server, Database& database, Sessions& sessions, SocialGraph& graph);

    /// Reviews of every kind, for everybody and for few.
    void addDemo();

private:
    /// Those that whoever asks may see.
    QJsonArray list(const Request& request, const QString& condition, const QVariantList& values) const;
    QJsonArray commentsWhere(const QString& condition, const QVariant& value) const;
    void refuseUnseen(const Request& request) const;
    /// Only the author may change a review.
    void refuseOthers(const Request& request) const;
    /// Title, content, visibility and film, as the tables have them.
    QVariantList textsOf(const Request& request) const;

    Reply feed(Request request);
    Reply ofUser(Request request);
    Reply write(Request request);
    Reply change(Request request);
    Reply remove(Request request);
    Reply like(Request request);
    Reply comments(Request request);
    Reply addComment(Request request);
    Reply removeComment(Request request);

    Database& database_;
    Sessions& sessions_;
    SocialGraph& graph_;
};
