#include "app/sources/quark/pages/video_facts.h"

#include "platform/text/amount_text.h"

namespace {

QString orUnknown(const QString& text) { return text.isEmpty() ? QStringLiteral("未知") : text; }

QVariantMap row(const QString& label, const QString& value) { return {{"label", label}, {"value", value}}; }

QVariantMap section(const QString& title) { return {{"section", title}}; }

} // namespace

QString formatQuarkDuration(qint64 seconds) {
    const auto padded = [](qint64 number) { return QStringLiteral("%1").arg(number, 2, 10, QChar('0')); };
    const QString rest =
        padded(seconds % 3600 / 60) + QStringLiteral("分") + padded(seconds % 60) + QStringLiteral("秒");
    return seconds < 3600 ? rest : QStringLiteral("%1小时").arg(seconds / 3600) + rest;
}

QString shortFileId(const QString& fileId) {
    return fileId.size() <= 15 ? fileId : fileId.left(8) + QStringLiteral("…") + fileId.right(7);
}

QVariantList quarkVideoFacts(const QuarkPlayInfo& info, const SubtitleFacts& subtitles, const QString& fileId,
                             double speed) {
    QVariantList facts{
        row(QStringLiteral("时长"), formatQuarkDuration(info.duration)),
        row(QStringLiteral("分辨率"), QStringLiteral("%1x%2").arg(info.width).arg(info.height)),
        row(QStringLiteral("大小"), sizeText(double(info.size))),
        row(QStringLiteral("格式"), orUnknown(info.format)),
        row(QStringLiteral("视频编码"), orUnknown(info.codec)),
        row(QStringLiteral("帧率"), QString::number(info.fps, 'f', 2) + " fps"),
        row(QStringLiteral("码率"), QString::number(info.bitrate, 'f', 0) + " kbps")};
    if (!info.audio.empty()) {
        facts +=
            {section(QStringLiteral("音频信息")),
             row(QStringLiteral("音频编码"), orUnknown(textAt(info.audio, "codec"))),
             row(QStringLiteral("音频码率"), QStringLiteral("%1 kbps").arg(intAt(info.audio, "bitrate"))),
             row(QStringLiteral("声道数"), QString::number(intAt(info.audio, "channels")))};
    }
    if (subtitles.count > 0) {
        facts += {section(QStringLiteral("字幕信息")),
                  row(QStringLiteral("可用字幕"), QStringLiteral("%1 个").arg(subtitles.count)),
                  row(QStringLiteral("当前字幕"), orUnknown(subtitles.current)),
                  row(QStringLiteral("字幕格式"), orUnknown(subtitles.type.toUpper()))};
    }
    if (info.lastPlayTime > 0)
        facts.append(row(QStringLiteral("上次播放到"), formatQuarkDuration(info.lastPlayTime)));
    QVariantMap id = row(QStringLiteral("文件 ID"), shortFileId(fileId));
    id["canCopy"] = true;
    const QString speedText = QString::number(speed, 'f', speed * 10 == std::floor(speed * 10) ? 1 : 2);
    facts += {id, row(QStringLiteral("播放速度"), speedText + 'x')};
    return facts;
}
