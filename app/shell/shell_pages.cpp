#include "app/shell/shell_pages.h"

#include "app/core/navigator.h"

void addShellPages(Navigator& navigator) {
    navigator.add("/home", QUrl("qrc:/qt/qml/Kivora/Shell/HomeShellPage.qml"));
}
