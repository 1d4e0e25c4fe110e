#include "engine/engine_channel.h"
#include "platform/library/shared_library.h"
#include "platform/link_scheme/link_scheme.h"

#include <malloc.h>

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <thread>

namespace {
const KivoraEngineApi* loadEngine(const std::filesystem::path& library) {
    try {
        void* const entry = libraryFunction(loadLibrary(library.string()), "kivoraEngineApi");
        return reinterpret_cast<KivoraEngineApiFunction>(entry)(KIVORA_ENGINE_VERSION);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return nullptr;
    }
}

/// A clicked link has to find the profile and the service of this run.
std::vector<std::string> linkCommand(const std::filesystem::path& program) {
    std::vector<std::string> command;
    for (const std::string name : {"KIVORA_DATA_DIR", "KIVORA_API_ORIGIN"})
        if (const char* value = std::getenv(name.c_str()))
            command.push_back(name + "=" + value);
    if (!command.empty())
        command.insert(command.begin(), "env");
    command.push_back(program.string());
    return command;
}

void takeLinks(const std::vector<std::string>& command) {
    try {
        registerLinkScheme("kivora", command);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "Links to the client will not open it: %s\n", error.what());
    }
}
} // namespace

int main(int argc, char** argv) {
    // A film has many threads, and each would keep memory of its own once it is over.
    mallopt(M_ARENA_MAX, 2);
    const auto program = std::filesystem::read_symlink("/proc/self/exe");
    const KivoraEngineApi* api = loadEngine(program.parent_path() / "data/app.so");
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
    std::thread links(takeLinks, linkCommand(program));
    int exitCode = 0;
    {
        // The client draws its own title bar here, so there is no native one to darken.
        EngineChannel titleBar(*api, engine, "kivora/window_title_bar", [](const MethodCall& call) {
            return call.method == "setDarkMode" ? MethodReply::success() : MethodReply::notImplemented();
        });
        exitCode = api->run(engine);
    }
    links.join();
    api->destroy(engine);
    return exitCode;
}
