/*
 * Grabs the page's window after it has swapped a frame, paints the windows it dropped down over it
 * and announces the result, which lies in shared memory. Two flags set the pace: isDue_ says that
 * something changed since the last drawing, isTaken_ that the client is done with the last
 * picture. Whichever of drawSoon() and onTaken() completes the pair gets draw() to run, so frames
 * that come in between merge into one picture.
 */
#include "host/web/page_picture.h"

#include <QEvent>
#include <QGuiApplication>
#include <QPainter>
#include <QScreen>

#include <stdexcept>
#include <sys/mman.h>
#include <unistd.h>

PagePicture::PagePicture(QQuickWindow& page)
    : page_(page) {
    watch(page);
    qApp->installEventFilter(this);
    placeWindow();
    page.show();
    page.requestActivate();
}

PagePicture::~PagePicture() { makeRoom({}); }

void PagePicture::resize(QSize pixels) {
    page_.resize(pixels);
    placeWindow();
}

void PagePicture::placeWindow() {
    // In the corner of the screen: a list that finds no room below its field then opens above it, inside the
    // picture.
    const QRect screen = page_.screen()->geometry();
    // right() and bottom() name the last pixel inside, hence the + 1: on a screen from 0 that is
    // 1920 wide, right() is 1919 and a page of 800 begins at 1120.
    page_.setPosition(screen.right() + 1 - page_.width(), screen.bottom() + 1 - page_.height());
}

bool PagePicture::eventFilter(QObject* object, QEvent* event) {
    auto* window = qobject_cast<QQuickWindow*>(object);
    if (!window || window == &page_)
        return false;
    if (event->type() == QEvent::Show && !lists_.contains(window) && window->parent() == &page_) {
        lists_ << window;
        watch(*window);
        // The new window took the keyboard, which the page then misses.
        QMetaObject::invokeMethod(&page_, &QWindow::requestActivate, Qt::QueuedConnection);
    } else if (event->type() == QEvent::Hide && lists_.removeOne(window)) {
        // Showing the window again connects it anew, so without this the connections would add up.
        disconnect(window, nullptr, this, nullptr);
        // A hidden window swaps no more frames, so the picture without it has to be asked for
        // here.
        drawSoon();
    }
    return false;
}

void PagePicture::watch(QQuickWindow& window) {
    connect(&window, &QQuickWindow::frameSwapped, this, &PagePicture::drawSoon);
}

void PagePicture::onTaken() {
    isTaken_ = true;
    if (isDue_)
        draw();
}

void PagePicture::drawSoon() {
    if (!isDue_ && isTaken_)
        QMetaObject::invokeMethod(this, &PagePicture::draw, Qt::QueuedConnection);
    // Set even while the client still reads: onTaken() then draws at once. It also keeps further
    // frames from queueing a second draw().
    isDue_ = true;
}

void PagePicture::draw() {
    if (!isDue_ || !isTaken_)
        return;
    isDue_ = false;
    const QImage page = page_.grabWindow();
    // isTaken_ stays true here, so the next swapped frame tries again.
    if (page.isNull())
        return;
    if (page.size() != picture_.size())
        makeRoom(page.size());
    QPainter painter(&picture_);
    // Replaces the old pixels instead of blending with them; the lists are then blended on top.
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.drawImage(QPoint(), page);
    painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
    for (const auto& list : std::as_const(lists_))
        if (list && list->isVisible())
            painter.drawImage(positionOf(*list), list->grabWindow());
    painter.end();
    isTaken_ = false;
    emit drawn(QStringLiteral("/proc/%1/fd/%2").arg(getpid()).arg(memory_), picture_.size());
}

void PagePicture::makeRoom(QSize size) {
    if (memory_ >= 0) {
        // bits() gives the mapped address only while no copy shares picture_, since it would
        // detach otherwise. An empty size just frees, as the destructor needs.
        munmap(picture_.bits(), size_t(picture_.sizeInBytes()));
        close(memory_);
        memory_ = -1;
        picture_ = {};
    }
    if (size.isEmpty())
        return;
    const size_t bytes = size_t(size.width()) * size_t(size.height()) * 4;
    memory_ = memfd_create("kivora page", MFD_CLOEXEC);
    void* const memory = memory_ >= 0 && ftruncate(memory_, off_t(bytes)) == 0
                             ? mmap(nullptr, bytes, PROT_READ | PROT_WRITE, MAP_SHARED, memory_, 0)
                             : MAP_FAILED;
    if (memory == MAP_FAILED)
        qFatal("No memory for the picture of a page");
    picture_ = QImage(static_cast<uchar*>(memory), size.width(), size.height(), QImage::Format_RGB32);
}

QQuickWindow& PagePicture::windowAt(QPointF point) const {
    for (const auto& list : lists_)
        if (list && QRectF(positionOf(*list), list->size()).contains(point))
            return *list;
    return page_;
}

QPointF PagePicture::positionOf(const QQuickWindow& window) const {
    return &window == &page_ ? QPointF() : window.position();
}
