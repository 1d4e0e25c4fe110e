#pragma once

#include "app/ui/lists/paged_list.h"
#include "platform/text/json.h"
#include "platform/text/url_text.h"

/// An episode in the editor.
class PlaylistEntry {
    Q_GADGET
    QML_ANONYMOUS
    /// Stays with it wherever it moves.
    Q_PROPERTY(int id MEMBER id CONSTANT)
    Q_PROPERTY(QString name READ name CONSTANT)
    Q_PROPERTY(QString url READ url CONSTANT)
    /// Without the password that it may bring along.
    Q_PROPERTY(QString shownUrl READ shownUrl CONSTANT)
    /// It is not in the room yet.
    Q_PROPERTY(bool isNew READ isNew CONSTANT)

public:
    QString name() const { return textAt(record, "name"); }
    QString url() const { return textAt(record, "url"); }
    QString shownUrl() const { return redactAddress(url()); }
    bool isNew() const { return savedIndex < 0; }

    int id = 0;
    Json record;
    /// Where the room has it.
    int savedIndex = -1;
};

/// A playlist while it is being put in order. Each entry keeps all that it came with, its source included. It
/// is a list model that changes by row.
class PlaylistDraft : public PagedList<PlaylistEntry> {
public:
    explicit PlaylistDraft(QObject* parent);

    void start(const Json& playlist);
    /// Goes on with a list that was changed before and could not be saved.
    void resume(const Json& edited);
    void append(const Json& entries);
    void move(int from, int to);
    void remove(const QList<int>& ids);
    void rename(int id, const QString& name);
    /// What somebody types is another film, wherever the old one came from.
    void replaceUrl(int id, const QString& url);
    /// The room has a fresh address for it: nothing that would have to be saved.
    void renew(int id, const Json& record);

    const std::vector<PlaylistEntry>& entries() const { return entries_; }
    const PlaylistEntry& entry(int id) const;
    /// Whether it differs from what the room has.
    bool isChanged() const { return isChanged_; }
    Json playlist() const;

private:
    void touched();

    std::vector<PlaylistEntry> entries_;
    int lastId_ = 0;
    bool isChanged_ = false;
};
