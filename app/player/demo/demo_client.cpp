/*
 * Fills the context from the bottom up, clock and process settings before the modules, and hands
 * it to the QML engine last; the temporary folder is declared before the context and therefore
 * outlives it.
 */
#include "app/player/demo/demo_client.h"

#include "app/core/core.h"
#include "app/core/process_settings.h"
#include "app/player/page/player.h"
#include "app/settings/settings.h"
#include "app/ui/ui.h"
#include "platform/clock/clock.h"

DemoClient::DemoClient() {
    context.adopt<Clock>(std::make_unique<SystemClock>());
    context.adopt(ProcessSettings::fromEnvironment({}, folder_.path()));
    addCore(context);
    addSettings(context);
    addUi(context);
    addPlayer(context);
    engine.addImportPath("qrc:/qt/qml");
    context.serve(engine);
}
