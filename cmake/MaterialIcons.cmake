# The two sets of Material icons, as files that modules can put into their resources: the filled one of the
# system, the outlined one from its npm package, unpacked once for each build folder, so that no start has to
# unpack it.

set(KIVORA_ICONS_FILLED
    /usr/share/fonts/truetype/material-design-icons-iconfont/MaterialIcons-Regular.ttf)
kivora_npm_package(package @fontsource/material-icons-outlined 5.3.0)
set(packed ${package}/files/material-icons-outlined-latin-400-normal.woff2)
string(REPLACE .woff2 .ttf KIVORA_ICONS_OUTLINED ${packed})

if(NOT EXISTS ${KIVORA_ICONS_OUTLINED})
    execute_process(COMMAND woff2_decompress ${packed} RESULT_VARIABLE result)
    if(NOT result EQUAL 0)
        message(FATAL_ERROR "woff2_decompress could not unpack ${packed}: ${result}")
    endif()
endif()
foreach(file ${KIVORA_ICONS_FILLED} ${KIVORA_ICONS_OUTLINED})
    if(NOT EXISTS ${file})
        message(FATAL_ERROR "Missing: ${file}")
    endif()
endforeach()
