/*
 * Registers the sheet's QML view with the navigator by name.
 */
#include "app/update/update_pages.h"

#include "app/core/navigator.h"

void addUpdatePages(Navigator& navigator) {
    navigator.add("UpdateSheet", QUrl("qrc:/qt/qml/Kivora/Update/UpdateSheetView.qml"), Route::Sheet);
}
