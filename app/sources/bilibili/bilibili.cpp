#include "app/sources/bilibili/bilibili.h"

#include "app/sources/bilibili/bilibili_account_store.h"
#include "app/sources/bilibili/bilibili_search.h"

void addBilibili(AppContext& context) {
    auto& http = context.get<HttpClient>();
    auto& preferences = context.get<Preferences>();
    auto& secrets = context.get<Secrets>();
    auto& clock = context.get<Clock>();
    auto& jar = context.add<BilibiliCookieJar>(context, http, preferences, secrets, clock);
    jar.load();
    context.add<BilibiliAccountStore>(context, http, jar, preferences, secrets, clock);
    auto& parser = context.add<BilibiliParser>(context, http, jar, clock);
    context.add<BilibiliSearchService>(context, http, parser, clock);
}
