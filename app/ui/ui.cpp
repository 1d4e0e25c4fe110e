#include "app/ui/ui.h"

#include "app/core/navigator.h"
#include "app/core/process_settings.h"
#include "app/settings/theme_provider.h"
#include "app/ui/controls/composed_words.h"
#include "app/ui/controls/double_click_guard.h"
#include "app/ui/icons/icon_font.h"
#include "app/ui/media/picture_store.h"
#include "app/ui/theme.h"

void addUi(AppContext& context) {
    context.add<PictureStore>(context.get<HttpClient>(), context.get<Clock>(),
                              context.get<ProcessSettings>().dataFolder + QStringLiteral("/cache/pictures"));
    auto& window = context.add<DesktopWindow>(context.get<Clock>(), context.get<Preferences>());
    context.add<DoubleClickGuard>(context.get<Navigator>(), window);
    context.add<Theme>(context.get<ThemeProvider>());
    context.add<ComposedWords>();

    // A font that comes after the first window makes it lay out every text again.
    for (const bool isOutlined : {false, true})
        IconFont::has(QStringLiteral("close"), isOutlined);

    const PagesOf kit(context.get<Navigator>(), "Kivora/Ui");
    kit.add("ConfirmDialog", "overlays/ConfirmDialog", Route::Dialog);
    kit.add("InputDialog", "overlays/InputDialog", Route::Dialog);
    kit.add("OperationDialog", "overlays/OperationDialogView", Route::Dialog);
    kit.add("TimePickerDialog", "pickers/TimePickerDialog", Route::Dialog);
    kit.add("DatePickerDialog", "pickers/DatePickerDialog", Route::Dialog);
    kit.add("DateRangePickerDialog", "pickers/DateRangePickerDialog", Route::Dialog);
    kit.add("FilePickerDialog", "pickers/FilePickerDialog", Route::Dialog);
    kit.add("FullScreenImageViewer", "media/FullScreenImageViewer");
}
