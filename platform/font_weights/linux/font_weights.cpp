#include "platform/font_weights/font_weights.h"

#include <fontconfig/fontconfig.h>

void keepRegularAndBold(const std::string& family) {
    std::string rules = "<fontconfig><selectfont>";
    for (const char* weight :
         {"thin", "extralight", "light", "demilight", "medium", "demibold", "extrabold", "black"})
        rules += "<rejectfont><pattern><patelt name=\"family\"><string>" + family +
                 "</string></patelt><patelt name=\"weight\"><const>" + weight +
                 "</const></patelt></pattern></rejectfont>";
    rules += "</selectfont></fontconfig>";
    FcConfig* config = FcInitLoadConfig();
    FcConfigParseAndLoadFromMemory(config, reinterpret_cast<const FcChar8*>(rules.c_str()), FcTrue);
    FcConfigSetCurrent(config);
    FcConfigDestroy(config);
}
