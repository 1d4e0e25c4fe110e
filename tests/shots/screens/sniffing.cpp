/*
 * Lists the sniffing pictures: the page empty, the page with a demo address, and the source sheet.
 */
#include "tests/shots/shots.h"

namespace {
const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "sniffing-empty", .page = "VideoSniffPage"},
        {.name = "sniffing", .page = "VideoSniffPage", .arguments = {{"initialUrl", demoMedia("lake.html")}}},
        {.name = "sniffed-source", .page = "SniffedSourceSheet"},
    };
});
} // namespace
