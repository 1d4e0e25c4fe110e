/*
 * Lets mpv draw into a part of a framebuffer by giving it replacements for a few OpenGL functions.
 * openGlFunction() hands them out by name, and they shift, clip or drop calls as the GlWindowPart
 * of the calling thread demands. Without one, or while another framebuffer is bound, the calls go
 * through as they are.
 */
#include "platform/mpv/gl_window_part.h"

#include <QOpenGLContext>
#include <QOpenGLExtraFunctions>

#include <optional>

namespace {

struct Part {
    unsigned framebuffer = 0;
    QRect part;
    QRect visible;
    bool isCovered = false;
    // False until the framebuffer is bound through bindFramebuffer(), so nothing is shifted before
    // that.
    bool isBound = false;
};
// One place for each thread, not a stack: a second GlWindowPart would replace the first, and its
// end would clear the place for both.
thread_local std::optional<Part> current;

QOpenGLFunctions& gl() { return *QOpenGLContext::currentContext()->functions(); }

/// What mpv sets for the framebuffer, in the part's place.
bool isDrawnInPart() { return current && current->isBound; }

// A binding for reading alone leaves isBound as it was, since it does not change where drawing
// goes.
void QOPENGLF_APIENTRY bindFramebuffer(GLenum target, GLuint framebuffer) {
    gl().glBindFramebuffer(target, framebuffer);
    // GL_FRAMEBUFFER, and GL_DRAW_FRAMEBUFFER, which the oldest headers do not know.
    if (current && (target == GL_FRAMEBUFFER || target == 0x8CA9))
        current->isBound = framebuffer == current->framebuffer;
}

void QOPENGLF_APIENTRY viewport(GLint x, GLint y, GLsizei width, GLsizei height) {
    const QPoint offset = isDrawnInPart() ? current->part.topLeft() : QPoint();
    gl().glViewport(x + offset.x(), y + offset.y(), width, height);
}

// With the part and the visible area both at 100,50 and 200 by 100 in size, a box at 0,0 of 300 by
// 100 moves to 100,50 and is cut to 200 by 100.
void QOPENGLF_APIENTRY scissor(GLint x, GLint y, GLsizei width, GLsizei height) {
    QRect box(x, y, width, height);
    if (isDrawnInPart())
        box = box.translated(current->part.topLeft()) & current->visible;
    gl().glScissor(box.x(), box.y(), std::max(0, box.width()), std::max(0, box.height()));
}

// A picture that covers everything visible draws over whatever a clear would leave, so the clear
// is dropped.
void QOPENGLF_APIENTRY clear(GLbitfield buffers) {
    if (!isDrawnInPart() || !current->isCovered)
        gl().glClear(buffers);
}

void QOPENGLF_APIENTRY invalidateFramebuffer(GLenum target, GLsizei count, const GLenum* attachments) {
    // What lies beside the part is needed.
    if (!isDrawnInPart())
        QOpenGLContext::currentContext()->extraFunctions()->glInvalidateFramebuffer(target, count,
                                                                                    attachments);
}

} // namespace

GlWindowPart::GlWindowPart(unsigned framebuffer, const QRect& part, const QRect& visible, bool isCovered) {
    current = Part{framebuffer, part, visible, isCovered};
}

GlWindowPart::~GlWindowPart() { current.reset(); }

void* openGlFunction(void*, const char* name) {
    const QByteArrayView wanted(name);
    if (wanted == "glBindFramebuffer")
        return reinterpret_cast<void*>(&bindFramebuffer);
    if (wanted == "glViewport")
        return reinterpret_cast<void*>(&viewport);
    if (wanted == "glScissor")
        return reinterpret_cast<void*>(&scissor);
    if (wanted == "glClear")
        return reinterpret_cast<void*>(&clear);
    if (wanted == "glInvalidateFramebuffer")
        return reinterpret_cast<void*>(&invalidateFramebuffer);
    return reinterpret_cast<void*>(QOpenGLContext::currentContext()->getProcAddress(name));
}
