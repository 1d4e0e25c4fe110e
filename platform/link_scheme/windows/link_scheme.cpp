#include "platform/link_scheme/link_scheme.h"

#include "platform/windows/utf16.h"

#include <windows.h>

#include <stdexcept>

namespace {

void setText(const std::wstring& key, const wchar_t* name, const std::wstring& value) {
    const LSTATUS status = RegSetKeyValueW(HKEY_CURRENT_USER, key.c_str(), name, REG_SZ, value.c_str(),
                                           DWORD((value.size() + 1) * sizeof(wchar_t)));
    if (status != ERROR_SUCCESS)
        throw std::runtime_error("the registry refuses it: " + std::to_string(status));
}

} // namespace

void registerLinkScheme(const std::string& scheme, const std::vector<std::string>& command,
                        const std::string&) {
    const std::wstring key = L"Software\\Classes\\" + toWide(scheme);
    std::wstring line;
    for (const std::string& word : command)
        line += L'"' + toWide(word) + L"\" ";
    setText(key, nullptr, L"URL:Kivora");
    setText(key, L"URL Protocol", L"");
    setText(key + L"\\shell\\open\\command", nullptr, line + L"\"%1\"");
}
