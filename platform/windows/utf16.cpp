/*
 * Converts between UTF-8 and UTF-16, each time measuring first and then filling a string of that
 * size.
 */
#include "platform/windows/utf16.h"

#include <windows.h>

std::string ToUtf8(const wchar_t* text) {
    if (!text)
        return {};
    const int size =
        WideCharToMultiByte(CP_UTF8, WC_ERR_INVALID_CHARS, text, -1, nullptr, 0, nullptr, nullptr);
    // With -1 the size includes the final zero: "a" gives 2, an empty text 1 and invalid UTF-16 0.
    if (size < 2)
        return {};
    std::string result(size_t(size - 1), '\0');
    const int written = WideCharToMultiByte(CP_UTF8, WC_ERR_INVALID_CHARS, text, int(wcslen(text)),
                                            result.data(), size - 1, nullptr, nullptr);
    return written ? result : std::string();
}

std::wstring toWide(const std::string& text) {
    // The length is passed, so no final zero is counted.
    const int size = MultiByteToWideChar(CP_UTF8, 0, text.data(), int(text.size()), nullptr, 0);
    std::wstring result(size_t(size), L'\0');
    MultiByteToWideChar(CP_UTF8, 0, text.data(), int(text.size()), result.data(), size);
    return result;
}
