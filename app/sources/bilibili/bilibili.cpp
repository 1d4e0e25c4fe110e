#include "app/sources/bilibili/bilibili.h"

#include "app/core/app_context.h"
#include "app/sources/bilibili/bilibili_login.h"

void addBilibili(AppContext& context) {
    context.add<BilibiliLogin>(context.get<Preferences>(), context.get<Secrets>()).load();
}
