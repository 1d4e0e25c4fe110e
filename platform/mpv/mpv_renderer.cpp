#include "platform/mpv/mpv_renderer.h"

#include "platform/mpv/gl_window_part.h"
#include "platform/mpv/partial_frame.h"

#include <mpv/render_gl.h>

#include <QDeadlineTimer>
#include <QGuiApplication>
#include <QOpenGLContext>
#include <QOpenGLFunctions>
#include <QPointer>
#include <QQuickOpenGLUtils>
#include <QRunnable>
#include <QThread>
#include <QtGui/private/qrhi_p.h>
#include <QtQuick/private/qsgrendernode_p.h>

namespace {

/// The connection to the X server lets mpv keep pictures on the graphics card that decoded them.
void* nativeDisplay() {
    const auto* x11 = qGuiApp->nativeInterface<QNativeInterface::QX11Application>();
    return x11 ? x11->display() : nullptr;
}

/// Sends the picture here or nowhere. Only this thread knows for sure when there is a surface; without one
/// the player would give up the whole video track. Does not wait for the player, which may be busy for long
/// with a sound device that hangs.
void setOutput(mpv_handle* mpv, const char* output) {
    mpv_set_property_async(mpv, 0, "vo", MPV_FORMAT_STRING, &output);
    // libmpv 0.35 may stop reading a short file here; going to where it is starts it again.
    const char* goOn[] = {"seek", "0", "relative+exact", nullptr};
    mpv_command_async(mpv, 0, goOn);
}

/// A player that was told to send its picture nowhere, and what draws it until it has done so. One that is
/// busy must not hold up the window.
class LeavingPlayer {
public:
    LeavingPlayer(std::shared_ptr<mpv_handle> mpv, mpv_render_context* context)
        : mpv_(std::move(mpv))
        , context_(context)
        , openGl_(QOpenGLContext::currentContext())
        , asking_(mpv_create_weak_client(mpv_.get(), "picture")) {
        if (asking_)
            mpv_get_property_async(asking_, question, "vo", MPV_FORMAT_NODE);
    }

    /// False while the player is busy, and where its OpenGL context is not the current one.
    bool free(std::chrono::milliseconds patience) {
        if (!openGl_ || openGl_ != QOpenGLContext::currentContext() || !hasAnswered(patience))
            return false;
        if (context_)
            mpv_render_context_free(context_);
        // Before the answer this would wait for it.
        if (asking_)
            mpv_destroy(asking_);
        return true;
    }

    /// Has that window look again as soon as the player answers, though it draws nothing by then.
    void tellWhenFree(const QPointer<QQuickWindow>& window) {
        window_ = std::make_unique<QPointer<QQuickWindow>>(window);
        if (asking_)
            mpv_set_wakeup_callback(asking_, &LeavingPlayer::lookAgain, window_.get());
        // It may have answered just before.
        lookAgain(window_.get());
    }

    /// The same player is to be drawn here again. Null when this is another one, or elsewhere.
    mpv_render_context* takeBack(const std::shared_ptr<mpv_handle>& mpv) {
        const bool isHere = openGl_ && openGl_ == QOpenGLContext::currentContext();
        return mpv == mpv_ && isHere ? std::exchange(context_, nullptr) : nullptr;
    }

private:
    static constexpr quint64 question = 1;

    /// In a thread of the player's.
    static void lookAgain(void* window);

    bool hasAnswered(std::chrono::milliseconds patience) const {
        const QDeadlineTimer limit(patience);
        // Without a client the player is ending.
        while (asking_) {
            const mpv_event* event = mpv_wait_event(asking_, double(limit.remainingTime()) / 1000);
            if (event->reply_userdata == question)
                return true;
            if (event->event_id == MPV_EVENT_NONE && limit.hasExpired())
                return false;
        }
        return true;
    }

