/*
 * Repaints one rectangle of a window and copies just that to the screen, without swapping buffers.
 * canPaintPartialFrames() has to say yes first, as paintPartialFrame() calls the GLX copy function
 * without checking for it. Those functions are looked up in the OpenGL context that is current on
 * the calling thread.
 */
#include "platform/mpv/partial_frame.h"

#include <QOpenGLContext>
#include <QQuickWindow>
#include <QtGui/private/qrhi_p.h>
#include <QtQuick/private/qquickclipnode_p.h>
#include <QtQuick/private/qquickitem_p.h>
#include <QtQuick/private/qquickwindow_p.h>

namespace {

template <class Function> Function* glx(const char* name) {
    return reinterpret_cast<Function*>(QOpenGLContext::currentContext()->getProcAddress(name));
}

/// Null when the window is not drawn through GLX.
void* display() {
#if QT_CONFIG(xcb_glx_plugin)
    // Elsewhere a driver may well have functions of these names, which return anything.
    if (QOpenGLContext::currentContext()->nativeInterface<QNativeInterface::QGLXContext>())
        return glx<void*()>("glXGetCurrentDisplay")();
#endif
    return nullptr;
}

/// Brings what was painted to the screen; `part` counts from the lower left corner.
void show(const QRect& part) {
    const unsigned long window = glx<unsigned long()>("glXGetCurrentDrawable")();
    glx<void(void*, unsigned long, int, int, int, int)>("glXCopySubBufferMESA")(
        display(), window, part.x(), part.y(), part.width(), part.height());
}

} // namespace

bool canPaintPartialFrames() {
    void* const x11 = display();
    if (!x11)
        return false;
    const QByteArray extensions = glx<const char*(void*, int)>("glXQueryExtensionsString")(x11, 0);
    constexpr int rendererAccelerated = 0x8186;
    unsigned isAccelerated = 1;
    // The names are checked first, so that the query is called only where it exists. The answer is
    // yes only for a renderer that reports itself as not accelerated.
    return extensions.contains("GLX_MESA_copy_sub_buffer") &&
           extensions.contains("GLX_MESA_query_renderer") &&
           glx<int(int, unsigned*)>("glXQueryCurrentRendererIntegerMESA")(rendererAccelerated,
                                                                          &isAccelerated) &&
           !isAccelerated;
}

bool paintPartialFrame(QQuickWindow& window, const QRectF& part) {
    auto& drawn = *QQuickWindowPrivate::get(&window);
    QSGClipNode* const clip = QQuickItemPrivate::get(window.contentItem())->clipNode();
    QRhiSwapChain* const target = drawn.swapchain;
    // beginFrame() stands last: when an earlier test fails, no frame is open that would have to be
    // ended.
    if (!clip || !target || target->currentPixelSize() != target->surfacePixelSize() ||
        drawn.rhi->beginFrame(target) != QRhi::FrameOpSuccess)
        return false;
    const QSize pixels = target->currentPixelSize();
    const double scale = window.effectiveDevicePixelRatio();
    const QRectF whole = clip->clipRect();
    // The window's items hang below this clip, so narrowing it confines their drawing. Left
    // narrow, it would cut the next whole frame to this part as well.
    clip->setClipRect(part);
    drawn.renderSceneGraph((QSizeF(pixels) / scale).toSize(), pixels);
    clip->setClipRect(whole);
    drawn.rhi->endFrame(target, QRhi::SkipPresent);
    // Rounds outwards to whole pixels: at scale 1.5, a part at 10, 10 of 101 by 51 becomes 15, 15
    // of 152 by 77. In a window 600 pixels high, that starts 600 - 15 - 77 = 508 from below.
    const QRect shown =
        QRectF(part.topLeft() * scale, part.size() * scale).toAlignedRect() & QRect({0, 0}, pixels);
    show({shown.x(), pixels.height() - shown.y() - shown.height(), shown.width(), shown.height()});
    return true;
}
