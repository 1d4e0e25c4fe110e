#pragma once

#include "app/admin/announcements/announcement_record.h"
#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"

/// All announcements of the service, to write, change and delete them. Owned by its view.
class AnnouncementsAdminPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* announcements READ announcements CONSTANT)

public:
    PagedListModel* announcements() { return &announcements_; }

    /// One without an id is new.
    Q_INVOKABLE void edit(const AnnouncementRecord& announcement) { openEditor(announcement); }
    Q_INVOKABLE void create() { openEditor({}); }
    Q_INVOKABLE void remove(const AnnouncementRecord& announcement) { deleteAnnouncement(announcement); }
    /// Tells everybody who sits in a room at this moment.
    Q_INVOKABLE void broadcast() { broadcastToRooms(); }

    Task<> openEditor(AnnouncementRecord announcement);
    Task<> deleteAnnouncement(AnnouncementRecord announcement);
    Task<> broadcastToRooms();

private:
    Task<PagedList<AnnouncementRecord>::Page> load();

    PagedList<AnnouncementRecord> announcements_{
        [this](int) { return load(); }, [](const AnnouncementRecord& record) { return record.id; }, this};
};
