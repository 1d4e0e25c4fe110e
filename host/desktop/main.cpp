#include "engine/engine_channel.h"

#include <dlfcn.h>
#include <malloc.h>

#include <cstdio>
#include <filesystem>

namespace {
const KivoraEngineApi* loadEngine(const std::filesystem::path& library) {
    void* handle = dlopen(library.c_str(), RTLD_NOW | RTLD_LOCAL);
    auto* entry =
        handle ? reinterpret_cast<KivoraEngineApiFunction>(dlsym(handle, "kivoraEngineApi")) : nullptr;
    if (!entry)
        std::fprintf(stderr, "%s\n", dlerror());
    return entry ? entry(KIVORA_ENGINE_VERSION) : nullptr;
}
} // namespace

int main(int argc, char** argv) {
    // A film has many threads, and each would keep memory of its own once it is over.
    mallopt(M_ARENA_MAX, 2);
    const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    const KivoraEngineApi* api = loadEngine(folder / "data/app.so");
    KivoraProject project{.assetsFolder = "data/assets",
                          .icuDataFile = "data/icudtl.dat",
                          .applicationLibrary = "data/app.so",
                          .entryPoint = "",
                          .arguments = argv + 1,
                          .argumentCount = argc > 0 ? size_t(argc - 1) : 0,
                          .options = {}};
    KivoraEngine* engine = api ? api->create(&project) : nullptr;
    if (!engine) {
        std::fputs("The application library could not be started.\n", stderr);
        return 1;
    }
    int exitCode = 0;
    {
        // The client draws its own title bar here, so there is no native one to darken.
        EngineChannel titleBar(*api, engine, "kivora/window_title_bar", [](const MethodCall& call) {
            return call.method == "setDarkMode" ? MethodReply::success() : MethodReply::notImplemented();
        });
        exitCode = api->run(engine);
    }
    api->destroy(engine);
    return exitCode;
}
