#include "host/windows/view_controller.h"

#include "platform/library/shared_library.h"
#include "platform/windows/utf16.h"

#include <cstdio>
#include <exception>
#include <filesystem>

namespace {
std::filesystem::path ExecutableFolder() {
    std::wstring path(32768, L'\0');
    path.resize(GetModuleFileNameW(nullptr, path.data(), DWORD(path.size())));
    return std::filesystem::path(path).parent_path();
}

/// The library stays loaded: threads of the libraries it uses may still be on their way out at the end.
const KivoraEngineApi* LoadApi(const std::string& path) {
    try {
        void* const entry = libraryFunction(loadLibrary(path), "kivoraEngineApi");
        return reinterpret_cast<KivoraEngineApiFunction>(entry)(KIVORA_ENGINE_VERSION);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return nullptr;
    }
}

KivoraEngine* CreateEngine(const KivoraEngineApi& api, const EngineProject& project) {
    std::vector<const char*> arguments;
    for (const std::string& argument : project.arguments)
        arguments.push_back(argument.c_str());
    KivoraProject start{project.assetsFolder.c_str(),
                        project.icuDataFile.c_str(),
                        project.applicationLibrary.c_str(),
                        project.entryPoint.c_str(),
                        arguments.data(),
                        arguments.size(),
                        {project.options[0], project.options[1], project.options[2]}};
    return api.create(&start);
}
} // namespace

ViewController::ViewController(int width, int height, const EngineProject& project) {
    const auto path = ExecutableFolder() / toWide(project.applicationLibrary);
    api_ = LoadApi(ToUtf8(path.c_str()));
    engine_ = api_ ? CreateEngine(*api_, project) : nullptr;
    view_ = engine_ ? static_cast<HWND>(api_->createView(engine_, width, height)) : nullptr;
    if (!view_)
        std::fputs("Failed to create view controller.\n", stderr);
}

ViewController::~ViewController() {
    if (engine_)
        api_->destroy(engine_);
}
