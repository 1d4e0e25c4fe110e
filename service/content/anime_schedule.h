#pragma once

#include "service/common/http_server.h"
#include "service/content/configuration.h"

/// The seasons of a catalogue of anime: those that are over, the running one and what is announced. Each
/// season has its titles anew; they are the same for whoever asks on the same day.
class AnimeSchedule {
public:
    AnimeSchedule(HttpServer& server, Configuration& configuration);

private:
    Reply calendar(Request request);
    Reply subject(Request request);
    Reply page(Request request);
};
