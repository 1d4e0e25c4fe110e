#pragma once

#include <QAbstractListModel>
#include <QFont>
#include <QQmlEngine>

#include <vector>

/// A long text cut into rows that fit a width, all equally high, so that a list shows any part of it at
/// once. A row may end between any two characters, as in a terminal.
///
/// What is selected is kept by its place in the text: it survives scrolling and another width.
class LogRows : public QAbstractListModel {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Owned by the page of the log")
    Q_PROPERTY(QFont font READ font CONSTANT)
    Q_PROPERTY(int rowHeight READ rowHeight CONSTANT)
    Q_PROPERTY(double width READ width WRITE setWidth NOTIFY widthChanged)
    Q_PROPERTY(bool hasSelection READ hasSelection NOTIFY selectionChanged)

public:
    enum Role { TextRole = Qt::UserRole, SelectionXRole, SelectionWidthRole };

    LogRows();

    void setText(QString text);

    const QFont& font() const { return font_; }
    int rowHeight() const { return rowHeight_; }
    double width() const { return width_; }
    void setWidth(double width);

    /// The place in the text under a point of a row, and the row of a place.
    Q_INVOKABLE int placeAt(int row, double x) const;
    Q_INVOKABLE int rowOf(int place) const;

    bool hasSelection() const { return from_ != to_; }
    QString selectedText() const { return text_.mid(std::min(from_, to_), std::abs(to_ - from_)); }
    Q_INVOKABLE void select(int from, int to);
    Q_INVOKABLE void selectLineAt(int place);
    Q_INVOKABLE void selectAll() { select(0, int(text_.size())); }
    Q_INVOKABLE void copySelection() const;

    int rowCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

signals:
    void widthChanged();
    void selectionChanged();

private:
    void wrap();
    /// Where the next character starts, and how wide this one is.
    int next(int place) const;
    double advance(int place) const;
    double xOf(int row, int place) const;
    int endOf(int row) const;

    QFont font_;
    int rowHeight_;
    double width_ = 0;
    QString text_;
    /// Where each row starts.
    std::vector<int> starts_;
    int from_ = 0;
    int to_ = 0;
    /// Measured when first met; negative until then.
    mutable std::vector<float> advances_ = std::vector<float>(0x10000, -1);
};
