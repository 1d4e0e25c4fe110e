#pragma once

#include "app/core/screen.h"
#include "app/room/making/playlist_draft.h"

/// Puts the episodes of a room in order. Owned by its view, which closes with `result`.
class RoomPlaylistEditor : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Objects with "name", "url" and, where they come from elsewhere, "base_url".
    Q_PROPERTY(QVariantList playlist MEMBER playlist_)
    /// What the person had made of it when it could not be saved; empty at first.
    Q_PROPERTY(QVariantList unsaved MEMBER unsaved_)
    /// Further ones that can be added.
    Q_PROPERTY(QVariantList candidates MEMBER candidates_ NOTIFY changed)
    /// Empty for a list that belongs to no room yet.
    Q_PROPERTY(QString roomCode MEMBER roomCode_)
    Q_PROPERTY(PagedListModel* entries READ entries CONSTANT)
    Q_PROPERTY(QVariantList ids READ ids NOTIFY changed)
    Q_PROPERTY(bool isChanged READ isChanged NOTIFY changed)

public:
    PagedListModel* entries() { return &draft_; }
    QVariantList ids() const;
    bool isChanged() const { return draft_.isChanged(); }

    Q_INVOKABLE void addCandidates();
    Q_INVOKABLE void move(int from, int to);
    Q_INVOKABLE void rename(int id) { askForName(id); }
    /// Fetches a fresh address where the entry's source has one, else asks for it.
    Q_INVOKABLE void updateUrl(int id) { replaceUrl(id); }
    Q_INVOKABLE void copyUrl(int id);
    Q_INVOKABLE void remove(int id) { confirmRemoveItem(id); }
    Q_INVOKABLE void removeAll(const QVariantList& ids);
    Q_INVOKABLE void openAddLinkSheet() { addLink(); }
    Q_INVOKABLE void autoRename() { renameAll(); }

    /// {"playlist", "baseUrls"}, and after a renewal "refreshedIndex". With "room" the service has it all
    /// already.
    QVariantMap result() const;
    Q_INVOKABLE void save() { emit closeRequested(result()); }
    /// Asks when something would be lost.
    Q_INVOKABLE void leave() { confirmLeaving(); }

signals:
    void changed();
    void closeRequested(const QVariant& answer);

private:
    void opened() override;
    Task<> askForName(int id);
    Task<> replaceUrl(int id);
    Task<> renewUrl(int id, QString kind);
    Task<> confirmRemoveItem(int id);
    Task<> addLink();
    Task<> renameAll();
    Task<> confirmLeaving();

    QVariantList playlist_;
    QVariantList unsaved_;
    QVariantList candidates_;
    QString roomCode_;
    PlaylistDraft draft_{this};
    /// What the service answered to a renewal, and which episode it was for.
    Json renewedRoom_;
    int renewedId_ = 0;
};
