#pragma once

#include "app/core/screen.h"
#include "app/library/pages/watch_history_group.h"
#include "app/ui/lists/paged_list.h"

/// What one has watched, one card for each show or film, and the way back into it.
class WatchHistoryPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* groups READ groups CONSTANT)
    Q_PROPERTY(bool isSelecting READ isSelecting NOTIFY selectionChanged)
    Q_PROPERTY(QStringList selected READ selected NOTIFY selectionChanged)
    Q_PROPERTY(bool isAllSelected READ isAllSelected NOTIFY selectionChanged)

public:
    WatchHistoryPage();

    PagedListModel* groups() { return &groups_; }
    bool isSelecting() const { return isSelecting_; }
    const QStringList& selected() const { return selected_; }
    bool isAllSelected() const { return selected_.size() == groups_.count(); }

    Q_INVOKABLE void startSelection();
    Q_INVOKABLE void exitSelection();
    Q_INVOKABLE void toggleSelection(const QString& key);
    /// All groups, or none when all are selected.
    Q_INVOKABLE void toggleAll();

    Q_INVOKABLE void open(const QString& key) { openEntry(key); }
    Q_INVOKABLE void favor(const QString& key) { toggleFavorite(key); }
    Q_INVOKABLE void deleteGroup(const QString& key) { deleteGroups({key}); }
    Q_INVOKABLE void deleteSelected() { confirmDeleteSelected(); }
    Q_INVOKABLE void clear() { confirmClear(); }

    Task<> openEntry(QString key);
    Task<> toggleFavorite(QString key);
    /// By value: what is selected changes while groups go.
    void deleteGroups(QStringList keys);
    Task<> confirmDeleteSelected();
    Task<> confirmClear();

signals:
    void selectionChanged();

private:
    void opened() override;
    Task<PagedList<WatchHistoryGroup>::Page> load();
    void dropVanishedSelection(const std::vector<WatchHistoryGroup>& groups);
    std::optional<WatchHistoryGroup> find(const QString& key) const;

    PagedList<WatchHistoryGroup> groups_;
    QStringList selected_;
    bool isSelecting_ = false;
};
