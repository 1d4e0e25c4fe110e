#include "platform/link_scheme/link_scheme.h"

#include <gio/gdesktopappinfo.h>

#include <algorithm>
#include <cctype>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <memory>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

/// One word of the "Exec" line, which is read by three sets of rules in turn. Small desktops read it by a
/// simpler one, which knows no quotes: a plain word goes without.
std::string quoted(const std::string& word) {
    const auto isPlain = [](unsigned char letter) {
        return std::isalnum(letter) || std::strchr("/._-:=+,@", letter);
    };
    if (!word.empty() && std::ranges::all_of(word, isPlain))
        return word;
    std::string text = "\"";
    for (const char letter : word) {
        if (letter == '\\')
            text += "\\\\\\";
        else if (letter == '"' || letter == '`' || letter == '$')
            text += "\\\\";
        else if (letter == '%')
            text += '%';
        text += letter;
    }
    return text + '"';
}

std::string entry(const std::string& scheme, const std::string& type, const std::vector<std::string>& command,
                  const std::string& picture) {
    std::string text = "[Desktop Entry]\nType=Application\nName=Kivora\nNoDisplay=true\nExec=";
    for (const std::string& word : command)
        text += quoted(word) + ' ';
    text += "%u\nIcon=";
    for (const char letter : picture)
        text += letter == '\\' ? "\\\\" : std::string(1, letter);
    // Who clicks a link may come to the front, and the window that opens belongs to this entry.
    return text + "\nStartupNotify=true\nStartupWMClass=" + scheme + "\nMimeType=" + type + ";\n";
}

std::string contentOf(const fs::path& path) {
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
}

void check(bool isDone, GError* error) {
    const std::unique_ptr<GError, decltype(&g_error_free)> owned(error, &g_error_free);
    if (!isDone)
        throw std::runtime_error(error ? error->message : "the system refuses it");
}

} // namespace

void registerLinkScheme(const std::string& scheme, const std::vector<std::string>& command,
                        const std::string& picture) {
    const std::string type = "x-scheme-handler/" + scheme;
    const fs::path path = fs::path(g_get_user_data_dir()) / "applications" / (scheme + "-links.desktop");
    const std::string text = entry(scheme, type, command, picture);
    if (contentOf(path) == text)
        return;
    fs::create_directories(path.parent_path());
    GError* error = nullptr;
    check(g_file_set_contents(path.c_str(), text.data(), gssize(text.size()), &error), error);
    const std::unique_ptr<GDesktopAppInfo, decltype(&g_object_unref)> program(
        g_desktop_app_info_new_from_filename(path.c_str()), &g_object_unref);
    check(program && g_app_info_set_as_default_for_type(G_APP_INFO(program.get()), type.c_str(), &error),
          error);
}
