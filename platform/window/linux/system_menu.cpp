/*
 * Asks the window manager of an X11 desktop to show a window's menu, by a client message to the
 * root window. Each call opens a connection of its own and closes it at the end; when the
 * connection or the atom fails, nothing is sent.
 */
#include "platform/window/system_menu.h"

#include <xcb/xcb.h>

#include <cstdlib>
#include <cstring>
#include <memory>

namespace {

constexpr char request[] = "_GTK_SHOW_WINDOW_MENU";
constexpr uint32_t corePointer = 2;

} // namespace

void openSystemMenu(uintptr_t window, int x, int y) {
    const std::unique_ptr<xcb_connection_t, decltype(&xcb_disconnect)> connection(
        xcb_connect(nullptr, nullptr), &xcb_disconnect);
    if (xcb_connection_has_error(connection.get()))
        return;
    // The caller owns an xcb reply and has to release it with free.
    const std::unique_ptr<xcb_intern_atom_reply_t, decltype(&std::free)> atom(
        xcb_intern_atom_reply(connection.get(),
                              xcb_intern_atom(connection.get(), false, std::strlen(request), request),
                              nullptr),
        &std::free);
    if (!atom)
        return;
    xcb_client_message_event_t event{};
    event.response_type = XCB_CLIENT_MESSAGE;
    // The data is read as 32-bit values: the device, then x and y.
    event.format = 32;
    event.window = xcb_window_t(window);
    event.type = atom->atom;
    event.data.data32[0] = corePointer;
    event.data.data32[1] = uint32_t(x);
    event.data.data32[2] = uint32_t(y);
    const xcb_window_t root = xcb_setup_roots_iterator(xcb_get_setup(connection.get())).data->root;
    // Window managers listen on the root window with these masks, so the message reaches them and
    // not the window itself.
    xcb_send_event(connection.get(), false, root,
                   XCB_EVENT_MASK_SUBSTRUCTURE_REDIRECT | XCB_EVENT_MASK_SUBSTRUCTURE_NOTIFY,
                   reinterpret_cast<const char*>(&event));
    // Requests wait in a buffer; this sends them before the connection closes.
    xcb_flush(connection.get());
}
