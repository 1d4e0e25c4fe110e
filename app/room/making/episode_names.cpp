/*
 * Builds an episode's name from its number, padded with zeros to the digits of the count but at
 * least two: 7 of 120 becomes "007", 7 of 8 "07".
 */
#include "app/room/making/episode_names.h"

QString episodeNameIn(RenameFormat format, int number, int count, const QString& custom) {
    const int width = std::max(2, int(QString::number(count).size()));
    const QString padded = QStringLiteral("%1").arg(number, width, 10, QChar('0'));
    switch (format) {
    case RenameFormat::episode:
        return QStringLiteral("第%1集").arg(number);
    case RenameFormat::ep:
        return QStringLiteral("EP") + padded;
    case RenameFormat::number:
        return padded;
    case RenameFormat::custom:
        break;
    }
    return custom + padded;
}
