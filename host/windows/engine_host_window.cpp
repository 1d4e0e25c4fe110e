/*
 * Joins the program's window to the engine that draws in it. Creation builds the controller at the
 * size of the client area, attaches its view, sets the engine's callbacks and then opens the
 * channels; teardown goes the other way. In between, window messages are offered to the engine
 * before the window handles them itself.
 */
#include "host/windows/engine_host_window.h"

#include "host/windows/title_bar_theme.h"

EngineHostWindow::EngineHostWindow(EngineProject project)
    : project_(std::move(project)) {}

// Teardown may already have run by now; resetting empty pointers does nothing, so a second pass
// does no harm.
EngineHostWindow::~EngineHostWindow() { OnTeardown(); }

bool EngineHostWindow::OnCreate() {
    if (!Win32Window::OnCreate())
        return false;
    const RECT area = ClientRect();
    controller_ = std::make_unique<ViewController>(area.right - area.left, area.bottom - area.top, project_);
    if (!controller_->View())
        return false;
    const KivoraEngineApi& api = controller_->Api();
    KivoraEngine* engine = controller_->Engine();
    AttachContent(controller_->View());
    // The close is posted, not sent, so the engine's callback returns before the window and the
    // engine under it are taken down.
    api.onQuit(
        engine,
        [](void* self) { PostMessageW(static_cast<EngineHostWindow*>(self)->Handle(), WM_CLOSE, 0, 0); },
        this);
    api.onNextFrame(
        engine, [](void* self) { static_cast<EngineHostWindow*>(self)->ShowNormal(); }, this);
    // Asked for after the callback is set, so the frame that it brings is one that shows the
    // window.
    api.forceRedraw(engine);

    titleBarChannel_ =
        std::make_unique<EngineChannel>(api, engine, "kivora/window_title_bar",
                                        [this](const MethodCall& call) { return HandleTitleBarCall(call); });
    audioOutputChannel_ = std::make_unique<AudioOutputChannel>(api, engine, Handle());
    return true;
}

void EngineHostWindow::OnTeardown() {
    // Reverse order of creation: both channels were built on the engine's interface, which the
    // controller provides.
    audioOutputChannel_.reset();
    titleBarChannel_.reset();
    controller_.reset();
}

LRESULT EngineHostWindow::HandleMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    // Null before OnCreate has built it and again after OnTeardown, while messages can still
    // arrive.
    if (controller_ && controller_->Engine()) {
        const KivoraEngineApi& api = controller_->Api();
        intptr_t result = 0;
        if (api.handleWindowMessage(controller_->Engine(), window, message, wParam, lParam, &result))
            return result;
        // Handling it may have closed the window.
        if (message == WM_FONTCHANGE && controller_)
            api.reloadSystemFonts(controller_->Engine());
    }
    // A message posted earlier can arrive when the channel is already gone; it then ends here
    // without effect.
    if (message == kDefaultOutputChangedMessage) {
        if (audioOutputChannel_)
            audioOutputChannel_->NotifyDefaultOutputChanged();
        return 0;
    }
    return Win32Window::HandleMessage(window, message, wParam, lParam);
}

MethodReply EngineHostWindow::HandleTitleBarCall(const MethodCall& call) {
    if (call.method != "setDarkMode")
        return MethodReply::notImplemented();
    // Nothing is converted: null and the number 1 are refused like any other value that is not a
    // boolean.
    if (!call.argument.is_boolean())
        return MethodReply::error("bad_args", "setDarkMode 需要一个 bool 参数");
    SetTitleBarDarkOverride(call.argument.get<bool>(), Handle());
    return MethodReply::success();
}
