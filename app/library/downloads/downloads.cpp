/*
 * Builds the downloads controller from the HTTP client, clock, pending work and data folder it
 * gets from the context.
 */
#include "app/library/downloads/downloads.h"

#include "app/core/app_context.h"
#include "app/core/process_settings.h"
#include "app/library/downloads/downloads_controller.h"

void addDownloads(AppContext& context) {
    context.add<DownloadsController>(context.get<HttpClient>(), context.get<Clock>(),
                                     context.get<PendingWork>(), context.get<ProcessSettings>().dataFolder);
}
