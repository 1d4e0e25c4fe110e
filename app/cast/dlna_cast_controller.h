#pragma once

#include "app/cast/dlna_device_description.h"
#include "app/core/locale_notifier.h"

enum class DlnaCastState { accepted, playing };

struct DlnaCastResult {
    DlnaCastState state = DlnaCastState::accepted;
    /// What the device said last: "TRANSITIONING", "STOPPED".
    std::optional<QString> lastTransportState;
};

/// The device answered a command with an error.
class DlnaCommandFailed : public Failure {
public:
    DlnaCommandFailed(const QString& action, long status, const QString& body, QString controlUrl)
        : Failure(QStringLiteral("DLNA %1 failed (%2): %3").arg(action).arg(status).arg(body))
        , controlUrl(std::move(controlUrl)) {}

    QString controlUrl;
};

/// Hands the address of a video to a television, which fetches and plays it by itself.
class DlnaCastController : public QObject {
    Q_OBJECT

public:
    DlnaCastController(HttpClient& http, Clock& clock)
        : http_(http)
        , clock_(clock) {}

    /// Tells how far the device got: it has the wait to begin playing, and plays once it has done so for as
    /// long as the proof takes. Fails when it does not take the video.
    Task<DlnaCastResult> castTo(DlnaDevice device, QString url, QString title = {}, milliseconds proof = 0s,
                                milliseconds wait = 8s);

private:
    /// Gives the reply's body.
    Task<QByteArray> invoke(DlnaDevice device, QString action, QString body);

    HttpClient& http_;
    Clock& clock_;
};

/// Where the device takes commands for playing. Throws a Failure when it names no such place.
QString resolveControlUrl(const DlnaDeviceDescription& device);
QString buildSetAvTransportUriBody(const QString& url, const QString& title);
QString didlProtocolInfoFor(const QString& url);
QString escapeXml(QString text);
/// None when the reply does not tell it.
std::optional<QString> parseTransportState(const QByteArray& reply);
/// Why a television may be unable to play the address; empty when nothing speaks against it.
TextPair castCompatibilityHint(const QString& url, bool hasRequestHeaders = false);
