#pragma once

#include "app/core/screen.h"
#include "app/sources/netdisk/parse_history.h"

/// Takes a pasted link to a share, or the whole message around it, and opens that share. Owned by its view.
class NetdiskParsePage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString linkText READ linkText WRITE setLinkText NOTIFY changed)
    Q_PROPERTY(QString passcode READ passcode WRITE setPasscode NOTIFY changed)
    /// Each a KnownDrive.
    Q_PROPERTY(QVariantList drives READ drives NOTIFY drivesChanged)
    /// What was opened before: "name", "badge", "link", "passcode" and "time" of each.
    Q_PROPERTY(QVariantList history READ history NOTIFY historyChanged)

public:
    const QString& linkText() const { return linkText_; }
    void setLinkText(const QString& text);
    const QString& passcode() const { return passcode_; }
    void setPasscode(const QString& passcode);
    const QVariantList& drives() const { return drives_; }
    QVariantList history() const;

    Q_INVOKABLE void parse() { openShare(); }
    Q_INVOKABLE void pasteFromClipboard();
    Q_INVOKABLE void openRecord(int row);
    Q_INVOKABLE void removeRecord(int row);
    Q_INVOKABLE void clearHistory() { confirmClearHistory(); }
    Q_INVOKABLE void openAccounts() { configureAccounts(); }
    Task<> openShare();
    Task<> confirmClearHistory();
    Task<> configureAccounts();

signals:
    void changed();
    void drivesChanged();
    void historyChanged();

private:
    void opened() override;
    Task<> loadDrives();
    NetdiskParseHistoryStore store() const { return NetdiskParseHistoryStore(app<Preferences>()); }
    void show(NetdiskParseHistoryStore::Records records);

    QString linkText_;
    QString passcode_;
    QVariantList drives_;
    NetdiskParseHistoryStore::Records records_;
};
