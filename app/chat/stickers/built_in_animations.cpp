/*
 * Lists the animations under the asset paths used in messages and maps such a path to a resource
 * of this client.
 */
#include "app/chat/stickers/built_in_animations.h"

const QList<BuiltInAnimation>& builtInAnimations() {
    static const QList<BuiltInAnimation> all{
        {QStringLiteral("爱心"), QStringLiteral("assets/emoji/love.json")},
        {QStringLiteral("爱心1"), QStringLiteral("assets/emoji/love1.json")},
        {QStringLiteral("哭泣"), QStringLiteral("assets/emoji/cry.json")},
        {QStringLiteral("点赞"), QStringLiteral("assets/emoji/like.json")},
    };
    return all;
}

QString builtInAnimationUrl(const QString& asset) {
    // The whole path must match, but only its last part is kept: "assets/emoji/cry.json" ends in
    // "cry.json".
    for (const BuiltInAnimation& animation : builtInAnimations())
        if (animation.asset == asset)
            return QStringLiteral("qrc:/qt/qml/Kivora/Ui/assets/animated_emojis/") + asset.section(u'/', -1);
    return {};
}
