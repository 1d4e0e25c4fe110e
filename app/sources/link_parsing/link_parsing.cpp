#include "app/sources/link_parsing/link_parsing.h"

#include "app/core/navigator.h"

void addLinkParsing(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/LinkParsing");
    pages.add("LinkParsePage", "LinkParsePageView");
}
