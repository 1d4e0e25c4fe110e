/*
 * Stands in for libcurl under the library's own function names, so that the rest of the client
 * calls it as usual while the real library is loaded at run time. The variadic functions at the
 * end find the real one by its name at their first call and keep its address. loadCurl brings the
 * library in and initialises it; curlReady does the same through a worker and gives the UI thread
 * a task to wait on, if need be after an event set with loadCurlAfter.
 */
#include "platform/curl/curl_library.h"

#include "platform/library/passed_on.h"

#include <curl/curl.h>

#include <atomic>
#include <cstdarg>

/// The functions of libcurl that the client calls. With the twenty libraries that it needs it would take a
/// tenth of the time until the first picture.

namespace {

#ifdef Q_OS_WIN
constexpr auto libraryName = "libcurl-4.dll";
#else
constexpr auto libraryName = "libcurl.so.4";
#endif

} // namespace

PASS_ON(CURLcode, curl_global_init, (long flags), (flags))
PASS_ON(curl_version_info_data*, curl_version_info, (CURLversion version), (version))
PASS_ON(void, curl_free, (void* text), (text))

PASS_ON(CURLU*, curl_url, (), ())
PASS_ON(void, curl_url_cleanup, (CURLU * url), (url))
PASS_ON(CURLUcode, curl_url_get, (CURLU * url, CURLUPart part, char** text, unsigned flags),
        (url, part, text, flags))
PASS_ON(CURLUcode, curl_url_set, (CURLU * url, CURLUPart part, const char* text, unsigned flags),
        (url, part, text, flags))

PASS_ON(CURL*, curl_easy_init, (), ())
PASS_ON(void, curl_easy_cleanup, (CURL * handle), (handle))
PASS_ON(const char*, curl_easy_strerror, (CURLcode code), (code))
PASS_ON(curl_slist*, curl_slist_append, (curl_slist * list, const char* text), (list, text))
PASS_ON(void, curl_slist_free_all, (curl_slist * list), (list))

PASS_ON(curl_mime*, curl_mime_init, (CURL * handle), (handle))
PASS_ON(void, curl_mime_free, (curl_mime * form), (form))
PASS_ON(curl_mimepart*, curl_mime_addpart, (curl_mime * form), (form))
PASS_ON(CURLcode, curl_mime_name, (curl_mimepart * part, const char* name), (part, name))
PASS_ON(CURLcode, curl_mime_data, (curl_mimepart * part, const char* data, size_t size), (part, data, size))
PASS_ON(CURLcode, curl_mime_filedata, (curl_mimepart * part, const char* path), (part, path))
PASS_ON(CURLcode, curl_mime_filename, (curl_mimepart * part, const char* name), (part, name))
PASS_ON(CURLcode, curl_mime_type, (curl_mimepart * part, const char* type), (part, type))

PASS_ON(CURLM*, curl_multi_init, (), ())
PASS_ON(CURLMcode, curl_multi_cleanup, (CURLM * loop), (loop))
PASS_ON(CURLMcode, curl_multi_add_handle, (CURLM * loop, CURL* handle), (loop, handle))
PASS_ON(CURLMcode, curl_multi_remove_handle, (CURLM * loop, CURL* handle), (loop, handle))
PASS_ON(CURLMsg*, curl_multi_info_read, (CURLM * loop, int* left), (loop, left))
PASS_ON(CURLMcode, curl_multi_socket_action, (CURLM * loop, curl_socket_t socket, int events, int* running),
        (loop, socket, events, running))

namespace {

// Read when load starts running, so an event set after that has no effect.
std::optional<Task<bool>> eventBefore;
// Atomic because loadCurl may set it on a worker or any other thread while load reads it.
std::atomic<bool> isLoaded = false;

Task<> load() {
    // The event's result is dropped: it only sets the time of loading, not whether it happens.
    if (eventBefore)
        co_await *eventBefore;
    // Another thread may have called loadCurl during the wait; then no worker is needed.
    if (isLoaded)
        co_return;
    const Task<> loading = inBackground(&loadCurl);
    co_await loading;
}

} // namespace

void loadCurl() {
    // The static runs the initialisation once, and threads that arrive meanwhile wait here for its
    // end. A failure is kept too: later calls do not try again, and isLoaded stays false.
    static const CURLcode result = curl_global_init(CURL_GLOBAL_DEFAULT);
    isLoaded = result == CURLE_OK;
}

Task<> curlReady() {
    // One task for the whole program: each caller gets a copy of it, so load is started once
    // however many wait. It is done after a failed initialisation as well.
    static const Task<> ready = load();
    return ready;
}

// Takes the event over without a lock, so it belongs in the start of the program, before anything
// can run load.
void loadCurlAfter(Task<bool> event) { eventBefore = std::move(event); }

/// These take one more argument, a number or a pointer by the option. Either fills a register of its own,
/// so that it can be handed on without being known.
#define PASS_ON_ONE_MORE(Result, name, Handle, Option)                                                       \
    Result name(Handle* handle, Option option, ...) {                                                        \
        static const auto real = reinterpret_cast<decltype(&name)>(functionPassedOn(libraryName, #name));    \
        va_list more;                                                                                        \
        va_start(more, option);                                                                              \
        void* const value = va_arg(more, void*);                                                             \
        va_end(more);                                                                                        \
        return real(handle, option, value);                                                                  \
    }

// The library declares them so, and it is what is called with an enumerator.
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wvarargs"
PASS_ON_ONE_MORE(CURLcode, curl_easy_setopt, CURL, CURLoption)
PASS_ON_ONE_MORE(CURLcode, curl_easy_getinfo, CURL, CURLINFO)
PASS_ON_ONE_MORE(CURLMcode, curl_multi_setopt, CURLM, CURLMoption)
#pragma clang diagnostic pop
