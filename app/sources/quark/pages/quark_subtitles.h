#pragma once

#include "app/core/app_context.h"
#include "app/sources/quark/drive_entries.h"
#include "platform/async/task.h"
#include "platform/text/json.h"

/// The sub-titles of a film on the drive: those that whoever opened the page has found, those that the person
/// picked, and the one that was picked the last time. Belongs to the video page.
class QuarkSubtitles : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of the video page")
    /// Each with "url", "name", "fid" and "type".
    Q_PROPERTY(QVariantList entries READ entries NOTIFY changed)
    /// The one that is shown without asking, the next time too.
    Q_PROPERTY(int current READ current NOTIFY changed)

public:
    QuarkSubtitles(AppContext& context, QObject* parent)
        : QObject(parent)
        , context_(context) {}

    void start(const QString& fileId, const QVariantList& found);
    /// Looks in the film's folder, for films that were opened from elsewhere. Gives up at `latest`, a time of
    /// Clock::elapsed, and never fails.
    Task<> findBeside(QString folderId, milliseconds latest);
    /// Puts the last choice first; one that is gone, or whose address comes too late, is passed over.
    Task<> restorePick(milliseconds latest);

    QVariantList entries() const { return jsonToVariant(entries_).toList(); }
    /// Null when there are none.
    Json forRooms() const { return entries_.empty() ? Json() : inPlayersOrder(); }
    QVariantList forPlayer() const;
    int current() const { return current_; }
    QString currentText(const char* key) const;

    Q_INVOKABLE void choose(int index);
    /// What the person picked on the drive: "url", "title", "fid".
    void add(const QVariantMap& picked);

signals:
    void changed();

private:
    Task<std::vector<QuarkEntry>> subtitlesIn(QString folderId);
    /// Null when its address cannot be had in time.
    Task<Json> entryFor(QuarkEntry subtitle, milliseconds latest);
    void putFirst(const Json& chosen);
    /// A player shows the last one that it loads.
    Json inPlayersOrder() const;
    void remember(const Json& entry);
    QVariantMap playerSubtitle(const Json& entry) const;

    AppContext& context_;
    QString fileId_;
    Json entries_ = Json::array();
    int current_ = 0;
};
