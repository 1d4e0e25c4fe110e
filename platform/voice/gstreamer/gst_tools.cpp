#include "platform/voice/gstreamer/gst_tools.h"

#include <QSemaphore>

#include <mutex>
#include <stdexcept>

GstPointer<GstElement> makeElement(const char* factory) {
    GstElement* element = gst_element_factory_make(factory, nullptr);
    if (!element)
        throw std::runtime_error(std::string("GStreamer has no ") + factory);
    return GstPointer<GstElement>(GST_ELEMENT(gst_object_ref_sink(element)));
}

GstPointer<GstElement> parseBin(const QByteArray& description) {
    GError* error = nullptr;
    GstElement* bin = gst_parse_bin_from_description_full(description.constData(), FALSE, nullptr,
                                                          GST_PARSE_FLAG_FATAL_ERRORS, &error);
    if (!bin) {
        const std::string text = error->message;
        g_error_free(error);
        throw std::runtime_error(text);
    }
    return GstPointer<GstElement>(GST_ELEMENT(gst_object_ref_sink(bin)));
}

GstPointer<GstElement> elementIn(GstElement* bin, const char* name) {
    return GstPointer<GstElement>(gst_bin_get_by_name(GST_BIN(bin), name));
}

void exposePad(GstElement* bin, const char* element, const char* pad) {
    const GstPointer<GstPad> inner(gst_element_get_static_pad(elementIn(bin, element).get(), pad));
    gst_element_add_pad(bin, gst_ghost_pad_new(pad, inner.get()));
}

namespace {

/// Runs the function while nothing passes through the pad. A flow that does not pause within a second is
/// interrupted.
void whileIdle(GstPad* pad, std::function<void()> work) {
    struct Visit {
        std::function<void()> work;
        std::once_flag once;
        QSemaphore done;
        void run() {
            std::call_once(once, work);
            done.release();
        }
    };
    using Shared = std::shared_ptr<Visit>;
    const auto visit = std::make_shared<Visit>();
    visit->work = std::move(work);
    gst_pad_add_probe(
        pad, GST_PAD_PROBE_TYPE_IDLE,
        [](GstPad*, GstPadProbeInfo*, gpointer shared) {
            (*static_cast<Shared*>(shared))->run();
            return GST_PAD_PROBE_REMOVE;
        },
        new Shared(visit), [](gpointer shared) { delete static_cast<Shared*>(shared); });
    if (!visit->done.tryAcquire(1, 1000))
        visit->run();
}

} // namespace

void attachBranch(GstElement* tee, GstElement* branch) {
    const GstPointer<GstElement> pipeline(GST_ELEMENT(gst_object_get_parent(GST_OBJECT(tee))));
    if (!GST_OBJECT_PARENT(branch))
        gst_bin_add(GST_BIN(pipeline.get()), branch);
    // First started, then fed: a branch that is not running would stop the flow.
    if (gst_element_sync_state_with_parent(branch) && gst_element_link_pads(tee, "src_%u", branch, "sink"))
        return;
    detachBranch(tee, branch);
    throw std::runtime_error("a part of the call does not start");
}

void detachBranch(GstElement* tee, GstElement* branch) {
    const GstPointer<GstPad> in(gst_element_get_static_pad(branch, "sink"));
    if (const GstPointer<GstPad> out{gst_pad_get_peer(in.get())}) {
        whileIdle(out.get(), [&] { gst_pad_unlink(out.get(), in.get()); });
        gst_element_release_request_pad(tee, out.get());
    }
    gst_element_set_state(branch, GST_STATE_NULL);
    if (const GstPointer<GstObject> pipeline{gst_object_get_parent(GST_OBJECT(branch))})
        gst_bin_remove(GST_BIN(pipeline.get()), branch);
}
