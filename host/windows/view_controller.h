#pragma once

#include "engine/engine.h"
#include "host/windows/engine_project.h"

#include <windows.h>

/// Loads the application library and owns the engine with its one view. Main thread.
class ViewController {
public:
    /// Takes the view's size in pixels. Without a view it holds nothing that is of use.
    ViewController(int width, int height, const EngineProject& project);
    ~ViewController();
    ViewController(const ViewController&) = delete;
    ViewController& operator=(const ViewController&) = delete;

    const KivoraEngineApi& Api() const { return *api_; }
    KivoraEngine* Engine() const { return engine_; }
    HWND View() const { return view_; }

private:
    const KivoraEngineApi* api_ = nullptr;
    KivoraEngine* engine_ = nullptr;
    HWND view_ = nullptr;
};
