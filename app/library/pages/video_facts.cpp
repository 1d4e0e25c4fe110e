/*
 * Reads labelled lines of a description into chips and a synopsis, falling back to the whole text
 * when no label has a value.
 */
#include "app/library/pages/video_facts.h"

#include <QHash>

VideoFacts parseDescriptionFacts(const QString& description) {
    static const QStringList labels{QStringLiteral("演员"), QStringLiteral("导演"), QStringLiteral("年份"),
                                    QStringLiteral("地区"), QStringLiteral("语言"), QStringLiteral("类型"),
                                    QStringLiteral("简介")};
    QHash<QString, QString> values;
    for (const QString& line : description.split('\n')) {
        for (const QString& label : labels) {
            if (!line.contains(label + ':'))
                continue;
            // The label may stand anywhere in its line, and the rest becomes the value. A later
            // line with the same label replaces the earlier value.
            const QString value = QString(line).remove(label + ':').trimmed();
            if (!value.isEmpty())
                values.insert(label, value);
            break;
        }
    }
    VideoFacts facts;
    // The order of the chips, which differs from that of labels.
    for (const QString& label : {labels[1], labels[0], labels[5], labels[3], labels[2], labels[4]})
        if (values.contains(label))
            facts.chips.append(QVariantMap{{"label", label}, {"value", values[label]}});
    facts.synopsis = values.isEmpty() ? description.trimmed() : values.value(labels[6]);
    return facts;
}
