#pragma once

#include <string>

/// Text as the client keeps it from text as Windows gives it. Empty for none, and for a text that is not
/// valid UTF-16: half a character is never passed on.
std::string ToUtf8(const wchar_t* text);

/// Text for Windows. Broken UTF-8 becomes the replacement character.
std::wstring toWide(const std::string& text);
