#pragma once

#include "app/social/couple/couple_screen.h"
#include "app/social/couple/couple_state.h"
#include "platform/async/latest_run.h"

/// Where two people who belong together have all that is theirs, where one asks for it, and what is left when
/// they have broken up. Owned by its view.
class CoupleSpacePage : public CoupleScreen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(Stage stage READ stage NOTIFY changed)
    Q_PROPERTY(QString errorText READ errorText NOTIFY changed)
    Q_PROPERTY(BoundCouple couple READ couple NOTIFY changed)
    Q_PROPERTY(Separation separation READ separation NOTIFY changed)

public:
    enum Stage { Loading, Failed, Single, Bound, Separated };
    Q_ENUM(Stage)

    Stage stage() const { return stage_; }
    const QString& errorText() const { return errorText_; }
    const BoundCouple& couple() const { return couple_; }
    const Separation& separation() const { return separation_; }

    Q_INVOKABLE void load() { loadCoupleInfo(); }
    /// Everything that the page shows, as it is now. After each change, also one that was refused: things may no
    /// longer be as the page shows them.
    Q_INVOKABLE void reload();
    Q_INVOKABLE void openRequestDialog(bool isRestoring) { askPartner(isRestoring); }
    Q_INVOKABLE void openSettings() { chooseSetting(); }
    Q_INVOKABLE void openRanking() { showRanking(); }

    Task<> loadCoupleInfo();
    /// Asks the service to forget couples of deleted accounts: once for each visit, however many ask for it.
    Task<> cleanUpDeletedAccounts();
    Task<> breakUp();
    Task<> showRanking();
    Task<> setShowInRanking(bool isShown);

signals:
    void changed();
    /// The lists beside the couple are to be read anew, too.
    void reloaded();

private:
    void opened() override { load(); }
    void take(const Json& info);
    Task<> askPartner(bool isRestoring);
    Task<> chooseSetting();
    Task<> editNickname();
    Task<> pickAnniversary();
    Task<> requestCleanUp();

    Stage stage_ = Loading;
    QString errorText_;
    BoundCouple couple_;
    Separation separation_;
    LatestRun latest_;
    std::optional<Task<>> cleanUp_;
};
