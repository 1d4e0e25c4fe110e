#include "app/sources/cms/cms.h"

#include "app/core/app_context.h"
#include "app/core/process_settings.h"
#include "app/sources/cms/cms_source_client.h"
#include "app/sources/cms/search_source_store.h"

void addCms(AppContext& context) {
    context.add<SearchSourceStore>(context.get<Preferences>());
    context.add<CmsSourceClient>(context.get<HttpClient>(), context.get<Clock>(),
                                 context.get<ProcessSettings>().dataFolder +
                                     QStringLiteral("/resource_cache"));
}
