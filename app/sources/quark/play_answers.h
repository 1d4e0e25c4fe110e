#pragma once

#include "platform/text/json.h"

#include <QDateTime>

#include <vector>

/// The drive offers a film in several qualities: "4k", "2k", "super", "high", "normal" and "low", each an
/// object of the play answer's "video_list", a variant. "original" is the file itself, as it is downloaded;
/// "auto" stands for the best there is.

/// The place on the ladder from "low", 0, to "4k", 5; −1 for any other.
int quarkQualityRank(const QString& quality);
/// "超清". Any other text stays as it is.
QString quarkQualityLabel(const QString& quality);
/// The quality behind a label or another of its names: "超清" is "super".
QString quarkQualityCode(const QString& label);
/// Best first.
const QStringList& quarkQualityLadder();

QString qualityOf(const Json& variant);
bool isOriginalVariant(const Json& variant);
/// Those that can be played, the first of each quality, in the drive's order.
std::vector<Json> usablePlayVariants(const Json& videoList);
/// Negative when the first is better.
int comparePlayVariantsByRank(const Json& one, const Json& other);
/// The wanted quality, else the next lower one, else the next higher one. Null when there is none.
Json pickPlayVariant(const std::vector<Json>& variants, const QString& wanted);

/// How a film can be played.
struct QuarkPlayInfo {
    struct Stream {
        QString quality;
        QString url;
    };

    QString url;
    /// What the address gives; not always what was asked for.
    QString quality;
    QString fileName;
    /// "original" first, where the file itself can be had, then from the best down.
    std::vector<Stream> streams;

    int width = 0;
    int height = 0;
    /// Seconds.
    qint64 duration = 0;
    qint64 size = 0;
    QString format;
    QString codec;
    double fps = 0;
    double bitrate = 0;
    /// "codec", "bitrate" and "channels", as far as they are known.
    Json audio = Json::object();
    /// Where the person stopped, on whatever device, in seconds; and when that was, if the drive knows.
    qint64 lastPlayTime = 0;
    std::optional<QDateTime> lastPlayedAt;
};

/// What a play answer and the file's own address, if there is one, come to. None when neither can be played.
std::optional<QuarkPlayInfo> playInfoOf(const Json& answer, const QString& wanted,
                                        const QString& originalUrl);
