# The two sets of Material icons, as files that modules can put into their resources: the filled one of the
# system, the outlined one from its npm package, fetched and unpacked once for each build folder, so that no
# start has to unpack it.

set(KIVORA_ICONS_FILLED
    /usr/share/fonts/truetype/material-design-icons-iconfont/MaterialIcons-Regular.ttf)
set(package @fontsource/material-icons-outlined)
set(packed
    ${CMAKE_BINARY_DIR}/npm/node_modules/${package}/files/material-icons-outlined-latin-400-normal.woff2)
string(REPLACE .woff2 .ttf KIVORA_ICONS_OUTLINED ${packed})

if(NOT EXISTS ${packed})
    message(STATUS "Fetching the outlined icons")
    execute_process(
        COMMAND npm install --prefix ${CMAKE_BINARY_DIR}/npm --no-save --no-package-lock --no-audit --no-fund
                ${package}@5.3.0
        OUTPUT_VARIABLE output ERROR_VARIABLE output RESULT_VARIABLE result)
    if(NOT result EQUAL 0 OR NOT EXISTS ${packed})
        message(FATAL_ERROR "npm could not fetch ${package}: ${output}")
    endif()
endif()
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
