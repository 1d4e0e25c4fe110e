#include "app/player/page/player_pages.h"

void addPlayerPages(Navigator& navigator) {
    navigator.add(QStringLiteral("VanteloVideoPlayer"),
                  QUrl(QStringLiteral("qrc:/qt/qml/Kivora/Player/VanteloVideoPlayerPage.qml")));
    navigator.add(QStringLiteral("PlayerQualitySheet"),
                  QUrl(QStringLiteral("qrc:/qt/qml/Kivora/Player/PlayerQualitySheet.qml")), Route::Sheet);
}
