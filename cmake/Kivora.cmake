# The few functions that every folder's CMakeLists.txt is written with.

option(KIVORA_SANITIZE "Build with the address and undefined-behaviour sanitizers" OFF)

add_compile_options(-Wall -Wextra -Wno-missing-field-initializers)
set(CMAKE_CXX_FLAGS_DEBUG "-O0 -g1")
set(CMAKE_CXX_FLAGS_RELEASE "-O2")
if(KIVORA_SANITIZE)
    add_compile_options(-fsanitize=address,undefined -fno-omit-frame-pointer)
    add_link_options(-fsanitize=address,undefined)
endif()

find_program(KIVORA_MOLD mold)
if(KIVORA_MOLD)
    add_link_options(-fuse-ld=mold)
endif()

set(CMAKE_AUTOMOC ON)
set(QT_QML_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/qml)

# One precompiled header for all: most files need the same few heavy headers. It is made without
# Qt's per-module definitions, so that every target may use it whatever it links.
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/precompiled.cpp CONTENT "// see cmake/Kivora.cmake\n")
add_library(kivora_precompiled STATIC ${CMAKE_BINARY_DIR}/precompiled.cpp)
target_include_directories(kivora_precompiled SYSTEM PRIVATE
    $<TARGET_PROPERTY:Qt6::Quick,INTERFACE_INCLUDE_DIRECTORIES>)
target_compile_definitions(kivora_precompiled PRIVATE $<$<NOT:$<CONFIG:Debug>>:QT_NO_DEBUG>)
target_precompile_headers(kivora_precompiled PRIVATE
    <QtCore/QtCore> <QtQml/QQmlEngine> <nlohmann/json.hpp> <coroutine> <functional> <memory> <optional>)

# kivora_library(name SOURCES … LINKS …)
# A static library whose headers are included by their path from the root of the tree.
function(kivora_library name)
    cmake_parse_arguments(ARG "" "" "SOURCES;LINKS" ${ARGN})
    add_library(${name} STATIC ${ARG_SOURCES})
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
    target_link_libraries(${name} PUBLIC Qt6::Core ${ARG_LINKS})
    target_precompile_headers(${name} REUSE_FROM kivora_precompiled)
endfunction()

# kivora_qml_module(name URI Kivora.Thing SOURCES … QML … RESOURCES … LINKS …)
# A feature with its QML files.
# Whoever shows it links it and calls kivora_import_qml(target name …) once per program.
function(kivora_qml_module name)
    cmake_parse_arguments(ARG "" "URI" "SOURCES;QML;RESOURCES;LINKS" ${ARGN})
    foreach(file ${ARG_QML})
        file(STRINGS ${file} singleton REGEX "^pragma Singleton" LIMIT_COUNT 1)
        if(singleton)
            set_source_files_properties(${file} PROPERTIES QT_QML_SINGLETON_TYPE TRUE)
        endif()
    endforeach()
    # QML is compiled ahead to what its engine runs, so that no start has to read it. Going on to machine
    # code would take most of a build's time for little; a quick build leaves out both.
    set(cachegen)
    if(CMAKE_BUILD_TYPE STREQUAL "Debug")
        set(cachegen NO_CACHEGEN)
    endif()
    string(REPLACE "." "/" path ${ARG_URI})
    qt_add_qml_module(${name}
        STATIC
        URI ${ARG_URI}
        VERSION 1.0
        RESOURCE_PREFIX /qt/qml
        OUTPUT_DIRECTORY ${QT_QML_OUTPUT_DIRECTORY}/${path}
        IMPORT_PATH ${QT_QML_OUTPUT_DIRECTORY}
        # The lint finds colours, fonts and items of C++ properties there.
        DEPENDENCIES QtQuick
        SOURCES ${ARG_SOURCES}
        QML_FILES ${ARG_QML}
        RESOURCES ${ARG_RESOURCES}
        ${cachegen})
    # The compiled QML files are small and many: together they compile many times faster.
    set_target_properties(${name} PROPERTIES
        QT_QMLCACHEGEN_ARGUMENTS "--only-bytecode"
        UNITY_BUILD ON
        UNITY_BUILD_BATCH_SIZE 24)
    set_source_files_properties(${ARG_SOURCES} PROPERTIES SKIP_UNITY_BUILD_INCLUSION ON)
    # The generated registration includes headers by their bare names.
    set(folders)
    foreach(source ${ARG_SOURCES})
        get_filename_component(folder ${source} DIRECTORY)
        list(APPEND folders ${CMAKE_CURRENT_SOURCE_DIR}/${folder})
    endforeach()
    list(REMOVE_DUPLICATES folders)
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR} PRIVATE ${folders})
    target_link_libraries(${name} PUBLIC Qt6::Quick ${ARG_LINKS})
    target_precompile_headers(${name} REUSE_FROM kivora_precompiled)
    string(REPLACE "." "_" class ${ARG_URI})
    set_target_properties(${name} PROPERTIES KIVORA_PLUGIN_CLASS ${class}Plugin)
endfunction()

# kivora_import_qml(target module …)
# Links static QML modules into a program or shared library, so that "import Kivora.Thing" finds them.
function(kivora_import_qml target)
    set(text "#include <QtQml/qqmlextensionplugin.h>\n")
    foreach(module ${ARGN})
        string(APPEND text "Q_IMPORT_QML_PLUGIN($<TARGET_PROPERTY:${module},KIVORA_PLUGIN_CLASS>)\n")
        target_link_libraries(${target} PRIVATE ${module} ${module}plugin)
    endforeach()
    set(file ${CMAKE_CURRENT_BINARY_DIR}/${target}_qml_plugins.cpp)
    file(GENERATE OUTPUT ${file} CONTENT "${text}")
    target_sources(${target} PRIVATE ${file})
    set_source_files_properties(${file} PROPERTIES SKIP_PRECOMPILE_HEADERS ON)
endfunction()

# kivora_test(name SOURCES … LINKS … QML … [DISPLAY])
# One test program. It runs without a screen; with DISPLAY it runs under Xvfb with software OpenGL.
function(kivora_test name)
    cmake_parse_arguments(ARG "DISPLAY" "" "SOURCES;LINKS;QML" ${ARGN})
    add_executable(${name} ${ARG_SOURCES})
    set_target_properties(${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/tests)
    target_link_libraries(${name} PRIVATE kivora_test_support ${ARG_LINKS})
    if(ARG_QML)
        kivora_import_qml(${name} ${ARG_QML})
    endif()
    target_precompile_headers(${name} REUSE_FROM kivora_precompiled)
    if(ARG_DISPLAY)
        add_test(NAME ${name} COMMAND ${CMAKE_SOURCE_DIR}/tests/support/with_display $<TARGET_FILE:${name}>)
        set_tests_properties(${name} PROPERTIES ENVIRONMENT "QT_QPA_PLATFORM=xcb;LIBGL_ALWAYS_SOFTWARE=1")
    else()
        add_test(NAME ${name} COMMAND ${name})
        set_tests_properties(${name} PROPERTIES ENVIRONMENT "QT_QPA_PLATFORM=offscreen")
    endif()
    set_tests_properties(${name} PROPERTIES TIMEOUT 300)
endfunction()
