#include "engine/engine.h"
#include "engine/message_codec.h"
#include "host/windows/tests/audio_devices.h"
#include "host/windows/tests/record.h"

#include <windows.h>

#include <map>
#include <sstream>

/// An application library for tests of the host: it records what the host does and, told by WM_COPYDATA
/// to its view, does what an application does. Its first argument names what it does differently.
struct KivoraEngine {
    struct Handler {
        KivoraMessageHandler handle;
        void* context;
    };
    std::map<std::string, Handler> handlers;
    void (*quitCallback)(void*) = nullptr;
    void* quitContext = nullptr;
    void (*frameCallback)(void*) = nullptr;
    void* frameContext = nullptr;
    HWND view = nullptr;
    std::string difference;
};

namespace {
void callHost(KivoraEngine& engine, const std::string& channel, const std::string& method,
              const std::string& argument) {
    const std::string message = encodeCall({method, MessageValue::parse(argument)});
    const auto handler = engine.handlers.at(channel);
    const auto answer = [](void*, const char* bytes, size_t size) {
        record("answer " + (size ? std::string(bytes, size) : "not implemented"));
    };
    handler.handle(handler.context, message.data(), message.size(), answer, nullptr);
}

/// "frame", "quit", "device FLOW ROLE", or "call CHANNEL METHOD ARGUMENT".
void obey(KivoraEngine& engine, const std::string& order) {
    std::istringstream words(order);
    std::string action, channel, method, argument;
    words >> action;
    if (action == "frame") {
        record("frame");
        engine.frameCallback(engine.frameContext);
    } else if (action == "quit") {
        engine.quitCallback(engine.quitContext);
        record("asked to quit");
    } else if (action == "device") {
        int flow = 0, role = 0;
        words >> flow >> role;
        changeDefaultDevice(flow, role);
    } else if (action == "call") {
        words >> channel >> method >> std::ws;
        std::getline(words, argument);
        callHost(engine, channel, method, argument);
    }
}

LRESULT CALLBACK viewProcedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    if (message != WM_COPYDATA)
        return DefWindowProcW(window, message, wParam, lParam);
    const auto& data = *reinterpret_cast<const COPYDATASTRUCT*>(lParam);
    auto* engine = reinterpret_cast<KivoraEngine*>(GetWindowLongPtrW(window, GWLP_USERDATA));
    obey(*engine, {static_cast<const char*>(data.lpData), data.cbData});
    return TRUE;
}

KivoraEngine* create(const KivoraProject* project) {
    std::string line = "arguments";
    for (size_t index = 0; index < project->argumentCount; ++index)
        line += std::string("|") + project->arguments[index];
    record(line);
    std::puts("the application prints");
    std::fflush(stdout);
    const std::string difference = project->argumentCount ? project->arguments[0] : "";
    if (difference == "no-engine")
        return nullptr;
    if (difference == "with-device")
        installAudioDevices();
    auto* engine = new KivoraEngine;
    engine->difference = difference;
    return engine;
}

void destroy(KivoraEngine* engine) {
    record("engine destroyed");
    if (engine->view)
        DestroyWindow(engine->view);
    delete engine;
}

void* createView(KivoraEngine* engine, int32_t width, int32_t height) {
    if (engine->difference == "no-view")
        return nullptr;
    WNDCLASSW description{};
    description.lpfnWndProc = viewProcedure;
    description.lpszClassName = L"KivoraTestView";
    RegisterClassW(&description);
    engine->view = CreateWindowExW(0, L"KivoraTestView", L"", WS_CHILD | WS_VISIBLE, 0, 0, width, height,
                                   HWND_MESSAGE, nullptr, nullptr, nullptr);
    SetWindowLongPtrW(engine->view, GWLP_USERDATA, reinterpret_cast<LONG_PTR>(engine));
    return engine->view;
}

void onQuit(KivoraEngine* engine, void (*callback)(void*), void* context) {
    engine->quitCallback = callback;
    engine->quitContext = context;
}

void onNextFrame(KivoraEngine* engine, void (*callback)(void*), void* context) {
    engine->frameCallback = callback;
    engine->frameContext = context;
}

void forceRedraw(KivoraEngine*) { record("redraw"); }
void reloadSystemFonts(KivoraEngine*) { record("fonts reloaded"); }

/// Takes WM_APP for itself and leaves the rest to the host.
bool handleWindowMessage(KivoraEngine*, void*, uint32_t message, uintptr_t, intptr_t, intptr_t* result) {
    *result = 42;
    return message == WM_APP;
}

void setMessageHandler(KivoraEngine* engine, const char* channel, KivoraMessageHandler handler,
                       void* context) {
    record((handler ? "opened " : "closed ") + std::string(channel));
    engine->handlers[channel] = {handler, context};
}

void sendMessage(KivoraEngine*, const char* channel, const char* message, size_t size) {
    record(std::string(channel) + " " + decodeCall({message, size}).method);
}
} // namespace

const KivoraEngineApi* kivoraEngineApi(uint32_t) {
    static const KivoraEngineApi api{
        create,      destroy,     nullptr,           createView,          onQuit,
        onNextFrame, forceRedraw, reloadSystemFonts, handleWindowMessage, setMessageHandler,
        sendMessage};
    return &api;
}
