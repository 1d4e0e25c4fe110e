/*
 * Blits a rectangle of a framebuffer into a framebuffer of its own, and back again later. The copy
 * is only good for the very rectangle it was taken from: one that moved or changed its size is
 * refused.
 */
#include "platform/mpv/drawn_picture.h"

#include <QOpenGLContext>
#include <QOpenGLExtraFunctions>

namespace {

void copyPixels(unsigned from, QPoint source, unsigned to, QPoint target, QSize size) {
    QOpenGLExtraFunctions& gl = *QOpenGLContext::currentContext()->extraFunctions();
    // The scissor test clips blits too; left on, it would cut the copy.
    gl.glDisable(GL_SCISSOR_TEST);
    gl.glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    gl.glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    gl.glBlitFramebuffer(source.x(), source.y(), source.x() + size.width(), source.y() + size.height(), target.x(),
                         target.y(), target.x() + size.width(), target.y() + size.height(), GL_COLOR_BUFFER_BIT,
                         GL_NEAREST);
}

} // namespace

void DrawnPicture::keep(unsigned framebuffer, const QRect& part) {
    // Without blits part_ stays empty, and showAgain() keeps returning false.
    if (!QOpenGLFramebufferObject::hasOpenGLFramebufferBlit())
        return;
    if (!copy_ || copy_->size() != part.size())
        copy_ = std::make_unique<QOpenGLFramebufferObject>(part.size());
    copyPixels(framebuffer, part.topLeft(), copy_->handle(), {0, 0}, part.size());
    part_ = part;
}

bool DrawnPicture::showAgain(unsigned framebuffer, const QRect& part) const {
    if (part_.isEmpty() || part_ != part)
        return false;
    copyPixels(copy_->handle(), {0, 0}, framebuffer, part.topLeft(), part.size());
    return true;
}
