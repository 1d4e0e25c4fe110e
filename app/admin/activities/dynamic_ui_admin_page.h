#pragma once

#include "app/admin/console/admin_request.h"
#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"
#include "platform/async/latest_run.h"

/// One configuration in the list, without its document.
class ListedDynamicUi {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString key MEMBER key CONSTANT)
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(QString description MEMBER description CONSTANT)
    Q_PROPERTY(bool isOnline MEMBER isOnline CONSTANT)
    Q_PROPERTY(QString createdAt MEMBER createdAt CONSTANT)
    Q_PROPERTY(QString updatedAt MEMBER updatedAt CONSTANT)

public:
    QString key, name, description;
    bool isOnline = true;
    QString createdAt, updatedAt;
};

ListedDynamicUi readListedDynamicUi(const Json& record);

/// The minute as it was written; says so when there is none or it cannot be read.
QString formatTimestamp(const Json& time);

/// The screens that the service describes, for those who write them. Owned by its view.
class DynamicUiAdminPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* configs READ configs CONSTANT)
    /// Keys of which a document is on its way, or a change that the service has yet to accept.
    Q_PROPERTY(QStringList busyKeys MEMBER busyKeys_ NOTIFY busyKeysChanged)

public:
    PagedListModel* configs() { return &configs_; }

    Q_INVOKABLE void add() { openEditor({}); }
    Q_INVOKABLE void edit(const ListedDynamicUi& config) { editConfig(config); }
    Q_INVOKABLE void viewJson(const ListedDynamicUi& config) { showDocument(config); }
    Q_INVOKABLE void preview(const ListedDynamicUi& config);
    Q_INVOKABLE void setEnabled(const QString& key, bool enabled);
    Q_INVOKABLE void remove(const QString& key) { deleteConfig(key); }

    Task<> openEditor(QVariantMap config);
    Task<> editConfig(ListedDynamicUi config);
    Task<> showDocument(ListedDynamicUi config);
    Task<> deleteConfig(QString key);

signals:
    void busyKeysChanged();

private:
    Task<PagedList<ListedDynamicUi>::Page> load();
    /// A request about one configuration; its path is what follows the key.
    Task<Json> ask(QString key, AdminRequest request);
    /// The stored document as text. The newest wish wins, unless the person has gone on to something else.
    Task<QString> fetchDocument(QString key);
    Task<> change(QString key, AdminRequest request, QString done, QString failed);

    PagedList<ListedDynamicUi> configs_{[this](int) { return load(); }, &ListedDynamicUi::key, this};
    LatestRun latestDocument_;
    QStringList busyKeys_;
};
