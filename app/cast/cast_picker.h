#pragma once

#include "app/cast/dlna_cast_controller.h"
#include "app/cast/dlna_discovery_handle.h"
#include "app/core/notices.h"
#include "app/core/screen.h"

/// State and operations of a sheet that sends a video to a television. It holds the search of the network
/// while it is open. What is sent, the two kinds of it say.
class CastPicker : public Screen {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Use RoomCastDialog or CastDeviceDialog")
    Q_PROPERTY(Route* route MEMBER route_ REQUIRED)
    Q_PROPERTY(bool isScanning READ isScanning NOTIFY changed)
    /// The names of the televisions.
    Q_PROPERTY(QStringList deviceNames READ deviceNames NOTIFY changed)

public:
    ~CastPicker() override;

    bool isScanning() const { return scanTimer_ && scanTimer_->isActive(); }
    QStringList deviceNames() const;

    Q_INVOKABLE void scan() { scanDevices(); }
    Q_INVOKABLE void cast(int row);

signals:
    void changed();

protected:
    void opened() override;
    virtual QString castUrl() const = 0;
    virtual QString castTitle() const = 0;
    virtual bool needsRequestHeaders() const { return false; }
    virtual void tellScanFailure(const QString& text) = 0;

private:
    Task<> scanDevices();
    Task<> castToDevice(DlnaDevice device);
    void showDevices();
    QString resultText(const DlnaCastResult& result, const QString& deviceName, const QString& url) const;

    QPointer<Route> route_;
    QPointer<DlnaDiscoveryHandle> held_;
    DlnaDevices visible_;
    std::unique_ptr<Timer> scanTimer_;
};

/// Sends an address that its opener names.
class CastDeviceDialog : public CastPicker {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString url MEMBER url_ REQUIRED)
    Q_PROPERTY(QString title MEMBER title_ REQUIRED)

private:
    QString castUrl() const override { return url_; }
    QString castTitle() const override { return title_; }
    void tellScanFailure(const QString& text) override { app<Notices>().showSnackBar(text); }

    QString url_;
    QString title_;
};

/// Sends what a room watches.
class RoomCastDialog : public CastPicker {
    Q_OBJECT
    QML_ELEMENT
    /// The room's record.
    Q_PROPERTY(QVariant room READ room WRITE setRoom REQUIRED)
    /// What the player has open now: an entry's own address may be a key that only this client can open.
    Q_PROPERTY(QString playingUrl MEMBER playingUrl_ REQUIRED)

public:
    QVariant room() const { return jsonToVariant(room_); }
    void setRoom(const QVariant& room) { room_ = variantToJson(room); }

private:
    QString castUrl() const override;
    QString castTitle() const override;
    bool needsRequestHeaders() const override;
    void tellScanFailure(const QString& text) override { app<Notices>().showErrorToast(text); }

    Json room_;
    QString playingUrl_;
};

/// The address and the title of the room's current episode.
QString currentEpisodeUrl(const Json& room);
QString roomCastTitle(const Json& room);
/// Without those that only repeat another's picture.
DlnaDevices filterCastDevices(const DlnaDevices& devices);
