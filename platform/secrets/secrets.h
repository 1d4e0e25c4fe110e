#pragma once

#include "platform/async/task.h"

#include <QHash>

class Preferences;

/// Tokens, cookies and passwords, encrypted under their keys in the preferences. The key that encrypts
/// them lies in the system's secret store.
///
/// Where a machine has no secret store, they last for this run and never reach the disk. A plain text
/// that an older version left under a key is taken over at its first reading.
class Secrets : public QObject {
    Q_OBJECT

public:
    using EncryptionKey = QByteArray;
    using KeySource = std::function<std::optional<EncryptionKey>()>;

    /// The source may take its time: it runs on a worker. It gives 32 bytes, or none.
    Secrets(Preferences& preferences, KeySource keySource);

    /// Done once the key is there or known to be missing. The first reading awaits it; it never fails.
    Task<> ready() const { return ready_; }

    /// None when there is nothing under that key, or nothing that this key opens.
    std::optional<QString> text(const QString& key);
    void set(const QString& key, const QString& text);
    void remove(const QString& key);

private:
    Task<> loadKey(KeySource source);

    Preferences& preferences_;
    EncryptionKey encryptionKey_;
    QHash<QString, QString> unsaved_;
    Task<> ready_;
};
