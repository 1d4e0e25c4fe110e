#pragma once

#include "app/core/screen.h"
#include "app/room/lobby/room_card.h"
#include "platform/async/latest_run.h"

/// All rooms of one of the lobby's lists, to search in. One's own can be deleted or left several at a time.
/// Owned by its view.
class MyRoomsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isPublic MEMBER isPublic_)
    /// What is known of them already.
    Q_PROPERTY(QVariantList initialRooms MEMBER initialRooms_)
    Q_PROPERTY(QString query READ query WRITE setQuery NOTIFY changed)
    Q_PROPERTY(PagedListModel* rooms READ rooms CONSTANT)
    /// Of the rooms that are shown.
    Q_PROPERTY(QStringList codes READ codes NOTIFY changed)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    /// Why the last load failed; empty when it did not.
    Q_PROPERTY(QString errorText MEMBER errorText_ NOTIFY changed)

public:
    const QString& query() const { return query_; }
    void setQuery(const QString& query);
    PagedListModel* rooms() { return &rooms_; }
    QStringList codes() const;
    bool isLoading() const { return isLoading_; }

    /// A load that fails changes nothing; it can be asked for again.
    Task<> load();
    Q_INVOKABLE void refresh() { load(); }
    Q_INVOKABLE void deleteSelected(const QStringList& codes) { askToDelete(codes); }
    Task<> askToDelete(QStringList codes);

signals:
    void changed();
    /// The rooms that were chosen are dealt with.
    void selectionDone();

private:
    void opened() override;
    void show();

    bool isPublic_ = false;
    QVariantList initialRooms_;
    QString query_;
    Json all_ = Json::array();
    RoomCards rooms_{this};
    LatestRun latest_;
    bool isLoading_ = false;
    QString errorText_;
};
