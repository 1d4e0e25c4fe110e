#pragma once

#include "platform/text/json.h"

#include <QDateTime>

#include <memory>

/// One favourite or one entry of the history: the record that a source of videos wrote, with the keys that
/// identify it. Keys that the library does not know stay as they are.
///
/// The content key says which content it is, whatever address played it. The group key says which card of
/// the history it joins, the progress key under which its position is stored.
class LibraryItem {
public:
    LibraryItem()
        : LibraryItem(Json::object()) {}
    /// Adds the derived keys. `now` stands in for a time that is missing or unreadable.
    static LibraryItem fromJson(Json record, const QDateTime& now);

    static QString detectSourceType(const Json& record, const QString& address);
    static QString buildContentKey(const Json& record, const QString& sourceType, const QString& address,
                                   const QString& title);
    static QString buildGroupKey(const Json& record, const QString& sourceType, const QString& title,
                                 const QString& contentKey);

    const Json& record() const { return *record_; }
    /// The text under that key as it stands; empty when it is missing.
    QString text(const char* key) const;

    QString contentKey() const { return text("contentKey"); }
    QString groupKey() const { return text("groupKey"); }
    QString progressKey() const { return text("progressKey"); }
    QString videoUrl() const { return text("videoUrl"); }
    QString sourceType() const { return text("sourceType"); }
    QString title() const { return text("title"); }
    QString subtitle() const { return text("subtitle"); }
    QString description() const { return text("description"); }
    QString imageUrl() const { return text("imageUrl"); }
    /// When it was watched last, as text that sorts by time.
    QString updatedAt() const;
    /// Whole seconds, for rooms.
    qint64 position() const { return intAt(*record_, "position"); }
    /// The address was signed for a limited time and may no longer play.
    bool hasExpiringLink() const;

    /// The same content. An address of a media server names an item of one server only, so two of them
    /// agree when their servers do or one of them does not say which it is.
    bool isSameAs(const LibraryItem& other) const;

private:
    explicit LibraryItem(Json record)
        : record_(std::make_shared<const Json>(std::move(record))) {}

    /// Shared by copies, which lists and their rows make many of.
    std::shared_ptr<const Json> record_;
};

/// The text form of any value, trimmed; none when nothing is left.
std::optional<QString> trimmedTextOrNull(const Json& value);
