#pragma once

#include "platform/async/latest_run.h"

#include <QAbstractListModel>
#include <QQmlEngine>
#include <QSet>

/// What a view sees of a PagedList: its rows under the role `item`, and how the loading goes.
///
/// It loads as long as the view asks for more. A page that failed is asked for again by retry(). Records
/// that are there already are left out, and so is what arrives after a refresh has begun.
class PagedListModel : public QAbstractListModel {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Given by a page")
    Q_PROPERTY(int count READ count NOTIFY stateChanged)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY stateChanged)
    Q_PROPERTY(bool isAtEnd READ isAtEnd NOTIFY stateChanged)
    /// Why the last page could not be loaded; empty when it could.
    Q_PROPERTY(QString errorText READ errorText NOTIFY stateChanged)

public:
    int count() const { return int(rows_.size()); }
    bool isLoading() const { return isLoading_; }
    bool isAtEnd() const { return isAtEnd_; }
    const QString& errorText() const { return errorText_; }

    /// Loads from the first page on. What is shown stays until the new rows are there; those that are the
    /// same keep their place on screen.
    Q_INVOKABLE void refresh();
    Q_INVOKABLE void retry();
    /// The next page, unless one is on its way or there is none. Views ask by themselves.
    Q_INVOKABLE void loadMore() { fetchMore(); }
    /// Forgets all rows and loads anew: another search, another account.
    Q_INVOKABLE void reset();

    bool canFetchMore(const QModelIndex& parent = {}) const override;
    void fetchMore(const QModelIndex& parent = {}) override;
    int rowCount(const QModelIndex& parent = {}) const override { return parent.isValid() ? 0 : count(); }
    QVariant data(const QModelIndex& index, int role) const override;
    /// `section` is the item's property of that name, for the view's section headers.
    QHash<int, QByteArray> roleNames() const override {
        return {{Qt::UserRole, "item"}, {SectionRole, "section"}};
    }

    /// How a view finds a row again when the order is another.
    Q_INVOKABLE QString keyAt(int row) const {
        return row >= 0 && row < count() ? rows_[row].key : QString();
    }
    Q_INVOKABLE int rowOf(const QString& key) const { return find(key); }
    void remove(const QString& key);

signals:
    void stateChanged();
    /// What is shown is old; PagedListView says so in a toast.
    void refreshFailed(const QString& errorText);
    /// Around a reset that only brings the rows into another order: PagedListView keeps its place.
    void aboutToReorder();
    void reordered();

protected:
    struct Row {
        QString key;
        QVariant item;
    };
    struct Rows {
        std::vector<Row> rows;
        bool isLast = false;
    };

    explicit PagedListModel(QObject* parent)
        : QAbstractListModel(parent) {}
    virtual Task<Rows> loadRows(int page) = 0;

    /// In the place of the row with that key, else as the first one.
    void put(Row row);
    /// Other rows, from the top.
    void showInstead(std::vector<Row> rows);
    const std::vector<Row>& rows() const { return rows_; }

private:
    enum { SectionRole = Qt::UserRole + 1 };

    Task<> load();
    void clear();
    /// How many of them were new.
    int append(std::vector<Row> rows);
    void replaceBy(std::vector<Row> rows);
    int movesInto(const std::vector<Row>& rows) const;
    void removeBetween(int first, int last);
    int find(const QString& key, int from = 0) const;

    std::vector<Row> rows_;
    QSet<QString> keys_;
    LatestRun latest_;
    int nextPage_ = 1;
    bool startsOver_ = true;
    int loads_ = 0;
    bool isLoading_ = false;
    bool isAtEnd_ = false;
    QString errorText_;
};
