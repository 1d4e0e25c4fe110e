#pragma once

#include "app/core/screen.h"
#include "app/sources/bilibili/bilibili_account_store.h"

/// Signs in to bilibili with a code that its app scans. Its view closes with true once that is done.
class BilibiliTvLoginDialog : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(bool isFailed READ isFailed NOTIFY changed)
    Q_PROPERTY(bool isDone READ isDone NOTIFY changed)
    Q_PROPERTY(QString qrContent READ qrContent NOTIFY changed)
    Q_PROPERTY(QString message READ message NOTIFY changed)
    /// "02:59"; empty when no code waits to be scanned.
    Q_PROPERTY(QString timeLeft READ timeLeft NOTIFY changed)
    Q_PROPERTY(bool canRefresh READ canRefresh NOTIFY changed)

public:
    enum class TvLoginState { loading, pending, scanned, confirmed, error };

    bool isLoading() const { return state_ == TvLoginState::loading; }
    bool isFailed() const { return state_ == TvLoginState::error; }
    bool isDone() const { return state_ == TvLoginState::confirmed; }
    const QString& qrContent() const { return code_.url; }
    QString message() const;
    QString timeLeft() const;
    bool canRefresh() const { return isFailed() && app<BilibiliAccountStore>().canSignInByCode(); }

    Q_INVOKABLE void refreshQrCode() { loadQrCode(); }

signals:
    void changed();
    void signedIn();

private:
    void opened() override;
    Task<> loadQrCode();
    void tick();
    Task<> poll();
    Task<> finishLogin(Json answer);
    void setState(TvLoginState state, const QString& problem = {});

    TvLoginState state_ = TvLoginState::loading;
    QString problem_;
    BilibiliAccountStore::TvLoginQrCode code_;
    int secondsLeft_ = 0;
    bool isPolling_ = false;
    std::unique_ptr<Timer> timer_;
};