    std::shared_ptr<mpv_handle> mpv_;
    mpv_render_context* context_;
    QPointer<QOpenGLContext> openGl_;
    mpv_handle* asking_;
    /// Stays where it is when this is moved.
    std::unique_ptr<QPointer<QQuickWindow>> window_;
};

/// Those of this thread that have not answered yet. Never destroyed: a player may not end before what draws
/// it.
std::vector<LeavingPlayer>& leavingPlayers() {
    thread_local auto* const players = new std::vector<LeavingPlayer>;
    return *players;
}

void freeLeavingPlayers(std::chrono::milliseconds patience = {}) {
    std::erase_if(leavingPlayers(), [patience](LeavingPlayer& player) { return player.free(patience); });
}

void LeavingPlayer::lookAgain(void* window) {
    QMetaObject::invokeMethod(
        qGuiApp,
        [window = *static_cast<QPointer<QQuickWindow>*>(window)] {
            if (window)
                window->scheduleRenderJob(QRunnable::create([] { freeLeavingPlayers(); }),
                                          QQuickWindow::NoStage);
        },
        Qt::QueuedConnection);
}

void freeLater(LeavingPlayer player, const QPointer<QQuickWindow>& window) {
    leavingPlayers().push_back(std::move(player));
    leavingPlayers().back().tellWhenFree(window);
    // The last chance, and nobody looks at that window any more.
    QOpenGLContext* const openGl = QOpenGLContext::currentContext();
    if (openGl)
        QObject::connect(
            openGl, &QOpenGLContext::aboutToBeDestroyed, openGl,
            [] { freeLeavingPlayers(std::chrono::seconds(2)); }, Qt::DirectConnection);
}

mpv_render_context* takeBackContext(const std::shared_ptr<mpv_handle>& mpv) {
    for (LeavingPlayer& player : leavingPlayers())
        if (mpv_render_context* const context = player.takeBack(mpv))
            return context;
    return nullptr;
}

/// While this is on, OpenGL neither draws nor clears.
constexpr GLenum rasterizerDiscard = 0x8C89;

} // namespace

void MpvFrameNews::notePicture() { pictureAt_ = std::chrono::steady_clock::now().time_since_epoch(); }

bool MpvFrameNews::isCarrying() const {
    // Those of most films come every 42 ms.
    constexpr std::chrono::milliseconds often(60);
    return std::chrono::steady_clock::now().time_since_epoch() - pictureAt_.load() < often;
}

MpvRenderer::MpvRenderer(std::shared_ptr<MpvFrameNews> news, QQuickWindow* window)
    : news_(std::move(news))
    , window_(window) {
    news_->renderer = this;
    swap_ = QObject::connect(
        window, &QQuickWindow::frameSwapped, news_.get(), [this] { swapped(); }, Qt::DirectConnection);
}

MpvRenderer::~MpvRenderer() {
    QObject::disconnect(swap_);
    // The next one may be there already.
    if (news_->renderer == this)
        news_->renderer = nullptr;
    news_->isAlone = false;
    release();
}

void MpvRenderer::synchronize(std::shared_ptr<mpv_handle> player, bool isKnownDrawable, QSizeF size,
                              const PicturePlace& picture, const QRectF& passengers) {
    size_ = size;
    picture_ = picture;
    passengers_ = passengers;
    wanted_ = std::move(player);
    if (context_ && wanted_ == mpv_ && !isKnownDrawable)
        tell(true);
}

