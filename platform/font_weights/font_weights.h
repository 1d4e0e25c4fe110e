#pragma once

#include <string>

/// Draws a font that has many weights with its regular and its bold one only. Each further weight of a
/// Chinese font costs some 8 MB and 10 ms. To be called before the first font is looked up.
void keepRegularAndBold(const std::string& family);
