#pragma once

#include <gst/gst.h>

#include <QByteArray>

#include <functional>
#include <memory>
#include <type_traits>

/// Owns one reference to an object, or the memory of a text.
struct GstRelease {
    void operator()(gchar* text) const { g_free(text); }
    template <class Object> void operator()(Object* object) const { gst_object_unref(object); }
};
template <class Object> using GstPointer = std::unique_ptr<Object, GstRelease>;

/// Throws std::runtime_error when it is not installed.
GstPointer<GstElement> makeElement(const char* factory);

/// Elements from a description in the library's own language. Throws like makeElement.
GstPointer<GstElement> parseBin(const QByteArray& description);
/// Makes the pad of an element in the bin a pad of the bin.
void exposePad(GstElement* bin, const char* element, const char* pad);
GstPointer<GstElement> elementIn(GstElement* bin, const char* name);

/// Adds a branch to a running pipeline: what passes through the tee goes into the branch's "sink" too.
/// Throws std::runtime_error when the branch does not start; it is gone again then.
void attachBranch(GstElement* tee, GstElement* branch);
/// Takes it away without stopping the rest, and ends it.
void detachBranch(GstElement* tee, GstElement* branch);

/// Connects to a signal. The handler gets the signal's arguments after the sender, on the thread that emits
/// it.
template <class... Arguments>
void onSignal(GstElement* sender, const char* signal,
              std::type_identity_t<std::function<void(Arguments...)>> handler) {
    using Handler = std::function<void(Arguments...)>;
    const auto call = +[](GstElement*, Arguments... arguments, gpointer handler) {
        (*static_cast<Handler*>(handler))(arguments...);
    };
    const auto release = +[](gpointer handler, GClosure*) { delete static_cast<Handler*>(handler); };
    g_signal_connect_data(sender, signal, G_CALLBACK(call), new Handler(std::move(handler)), release,
                          GConnectFlags(0));
}
