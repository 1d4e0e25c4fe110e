#pragma once

#include "app/core/screen.h"
#include "app/sources/netdisk/pages/known_drives.h"
#include "app/sources/netdisk/parse_history.h"
#include "app/ui/lists/steady_rows.h"

/// A share that was opened before, as it is listed.
class ParsedShare {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(QString badge MEMBER badge CONSTANT)
    Q_PROPERTY(QString link MEMBER link CONSTANT)
    Q_PROPERTY(QString passcode MEMBER passcode CONSTANT)
    Q_PROPERTY(QString time MEMBER time CONSTANT)

public:
    /// Of its drive.
    QString name;
    QString badge;
    QString link;
    QString passcode;
    QString time;

    bool operator==(const ParsedShare&) const = default;
};

/// Takes a pasted link to a share, or the whole message around it, and opens that share. Owned by its view.
class NetdiskParsePage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString linkText READ linkText WRITE setLinkText NOTIFY changed)
    Q_PROPERTY(QString passcode READ passcode WRITE setPasscode NOTIFY changed)
    /// Each a KnownDrive.
    Q_PROPERTY(QAbstractListModel* drives READ drives CONSTANT)
    /// Each a ParsedShare.
    Q_PROPERTY(QAbstractListModel* history READ history CONSTANT)
    Q_PROPERTY(int historyCount READ historyCount NOTIFY historyChanged)

public:
    const QString& linkText() const { return linkText_; }
    void setLinkText(const QString& text);
    const QString& passcode() const { return passcode_; }
    void setPasscode(const QString& passcode);
    QAbstractListModel* drives() { return &drives_; }
    QAbstractListModel* history() { return &history_; }
    int historyCount() const { return history_.rowCount(); }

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
    void historyChanged();

private:
    void opened() override;
    Task<> loadDrives();
    NetdiskParseHistoryStore store() const { return {app<Preferences>(), app<AuthSession>()}; }
    void show(NetdiskParseHistoryStore::Records records);

    QString linkText_;
    QString passcode_;
    /// The link that was opened with this pass code; empty once there is another code.
    QString openedLink_;
    SteadyRows<KnownDrive> drives_;
    NetdiskParseHistoryStore::Records records_;
    SteadyRows<ParsedShare> history_;
};
