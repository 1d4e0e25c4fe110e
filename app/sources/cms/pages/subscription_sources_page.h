#pragma once

#include "app/core/screen.h"
#include "app/sources/cms/search_source_store.h"
#include "app/sources/cms/source_request.h"
#include "app/ui/lists/paged_list.h"

/// A source in the list of the page, with what its last test said.
class SubscriptionRow {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(SearchSource source MEMBER source CONSTANT)
    Q_PROPERTY(bool isTesting MEMBER isTesting CONSTANT)
    Q_PROPERTY(bool isReachable READ isReachable CONSTANT)
    /// Empty before the first test.
    Q_PROPERTY(QString testMessage READ testMessage CONSTANT)

public:
    bool isReachable() const { return result && result->isOk; }
    QString testMessage() const { return result ? result->message : QString(); }

    SearchSource source;
    bool isTesting = false;
    std::optional<SourceTestResult> result;
};

/// The person's own sources: add, put in order, test, send to friends. Owned by its view.
class SubscriptionSourcesPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* rows READ rows CONSTANT)
    Q_PROPERTY(QVariantList ids READ ids NOTIFY changed)
    /// "可用 3/5"; empty before the first test.
    Q_PROPERTY(QString testSummary READ testSummary NOTIFY changed)
    Q_PROPERTY(bool isImporting READ isImporting NOTIFY changed)

public:
    PagedListModel* rows() { return &rows_; }
    QVariantList ids() const;
    QString testSummary() const;
    bool isImporting() const { return isImporting_; }

    Q_INVOKABLE void move(int from, int to);
    /// A new one with the id 0.
    Q_INVOKABLE void edit(int id) { editSource(id); }
    Q_INVOKABLE void remove(int id);
    Q_INVOKABLE void removeAll(const QVariantList& ids) { deleteSelected(ids); }
    Q_INVOKABLE void copyAddress(int id);
    Q_INVOKABLE void test(int id) { testSource(id, true); }
    Q_INVOKABLE void testAll() { testAllSources(); }
    Q_INVOKABLE void pasteImport() { askForImport(); }
    Q_INVOKABLE void openExportSheet() { exportSources(); }
    Q_INVOKABLE void openGuide();

    Task<> importText(QString text);
    Task<> testAllSources();

signals:
    void changed();
    /// What was chosen is gone.
    void selectionDone();

private:
    using Rows = PagedList<SubscriptionRow>;

    void opened() override;
    std::vector<SubscriptionRow> currentRows() const;
    SubscriptionRow rowOf(const SearchSource& source) const;
    void showTestOf(int id);
    Task<> editSource(int id);
    Task<> deleteSelected(QVariantList ids);
    Task<> askForImport();
    Task<> exportSources();
    Task<> testSource(int id, bool showToast);

    /// What an address answered; another address has to be tested anew.
    struct Test {
        QString url;
        SourceTestResult result;
    };

    Rows rows_{[this](int) {
                   return readyTask(Rows::Page{currentRows(), true});
               },
               [](const SubscriptionRow& row) { return QString::number(row.source.id); }, this};
    QHash<int, Test> tests_;
    QSet<int> testing_;
    bool isImporting_ = false;
};
