#include "engine/engine_channel.h"
#include "platform/crash_stack/crash_stack.h"
#include "platform/link_scheme/link_scheme.h"

#include <malloc.h>
#include <sys/mman.h>

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <memory>
#include <thread>

namespace {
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

void takeLinks(const std::vector<std::string>& command, const std::string& picture) {
    try {
        registerLinkScheme("kivora", command, picture);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "Links to the client will not open it: %s\n", error.what());
    }
}

/// To be called before the first thread starts.
void prepareHeap() {
    // A film has many threads, and each would keep memory of its own once it is over.
    mallopt(M_ARENA_MAX, 1);
    // The start fills more than this in small pieces. From large pages they come without thousands of
    // interruptions, which took a sixth of the time until the first picture.
    constexpr size_t size = 31 << 20;
    constexpr size_t largePage = 2 << 20;
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 32 << 20);
    void* const heap = std::malloc(size);
    void* begin = heap;
    size_t room = size;
    if (std::align(largePage, largePage, begin, room))
        madvise(begin, room, MADV_HUGEPAGE);
    std::free(heap);
    // Larger pieces go back to the system as soon as they are free.
    mallopt(M_MMAP_THRESHOLD, 64 << 10);
}
} // namespace

int main(int argc, char** argv) {
    prepareHeap();
    printStackOnCrash();
    const auto program = std::filesystem::read_symlink("/proc/self/exe");
    const KivoraEngineApi* api = kivoraEngineApi(KIVORA_ENGINE_VERSION);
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
    std::thread links(takeLinks, linkCommand(program), program.parent_path() / "data/ic_launcher.png");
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
