/// The boundary between a host (the executable with its native window) and the application library
/// ("data/app.so" beside it). The library exports one function, `kivoraEngineApi`, and nothing else.
///
/// Everything here belongs to the thread that called `create`, and every callback arrives on it. Texts
/// are UTF-8; the callee copies what it wants to keep.
#pragma once

#include <stdbool.h>
#include <stddef.h>
#include <stdint.h>

#ifdef __cplusplus
extern "C" {
#endif

#define KIVORA_ENGINE_VERSION 3u

#ifdef _WIN32
#define KIVORA_ENGINE_EXPORT __declspec(dllexport)
#else
#define KIVORA_ENGINE_EXPORT __attribute__((visibility("default")))
#endif

typedef struct KivoraEngine KivoraEngine;

/// What the engine starts with. Relative paths are resolved against the executable's folder.
typedef struct KivoraProject {
    const char* assetsFolder;
    const char* icuDataFile;
    const char* applicationLibrary;
    const char* entryPoint; ///< empty: the library's own
    const char* const* arguments;
    size_t argumentCount;
    int32_t options[3]; ///< 0: the engine's defaults
} KivoraProject;

/// Takes the answer to one message. An empty answer says that the method is not known.
typedef void (*KivoraReply)(void* context, const char* answer, size_t size);

/// Receives the messages of one channel and calls `reply` exactly once: before it returns, or later on the
/// same thread and before `destroy`. The message is only there until it returns.
typedef void (*KivoraMessageHandler)(void* context, const char* message, size_t size, KivoraReply reply,
                                     void* replyContext);

typedef struct KivoraEngineApi {
    /// Null when the engine cannot start. Nothing is visible yet.
    KivoraEngine* (*create)(const KivoraProject* project);
    /// Stops the application and releases all of it.
    void (*destroy)(KivoraEngine* engine);

    /// For hosts without a window of their own: shows the application's and returns its exit code once
    /// the last one is closed.
    int (*run)(KivoraEngine* engine);

    /// For hosts with a window: starts the application in a view of that many pixels and returns the
    /// native window to embed, or null. The host's message loop then drives the application.
    void* (*createView)(KivoraEngine* engine, int32_t width, int32_t height);
    /// Calls back when the application wants to end: its close button, an update, a second start. The host
    /// then ends its own loop, but never within the callback, which the application still returns from.
    void (*onQuit)(KivoraEngine* engine, void (*callback)(void* context), void* context);
    /// Calls back once, after the next frame was drawn.
    void (*onNextFrame)(KivoraEngine* engine, void (*callback)(void* context), void* context);
    void (*forceRedraw)(KivoraEngine* engine);
    void (*reloadSystemFonts)(KivoraEngine* engine);
    /// Offers a message of the top-level window. True when it was handled; `result` is then its result.
    bool (*handleWindowMessage)(KivoraEngine* engine, void* window, uint32_t message, uintptr_t wParam,
                                intptr_t lParam, intptr_t* result);

    /// Receives what the application sends on a channel; a null handler ends that. Messages are delivered
    /// from the event loop, so one sent during the start finds the handlers that the host adds after it.
    void (*setMessageHandler)(KivoraEngine* engine, const char* channel, KivoraMessageHandler handler,
                              void* context);
    /// Sends to the application, which does not answer.
    void (*sendMessage)(KivoraEngine* engine, const char* channel, const char* message, size_t size);
} KivoraEngineApi;

/// The library's only exported function. Null when it does not speak that version.
KIVORA_ENGINE_EXPORT const KivoraEngineApi* kivoraEngineApi(uint32_t version);
typedef const KivoraEngineApi* (*KivoraEngineApiFunction)(uint32_t version);

#ifdef __cplusplus
}
#endif
