#include "app/sources/webdav/webdav.h"

#include "app/core/navigator.h"
#include "app/library/video_sources.h"
#include "app/sources/webdav/webdav_service.h"

void addWebDav(AppContext& context) {
    context.add<WebDavService>(context.get<HttpClient>(), context.get<Preferences>(), context.get<Secrets>(),
                               context.get<Clock>());
    context.get<VideoSources>().add({.id = "webdav", .name = "WebDAV", .tone = "drive"});

    const PagesOf pages(context.get<Navigator>(), "Kivora/Webdav");
    for (const char* name : {"WebDavBrowserPage", "/webdav"})
        pages.add(name, "WebDavBrowserPageView");
    pages.add("WebDavAccountsPage", "WebDavAccountsPageView");
    pages.add("WebDavAccountEditorPage", "WebDavAccountEditorPageView");
    pages.add("WebDavPlayerPage", "WebDavPlayerPageView");
}
