#pragma once

#include <windows.h>

#include <string>

/// The top-level window of the program: created hidden at the scale of its monitor, with one child window
/// as its content. Owned by the entry point; everything here belongs to the thread of the message loop.
class Win32Window {
public:
    Win32Window();
    virtual ~Win32Window();
    Win32Window(const Win32Window&) = delete;
    Win32Window& operator=(const Win32Window&) = delete;

    /// Takes logical pixels, 96 to the inch. False when there is no window or `OnCreate` refused it.
    bool Open(const std::wstring& title, POINT origin, SIZE size);
    /// True when the window was visible before.
    bool ShowNormal();
    void Teardown();

    HWND Handle() const { return window_; }
    RECT ClientRect() const;
    void SetQuitOnDestroy(bool quit) { quitOnDestroy_ = quit; }
    void AttachContent(HWND content);

protected:
    virtual LRESULT HandleMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
    virtual bool OnCreate() { return true; }
    virtual void OnTeardown() {}

private:
    static LRESULT CALLBACK ClassWindowProc(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
    void FillWithContent();

    bool quitOnDestroy_ = false;
    HWND window_ = nullptr;
    HWND content_ = nullptr;
};
