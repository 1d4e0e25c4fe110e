/*
 * Loads libmpv while the program runs and offers its functions to the rest of the client under
 * their usual names. isMpvInstalled() comes first, as in MpvHandle: there a failed load becomes a
 * plain false instead of an exception.
 */
#include "platform/mpv/mpv_library.h"

#include "platform/library/passed_on.h"

#include <QtGlobal>

#include <mpv/client.h>
#include <mpv/render.h>

/// The functions of libmpv that the client calls. It brings some 150 further libraries with the first player.

namespace {

#ifdef Q_OS_WIN
// The 2 in both names is the major version of libmpv's client interface and has to fit the mpv
// headers included above.
constexpr auto libraryName = "libmpv-2.dll";
#else
constexpr auto libraryName = "libmpv.so.2";
#endif

} // namespace

bool isMpvInstalled() {
    // Tried once and remembered: a library installed later is noticed only after a restart, and
    // the warning appears once at most.
    static const bool isInstalled = [] {
        try {
            return loadLibrary(libraryName) != nullptr;
        } catch (const std::exception& error) {
            // The text goes in as an argument, so a percent sign in it is not read as a format.
            qWarning("%s", error.what());
            return false;
        }
    }();
    return isInstalled;
}

void silenceDecoders() {
    // Found through the player library, which brings it along.
    constexpr int quiet = -8;
    // The compiler cannot check this cast; it has to match FFmpeg's function, which takes an int
    // and returns nothing. The level holds for the whole process, not for one player.
    reinterpret_cast<void (*)(int)>(functionPassedOn(libraryName, "av_log_set_level"))(quiet);
}

using Handle = mpv_handle*;
using Renderer = mpv_render_context*;

// Each entry gives the return type, the name, the parameters with their types, and then the names
// alone in the same order. The types have to agree with mpv's headers.
PASS_ON(Handle, mpv_create, (), ())
PASS_ON(int, mpv_initialize, (Handle handle), (handle))
PASS_ON(void, mpv_terminate_destroy, (Handle handle), (handle))
PASS_ON(const char*, mpv_error_string, (int error), (error))
PASS_ON(int, mpv_set_option_string, (Handle handle, const char* name, const char* data), (handle, name, data))
PASS_ON(int, mpv_set_property_string, (Handle handle, const char* name, const char* data),
        (handle, name, data))
PASS_ON(int, mpv_set_property_async,
        (Handle handle, uint64_t id, const char* name, mpv_format format, void* data),
        (handle, id, name, format, data))
PASS_ON(int, mpv_get_property_async, (Handle handle, uint64_t id, const char* name, mpv_format format),
        (handle, id, name, format))
PASS_ON(int, mpv_observe_property, (Handle handle, uint64_t id, const char* name, mpv_format format),
        (handle, id, name, format))
PASS_ON(int, mpv_command_async, (Handle handle, uint64_t id, const char** arguments), (handle, id, arguments))
PASS_ON(int, mpv_command_node_async, (Handle handle, uint64_t id, mpv_node* arguments),
        (handle, id, arguments))
PASS_ON(int, mpv_hook_add, (Handle handle, uint64_t id, const char* name, int priority),
        (handle, id, name, priority))
PASS_ON(int, mpv_hook_continue, (Handle handle, uint64_t id), (handle, id))
PASS_ON(int, mpv_request_log_messages, (Handle handle, const char* level), (handle, level))
PASS_ON(void, mpv_set_wakeup_callback, (Handle handle, void (*callback)(void*), void* data),
        (handle, callback, data))
PASS_ON(mpv_event*, mpv_wait_event, (Handle handle, double timeout), (handle, timeout))

PASS_ON(int, mpv_render_context_create, (Renderer * renderer, Handle handle, mpv_render_param* parameters),
        (renderer, handle, parameters))
PASS_ON(void, mpv_render_context_set_update_callback,
        (Renderer renderer, mpv_render_update_fn callback, void* data), (renderer, callback, data))
PASS_ON(int, mpv_render_context_render, (Renderer renderer, mpv_render_param* parameters),
        (renderer, parameters))
PASS_ON(void, mpv_render_context_report_swap, (Renderer renderer), (renderer))
PASS_ON(void, mpv_render_context_free, (Renderer renderer), (renderer))
