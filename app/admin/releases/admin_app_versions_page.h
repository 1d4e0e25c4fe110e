#pragma once

#include "app/admin/releases/app_version.h"
#include "app/core/screen.h"
#include "app/ui/lists/filtered_list.h"

/// The versions of the client that the service has published, for administrators. Owned by its view.
class AdminAppVersionsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Those of the chosen system.
    Q_PROPERTY(PagedListModel* versions READ versions CONSTANT)
    /// What can be chosen, as appSystem: "all", then each system.
    Q_PROPERTY(QVariantList platforms READ platforms CONSTANT)
    /// How many versions each of them has.
    Q_PROPERTY(QVariantMap counts READ counts NOTIFY changed)
    Q_PROPERTY(QString platformFilter READ platformFilter WRITE setPlatformFilter NOTIFY changed)
    Q_PROPERTY(bool hasVersions READ hasVersions NOTIFY changed)

public:
    AdminAppVersionsPage();

    PagedListModel* versions() { return &versions_; }
    static QVariantList platforms();
    QVariantMap counts() const;
    const QString& platformFilter() const { return platformFilter_; }
    void setPlatformFilter(const QString& system);
    bool hasVersions() const { return !versions_.all().empty(); }

    Q_INVOKABLE void publish() { openPublishDialog(); }
    Q_INVOKABLE void edit(const AppVersion& version) { openVersionEditor(version); }
    Q_INVOKABLE void remove(const QString& id) { deleteVersion(id); }

    Task<> openPublishDialog();
    Task<> openVersionEditor(AppVersion version);
    /// True when it is gone.
    Task<bool> deleteVersion(QString id);

signals:
    void changed();

private:
    Task<std::vector<AppVersion>> loadVersions();
    /// Loads the list anew when the editor has written something.
    Task<> openEditor(QString name, QVariantMap arguments);

    FilteredList<AppVersion> versions_{[this] { return loadVersions(); }, &AppVersion::id};
    QString platformFilter_ = QStringLiteral("all");
};
