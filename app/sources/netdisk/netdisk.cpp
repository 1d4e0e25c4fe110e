#include "app/sources/netdisk/netdisk.h"

#include "app/sources/netdisk/netdisk_sources.h"
#include "app/sources/netdisk/pan123_client.h"

void addNetdisk(AppContext& context) {
    auto& credentials = context.add<DriveCredentials>(context.get<Preferences>(), context.get<Secrets>());
    context.add<NetdiskSourceService>(context.get<ApiClient>(), credentials);
    context.add<Pan123Client>(context);
}
