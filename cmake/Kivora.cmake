# The few functions that every folder's CMakeLists.txt is written with.

option(KIVORA_SANITIZE "Build with the address and undefined-behaviour sanitizers" OFF)

# In a precompiled header clang forgets that the standard library's own use of what is deprecated is meant.
add_compile_options(-Wall -Wextra -Wno-missing-field-initializers -Wno-deprecated-declarations)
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
    kivora_compile_together(${name})
    kivora_moc_knows_new_files(${name} ${ARG_SOURCES})
    kivora_log_category(${name})
    kivora_modules_of(modules ${ARG_LINKS})
    set_target_properties(${name} PROPERTIES KIVORA_QML_MODULES "${modules}")
endfunction()

# Most of a source's time goes into the templates of the headers that all sources use. Eight together take little
# more than two alone. A quick build leaves them apart, so that a change compiles no more than its own file.
function(kivora_compile_together name)
    if(NOT CMAKE_BUILD_TYPE STREQUAL "Debug")
        set_target_properties(${name} PROPERTIES UNITY_BUILD ON UNITY_BUILD_BATCH_SIZE 8)
    endif()
endfunction()

# moc runs again when one of the files changes that it has read, and would miss a header that is new.
function(kivora_moc_knows_new_files name)
    set(list ${CMAKE_CURRENT_BINARY_DIR}/${name}_sources.txt)
    set(former "")
    if(EXISTS ${list})
        file(READ ${list} former)
    endif()
    if(NOT former STREQUAL "${ARGN}")
        file(WRITE ${list} "${ARGN}")
        file(REMOVE ${CMAKE_CURRENT_BINARY_DIR}/${name}_autogen/timestamp)
    endif()
endfunction()

# What a library writes into the log stands under its own name, so that one can listen to it alone.
function(kivora_log_category name)
    string(REGEX REPLACE "^kivora_" "kivora." category ${name})
    target_compile_definitions(${name} PRIVATE KIVORA_LOG_CATEGORY="${category}")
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
    # The lint finds the types of C++ properties there, and what the screens are built on.
    set(dependencies QtQuick)
    kivora_modules_of(modules ${ARG_LINKS})
    foreach(module ${modules})
        get_target_property(uri ${module} QT_QML_MODULE_URI)
        list(APPEND dependencies ${uri})
    endforeach()
    string(REPLACE "." "/" path ${ARG_URI})
    # Only the module itself has classes for moc, not the many small targets that Qt puts beside it.
    qt_add_library(${name} STATIC)
    set_target_properties(${name} PROPERTIES AUTOMOC ON)
    set(CMAKE_AUTOMOC OFF)
    qt_add_qml_module(${name}
        NO_PLUGIN
        URI ${ARG_URI}
        VERSION 1.0
        RESOURCE_PREFIX /qt/qml
        OUTPUT_DIRECTORY ${QT_QML_OUTPUT_DIRECTORY}/${path}
        IMPORT_PATH ${QT_QML_OUTPUT_DIRECTORY}
        DEPENDENCIES ${dependencies}
        SOURCES ${ARG_SOURCES}
        QML_FILES ${ARG_QML}
        RESOURCES ${ARG_RESOURCES}
        ${cachegen})
    set_target_properties(${name} PROPERTIES QT_QMLCACHEGEN_ARGUMENTS "--only-bytecode")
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
    kivora_compile_together(${name})
    kivora_moc_knows_new_files(${name} ${ARG_SOURCES})
    kivora_log_category(${name})

    # Whoever shows a module shows those that it uses.
    list(APPEND modules ${name})
    set_target_properties(${name} PROPERTIES KIVORA_QML_MODULES "${modules}")
endfunction()

# The QML modules among some libraries, with those that they use. One of a later folder would be missing without a word,
# so the order of folders must follow the links. What tests link is made after all features.
function(kivora_modules_of result)
    set(modules "")
    foreach(link ${ARGN})
        if(CMAKE_CURRENT_SOURCE_DIR MATCHES "^${CMAKE_SOURCE_DIR}/app" AND link MATCHES "^kivora_"
           AND NOT link MATCHES "^kivora_test_" AND NOT TARGET ${link})
            message(FATAL_ERROR "${link} is linked before its folder is added: see the order in app/CMakeLists.txt")
        endif()
        if(TARGET ${link})
            get_target_property(used ${link} KIVORA_QML_MODULES)
            if(used)
                list(APPEND modules ${used})
            endif()
        endif()
    endforeach()
    list(REMOVE_DUPLICATES modules)
    set(${result} "${modules}" PARENT_SCOPE)
endfunction()

