#pragma once

#include "engine/engine_channel.h"
#include "host/windows/audio_output_channel.h"
#include "host/windows/engine_project.h"
#include "host/windows/view_controller.h"
#include "host/windows/win32_window.h"

#include <memory>

/// The program's window with the running application in it. It appears with the first frame.
class EngineHostWindow : public Win32Window {
public:
    explicit EngineHostWindow(EngineProject project);
    ~EngineHostWindow() override;

protected:
    LRESULT HandleMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam) override;
    bool OnCreate() override;
    void OnTeardown() override;

private:
    MethodReply HandleTitleBarCall(const MethodCall& call);

    EngineProject project_;
    // The channels speak through the engine, so they come after it and go before it.
    std::unique_ptr<ViewController> controller_;
    std::unique_ptr<EngineChannel> titleBarChannel_;
    std::unique_ptr<AudioOutputChannel> audioOutputChannel_;
};
