#pragma once

#include "app/room/lobby/screenings_page.h"

/// A screening as those who plan it see it.
class PlannedScreening : public Screening {
    Q_GADGET
    QML_ANONYMOUS
    /// The room or the address that the film comes from.
    Q_PROPERTY(QString source MEMBER source CONSTANT)
    Q_PROPERTY(bool isDaily MEMBER isDaily CONSTANT)
    /// As the service keeps it.
    Q_PROPERTY(QVariant record MEMBER record CONSTANT)

public:
    QString source;
    bool isDaily = false;
    QVariant record;
};

/// All screenings, to plan new ones and to change them. Owned by its view.
class AdminScreeningsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* screenings READ screenings CONSTANT)

public:
    PagedListModel* screenings() { return &screenings_; }

    /// With the record of one; a new one has none.
    Q_INVOKABLE void edit(const QVariant& record = {}) { openEditor(record); }
    Task<> openEditor(QVariant record);

private:
    Task<PagedList<PlannedScreening>::Page> load();

    PagedList<PlannedScreening> screenings_{[this](int) { return load(); }, &PlannedScreening::id, this};
};