# kivora_feature(room_lobby LINKS … TEST_LINKS …)
# One folder under app/: library kivora_room_lobby, QML module Kivora.RoomLobby, and test room_lobby_test from
# the folder's tests/. Those in tests/display/ run under Xvfb, for what software drawing would hide.
function(kivora_feature name)
    cmake_parse_arguments(ARG "" "" "LINKS;TEST_LINKS" ${ARGN})
    set(uri Kivora.)
    string(REPLACE "_" ";" words ${name})
    foreach(word ${words})
        string(SUBSTRING ${word} 0 1 initial)
        string(SUBSTRING ${word} 1 -1 rest)
        string(TOUPPER ${initial} initial)
        string(APPEND uri ${initial}${rest})
    endforeach()
    file(GLOB sources RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} CONFIGURE_DEPENDS *.h *.cpp)
    file(GLOB views RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} CONFIGURE_DEPENDS *.qml)
    kivora_qml_module(kivora_${name} URI ${uri} SOURCES ${sources} QML ${views} LINKS ${ARG_LINKS})
    set_property(GLOBAL APPEND PROPERTY KIVORA_FEATURES kivora_${name})

    set(links kivora_${name} kivora_test_service ${ARG_TEST_LINKS})
    if(TARGET kivora_ui)
        list(APPEND links kivora_test_client)
    endif()
    file(GLOB tests CONFIGURE_DEPENDS tests/*.cpp)
    if(tests)
        kivora_test(${name}_test SOURCES ${tests} LINKS ${links})
    endif()
    file(GLOB tests CONFIGURE_DEPENDS tests/display/*.cpp)
    if(tests)
        kivora_test(${name}_display_test SOURCES ${tests} LINKS ${links} DISPLAY)
    endif()
endfunction()

# kivora_import_qml(target module …)
# Links static QML modules, and those that they use, into a program or shared library, so that
# "import Kivora.Thing" finds them.
function(kivora_import_qml target)
    kivora_modules_of(modules ${ARGN})
    set(declared "")
    set(named "")
    foreach(module ${modules})
        get_target_property(uri ${module} QT_QML_MODULE_URI)
        string(REPLACE "." "_" name ${uri})
        string(APPEND declared "void qml_register_types_${name}();\n")
        string(APPEND named "    qml_register_types_${name},\n")
    endforeach()
    # A module registers itself when a program starts, if the linker has not left it out: so each is named.
    set(file ${CMAKE_CURRENT_BINARY_DIR}/${target}_qml_modules.cpp)
    file(CONFIGURE OUTPUT ${file} CONTENT
        "${declared}extern void (*const kivoraQmlModules[])();\nvoid (*const kivoraQmlModules[])() = {\n${named}};\n")
    target_link_libraries(${target} PRIVATE ${modules})
    target_sources(${target} PRIVATE ${file})
    set_source_files_properties(${file} PROPERTIES
        SKIP_PRECOMPILE_HEADERS ON SKIP_AUTOGEN ON SKIP_UNITY_BUILD_INCLUSION ON)
endfunction()

# kivora_test(name SOURCES … LINKS … [DISPLAY])
# One test program, with the QML modules of what it links. It runs without a screen; with DISPLAY it runs under
# Xvfb with software OpenGL.
function(kivora_test name)
    cmake_parse_arguments(ARG "DISPLAY" "" "SOURCES;LINKS" ${ARGN})
    add_executable(${name} ${ARG_SOURCES})
    set_target_properties(${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/tests)
    target_link_libraries(${name} PRIVATE kivora_test_support ${ARG_LINKS})
    # The test client shows pieces of the kit, and is itself made after all features.
    if("kivora_test_client" IN_LIST ARG_LINKS)
        list(APPEND ARG_LINKS kivora_ui)
    endif()
    kivora_modules_of(modules ${ARG_LINKS})
    if(modules)
        kivora_import_qml(${name} ${modules})
    endif()
    target_precompile_headers(${name} REUSE_FROM kivora_precompiled)
    kivora_compile_together(${name})
    kivora_moc_knows_new_files(${name} ${ARG_SOURCES})
    if(ARG_DISPLAY)
        add_test(NAME ${name} COMMAND ${CMAKE_SOURCE_DIR}/tests/support/with_display $<TARGET_FILE:${name}>)
        set_tests_properties(${name} PROPERTIES ENVIRONMENT "QT_QPA_PLATFORM=xcb")
    else()
        add_test(NAME ${name} COMMAND ${name})
        set_tests_properties(${name} PROPERTIES ENVIRONMENT "QT_QPA_PLATFORM=offscreen")
    endif()
    set_tests_properties(${name} PROPERTIES TIMEOUT 300)
endfunction()
