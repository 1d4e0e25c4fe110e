#include "platform/font_weights/font_weights.h"

// The Chinese font there has no others.
void keepRegularAndBold(const std::string&) {}
