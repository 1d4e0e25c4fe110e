#pragma once

#include "platform/async/task.h"
#include "platform/text/json.h"

#include <QMap>
#include <QTimer>

/// The client's settings and small records: one file of typed values under their keys.
///
/// A change is there at once for every reader and on disk a moment later, written by a worker as a whole
/// new file, so a crash leaves the old or the new one. What the disk does not take is tried again, and what
/// is pending when the program ends is written then. If the file is ever damaged, it is set aside without
/// its secrets, and every value that can still be read is kept. One that cannot be read at all is set aside
/// as it is before anything is written.
/// Lives on the UI thread, before everything that stores.
class Preferences : public QObject {
    Q_OBJECT

public:
    explicit Preferences(QString file);
    ~Preferences() override;

    bool contains(const QString& key) const { return values_.contains(key); }
    /// None when the key is missing or holds another type.
    std::optional<bool> boolean(const QString& key) const;
    std::optional<qint64> integer(const QString& key) const;
    std::optional<double> number(const QString& key) const;
    std::optional<QString> text(const QString& key) const;
    std::optional<QStringList> texts(const QString& key) const;
    /// A record kept as JSON text. A text that is no JSON is set aside under "damaged:" and its key, so
    /// that writing the record anew destroys nothing, and none is given.
    std::optional<Json> record(const QString& key);
    /// The same for a record that has to be an object or a list, like `empty`, which stands in for one that
    /// is missing. One of another kind is set aside too.
    Json record(const QString& key, const Json& empty);
    /// Keeps a copy of a value that its owner cannot read.
    void setAside(const QString& key);
    /// Any value as it is stored; null when missing.
    Json value(const QString& key) const;

    QStringList keys(const QString& prefix = {}) const;

    /// Texts, truth values, numbers and lists. A record is written with setRecord.
    void set(const QString& key, const Json& value);
    void setRecord(const QString& key, const Json& record) { set(key, jsonText(record)); }
    void remove(const QString& key);

    /// Done when all that was changed so far is on disk; fails when it cannot be written.
    Task<> saved();

private:
    struct Writer;

    void load(const QString& file);
    void changed();
    void write();
    Task<> writeSoon();

    /// Each value in its JSON form, so that handing all of them to the worker copies nothing.
    QMap<QString, QByteArray> values_;
    std::shared_ptr<Writer> writer_;
    std::optional<Task<>> writing_;
    /// Why the last writing failed; empty when it did not.
    QString failure_;
    QTimer retry_;
    int revision_ = 0;
};
