#pragma once

#include "app/sources/cms/search_source.h"
#include "platform/preferences/preferences.h"

/// The sources that the person has added, in their order. The one owner of the list: pages read it here,
/// change it record by record and hear of each change. App-wide.
class SearchSourceStore : public QObject {
    Q_OBJECT

public:
    explicit SearchSourceStore(Preferences& preferences);

    const std::vector<SearchSource>& sources() const { return sources_; }
    /// Null when it is gone.
    const SearchSource* find(int id) const;
    bool hasName(const QString& name) const;
    /// Why the stored list could not be read; empty when it could.
    const QString& problem() const { return problem_; }

    void add(const Json& record);
    /// Nothing happens when the source is gone.
    void replace(int id, const Json& record);
    void remove(const QList<int>& ids);
    void move(int from, int to);
    /// Adds those whose names are new, and tells how many.
    int merge(const std::vector<Json>& records);
    /// Done when every change is on disk; fails when it cannot be written.
    Task<> saved() { return preferences_.saved(); }

signals:
    void changed();

private:
    void write();

    Preferences& preferences_;
    std::vector<SearchSource> sources_;
    QString problem_;
    int lastId_ = 0;
};
