#include "host/windows/view_controller.h"

#include "platform/windows/utf16.h"

#include <cstdio>
#include <filesystem>

namespace {
std::filesystem::path ExecutableFolder() {
    std::wstring path(32768, L'\0');
    path.resize(GetModuleFileNameW(nullptr, path.data(), DWORD(path.size())));
    return std::filesystem::path(path).parent_path();
}

const KivoraEngineApi* FindApi(HMODULE library) {
    const FARPROC address = library ? GetProcAddress(library, "kivoraEngineApi") : nullptr;
    return address ? reinterpret_cast<KivoraEngineApiFunction>(reinterpret_cast<void*>(address))(
                         KIVORA_ENGINE_VERSION)
                   : nullptr;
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
    // The libraries that the application needs lie beside it.
    library_ = LoadLibraryExW(path.c_str(), nullptr,
                              LOAD_LIBRARY_SEARCH_DLL_LOAD_DIR | LOAD_LIBRARY_SEARCH_DEFAULT_DIRS);
    api_ = FindApi(library_);
    engine_ = api_ ? CreateEngine(*api_, project) : nullptr;
    view_ = engine_ ? static_cast<HWND>(api_->createView(engine_, width, height)) : nullptr;
    if (!view_)
        std::fputs("Failed to create view controller.\n", stderr);
}

ViewController::~ViewController() {
    if (engine_)
        api_->destroy(engine_);
    // The library stays loaded: threads of the libraries it uses may still be on their way out.
}
