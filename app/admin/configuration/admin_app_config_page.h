#pragma once

#include "app/admin/configuration/service_configuration.h"
#include "app/core/screen.h"

#include <set>

/// The configuration that all clients read, as it is being edited. It reaches them when it is saved; only the
/// points for a check-in do so at once.
///
/// QML reads a value with its path, and again when the revision changes:
///     checked: (page.revision, page.readPath("allow_registration", true))
class AdminAppConfigPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// While it loads or is being saved.
    Q_PROPERTY(bool isBusy READ isBusy NOTIFY stateChanged)
    Q_PROPERTY(bool isSaving READ isSaving NOTIFY stateChanged)
    /// Without a configuration that was loaded there is nothing to edit, or to replace the service's with.
    Q_PROPERTY(bool isLoaded READ isLoaded NOTIFY stateChanged)
    /// Something would be lost with the page.
    Q_PROPERTY(bool holdsEdits READ holdsEdits NOTIFY edited)
    /// What would be, for an UnsentText.
    Q_PROPERTY(QString unsaved READ unsaved WRITE setUnsaved NOTIFY edited)
    Q_PROPERTY(int revision READ revision NOTIFY edited)
    /// The switches of each feature: "label", "android", "ios", "byDefault".
    Q_PROPERTY(QVariantList features READ features CONSTANT)
    /// "hidden", "normal" or "highlight".
    Q_PROPERTY(QString promotion READ promotion NOTIFY edited)
    Q_PROPERTY(QVariantList starters READ starters NOTIFY edited)
    Q_PROPERTY(int points READ points WRITE setPoints NOTIFY edited)

public:
    bool isBusy() const { return isBusy_; }
    bool isSaving() const { return isSaving_; }
    bool isLoaded() const { return configuration_.has_value(); }
    bool holdsEdits() const { return !changes().empty(); }
    QString unsaved() const;
    void setUnsaved(const QString& unsaved);
    int revision() const { return revision_; }
    QVariantList features() const;
    QString promotion() const;
    QVariantList starters() const;
    int points() const { return isLoaded() ? configuration_->pointsPerCheckIn : 0; }
    /// Sends it at once. A number that was refused stays, and goes out again when it is entered once more or
    /// the configuration is saved.
    void setPoints(int points);

    /// The default also when something of another type stands there.
    Q_INVOKABLE QVariant readPath(const QString& path, const QVariant& byDefault) const;
    Q_INVOKABLE void writePath(const QString& path, const QVariant& value);
    /// Asks before it shuts everybody out.
    Q_INVOKABLE void switchMaintenance(bool isOn) { setMaintenance(isOn); }
    /// Without an index it adds one.
    Q_INVOKABLE void editStarter(int index = -1) { editStarterEntry(index); }
    Q_INVOKABLE void removeStarter(int index);
    Q_INVOKABLE void reload() { confirmReloading(); }
    Q_INVOKABLE void save() { saveConfig(); }
    Q_INVOKABLE void leave() { confirmLeaving(); }

    Task<> loadConfig();
    Task<> saveConfig();
    Task<> setMaintenance(bool isOn);
    Task<> editStarterEntry(int index);

signals:
    void stateChanged();
    void edited();
    void closeRequested();

protected:
    void opened() override { loadConfig(); }

private:
    void setBusy(bool isBusy, bool isSaving = false);
    Task<bool> mayDiscard();
    Task<> confirmReloading();
    Task<> confirmLeaving();
    void write(const QString& path, Json value);
    void take(Json main);
    /// What differs from the configuration that was loaded.
    std::map<QString, Json> changes() const;
    Task<> sendPoints();
    /// Those that are entries; anything else in the list is left out when it is written back.
    Json starterEntries() const;

    std::optional<ServiceConfiguration> configuration_;
    Json loaded_;
    std::set<QString> written_;
    std::optional<Task<bool>> latestPoints_;
    bool werePointsRefused_ = false;
    int revision_ = 0;
    bool isBusy_ = false;
    bool isSaving_ = false;
};