void MpvRenderer::show(std::shared_ptr<mpv_handle> mpv) {
    if (mpv == mpv_)
        return;
    release();
    mpv_ = std::move(mpv);
    if (!mpv_)
        return;
    mpv_opengl_init_params openGl{.get_proc_address = openGlFunction, .get_proc_address_ctx = nullptr};
    mpv_render_param parameters[] = {
        {MPV_RENDER_PARAM_API_TYPE, const_cast<char*>(MPV_RENDER_API_TYPE_OPENGL)},
        {MPV_RENDER_PARAM_OPENGL_INIT_PARAMS, &openGl},
        {MPV_RENDER_PARAM_INVALID, nullptr},
        {MPV_RENDER_PARAM_INVALID, nullptr},
    };
    if (void* display = nativeDisplay())
        parameters[2] = {MPV_RENDER_PARAM_X11_DISPLAY, display};
    context_ = takeBackContext(mpv_);
    if (const int result = context_ ? 0 : mpv_render_context_create(&context_, mpv_.get(), parameters);
        result < 0) {
        qWarning("The video cannot be drawn: %s", mpv_error_string(result));
        context_ = nullptr;
        return;
    }
    mpv_render_context_set_update_callback(
        context_,
        [](void* news) {
            auto* const told = static_cast<MpvFrameNews*>(news);
            told->isPictureNew = true;
            QMetaObject::invokeMethod(told, &MpvFrameNews::frameWanted, Qt::QueuedConnection);
        },
        news_.get());
    setOutput(mpv_.get(), "libmpv");
    // Where windows are drawn by the UI thread, Qt runs a job at once and holds a lock that painting needs.
    hasPartialFrames_ = QThread::currentThread() != qGuiApp->thread() && canPaintPartialFrames();
    tell(true);
}

void MpvRenderer::tell(bool drawable) {
    QMetaObject::invokeMethod(
        news_.get(), [news = news_.get(), mpv = mpv_.get(), drawable] { emit news->drawable(mpv, drawable); },
        Qt::QueuedConnection);
}

void MpvRenderer::setCovering(bool isCovering) {
    if (std::exchange(isCovering_, isCovering) != isCovering)
        QMetaObject::invokeMethod(
            news_.get(), [news = news_.get(), isCovering] { emit news->coveringChanged(isCovering); },
            Qt::QueuedConnection);
}

void MpvRenderer::release() {
    setCovering(false);
    if (context_) {
        mpv_render_context_set_update_callback(context_, nullptr, nullptr);
        setOutput(mpv_.get(), "null");
        tell(false);
        freeLeavingPlayers();
        LeavingPlayer leaving(mpv_, context_);
        if (!leaving.free(std::chrono::milliseconds(50)))
            freeLater(std::move(leaving), window_);
        context_ = nullptr;
    }
    mpv_.reset();
    lastPicture_ = {};
}

QSGRenderNode::StateFlags MpvRenderer::changedStates() const {
    return DepthState | StencilState | ScissorState | ColorState | BlendState | CullState | ViewportState |
           RenderTargetState;
}

void MpvRenderer::prepare() {
    // What Qt 6.4 says about the place holds no longer than this call, and what it says about clipping while
    // it draws is wrong for the first node of a window.
    place_ = *matrix();
    visible_ = place_.mapRect(rect());
    for (const QSGClipNode* clip = clipList(); clip; clip = clip->clipList())
        visible_ &= clip->matrix() ? clip->matrix()->mapRect(clip->clipRect()) : clip->clipRect();
    // The film covers all that is painted: neither the window's ground nor any item below is needed.
    if (isPaintingAlone_)
        QOpenGLContext::currentContext()->functions()->glEnable(rasterizerDiscard);
}

void MpvRenderer::render(const RenderState* state) {
    if (isPaintingAlone_)
        QOpenGLContext::currentContext()->functions()->glDisable(rasterizerDiscard);
    // Not while synchronizing: the UI thread waits then, and mpv may take a moment.
    show(wanted_);
    // A picture is there or not; it comes at the end of a page that fades in.
    if (context_ && inheritedOpacity() > 0.5)
        draw(*state);
    setCovering(context_ && inheritedOpacity() == 1);
}

void MpvRenderer::showAlone() {
    // Else the window was painted since, with this picture.
    if (!news_->isPictureNew)
        return;
    if (news_->isAlone && isCovering_ && paintAlone())
        return swapped();
    news_->isAlone = false;
    QMetaObject::invokeMethod(news_.get(), &MpvFrameNews::frameWanted, Qt::QueuedConnection);
}

