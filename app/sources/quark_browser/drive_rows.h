#pragma once

#include "app/sources/quark/drive_entries.h"

#include <QAbstractListModel>

#include <span>

/// Entries of the drive in sections, each drawn in its own way, for one long list. Walls of tiles are rows of
/// several entries here, so that the list makes only what is in sight, however many there are.
class DriveRows : public QAbstractListModel {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Given by a page")

public:
    enum Look { Row, Poster, VideoPoster, FolderCard, Version, EpisodeChip };
    Q_ENUM(Look)

    struct Section {
        /// None when empty. It tells the sections apart.
        QString title;
        std::vector<QuarkEntry> entries;
        Look look = Row;
        /// The title is followed by the number of entries.
        bool hasCount = true;
    };

    explicit DriveRows(QObject* parent = nullptr)
        : QAbstractListModel(parent) {}

    /// The rows at the beginning that show the same files as before stay where they are on screen.
    void show(std::vector<Section> sections);
    /// What stands over a section: "文件夹 · 12".
    Q_INVOKABLE QString headerOf(const QString& title) const;
    /// The row that shows this file or folder, and which of its tiles does; -1 when none does.
    Q_INVOKABLE int rowOf(const QString& fileId) const;
    Q_INVOKABLE int columnOf(const QString& fileId) const;
    /// The id of what stands there, or of the last one in a shorter row; empty without such a row.
    Q_INVOKABLE QString fileAt(int row, int column) const;
    /// Whether something in the row can be chosen for a room.
    Q_INVOKABLE bool hasVideo(int row) const;
    /// How many tiles of each look stand beside each other.
    Q_INVOKABLE void setColumns(DriveRows::Look look, int columns);

    int rowCount(const QModelIndex& parent = {}) const override {
        return parent.isValid() ? 0 : int(rows_.size());
    }
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

private:
    enum Role { LookRole = Qt::UserRole, SectionRole, EntriesRole, PlaceRole, IsFirstRole, IsLastRole };

    struct Position {
        size_t section = 0;
        /// Of the row's first entry in its section.
        size_t place = 0;
    };

    int columnsOf(Look look) const { return std::max(1, columns_.value(look, 1)); }
    std::span<const QuarkEntry> entriesOf(const Section& section, size_t place) const;
    std::span<const QuarkEntry> entriesOf(const Position& row) const {
        return entriesOf(sections_[row.section], row.place);
    }
    std::vector<Position> rowsOf(const std::vector<Section>& sections) const;

    std::vector<Section> sections_;
    std::vector<Position> rows_;
    QHash<int, int> columns_;
};