bool MpvRenderer::paintAlone() {
    QRectF painted = rect();
    if (isPicturePlaceKnown()) {
        const QSizeF whole = picture_.whole;
        painted = QTransform::fromScale(size_.width() / whole.width(), size_.height() / whole.height())
                      .mapRect(QRectF(picture_.picture));
    }
    const QRectF withPassengers = QRectF((painted | passengers_).toAlignedRect()) & rect();
    isGroundHidden_ = isPicturePlaceKnown() && painted.contains(passengers_);
    if (!isGroundHidden_)
        painted = withPassengers;
    isPaintingAlone_ = true;
    const bool isPainted = paintPartialFrame(*window_, place_.mapRect(painted));
    isPaintingAlone_ = false;
    return isPainted;
}

void MpvRenderer::draw(const RenderState& state) {
    const QSize target = QSGRenderNodePrivate::get(this)->m_rt.rt->pixelSize();
    const QMatrix4x4& toTarget = *state.projectionMatrix();
    const auto pixels = [&](const QRectF& area) {
        const QRectF place = toTarget.mapRect(area);
        const auto pixel = [](double place, int size) { return qRound((place + 1) / 2 * size); };
        const QPoint from(pixel(place.left(), target.width()), pixel(place.top(), target.height()));
        const QPoint to(pixel(place.right(), target.width()), pixel(place.bottom(), target.height()));
        return QRect(from, to - QPoint(1, 1));
    };
    const QRect part = pixels(place_.mapRect(rect()));
    const QRect visible = pixels(visible_) & part;
    // Windows count from below, textures from above.
    int isFlipped = toTarget(1, 1) < 0;
    if (visible.isEmpty())
        return;

    auto* gl = QOpenGLContext::currentContext()->functions();
    int framebuffer = 0;
    gl->glGetIntegerv(GL_FRAMEBUFFER_BINDING, &framebuffer);
    QQuickOpenGLUtils::resetOpenGLState();
    const std::tuple place(framebuffer, part, isFlipped);
    freeLeavingPlayers();
    const bool isNew = news_->isPictureNew.exchange(false) || std::exchange(lastTarget_, place) != place;
    if (isNew && hasPartialFrames_)
        news_->notePicture();
    if (isNew)
        wasMovingBefore_ = std::exchange(isMoving_, false);
    else
        isMoving_ = true;
    news_->isAlone = hasPartialFrames_ && !(isMoving_ && wasMovingBefore_);
    const bool isWorthKeeping = std::exchange(isDrawnAgain_, !isNew) || !isNew;
    if (!isNew && lastPicture_.showAgain(unsigned(framebuffer), visible)) {
        gl->glBindFramebuffer(GL_FRAMEBUFFER, GLuint(framebuffer));
        return;
    }
    {
        const GlWindowPart window(unsigned(framebuffer), part, visible, isPaintingAlone_ && isGroundHidden_);
        mpv_opengl_fbo fbo{.fbo = framebuffer, .w = part.width(), .h = part.height()};
        // Waiting for the exact moment would hold up the whole window.
        int wait = 0;
        mpv_render_param parameters[] = {
            {MPV_RENDER_PARAM_OPENGL_FBO, &fbo},
            {MPV_RENDER_PARAM_FLIP_Y, &isFlipped},
            {MPV_RENDER_PARAM_BLOCK_FOR_TARGET_TIME, &wait},
            {MPV_RENDER_PARAM_INVALID, nullptr},
        };
        mpv_render_context_render(context_, parameters);
    }
    QQuickOpenGLUtils::resetOpenGLState();
    if (isWorthKeeping)
        lastPicture_.keep(unsigned(framebuffer), visible);
    else
        lastPicture_.forget();
    gl->glBindFramebuffer(GL_FRAMEBUFFER, GLuint(framebuffer));
    drawn_ = true;
}

void MpvRenderer::swapped() {
    if (!std::exchange(drawn_, false) || !context_)
        return;
    mpv_render_context_report_swap(context_);
}
