# kivora_npm_package(RESULT name version)
# What a package of npm holds, fetched once for each build folder; the variable gets the folder where it lies.
# Nothing of it is run.
function(kivora_npm_package result name version)
    set(place ${CMAKE_BINARY_DIR}/npm/${name}-${version})
    set(folder ${place}/node_modules/${name})
    # npm may have been stopped half way.
    if(NOT EXISTS ${place}/complete)
        message(STATUS "Fetching ${name} from npm")
        execute_process(
            COMMAND npm install --prefix ${place} --no-save --no-package-lock --no-audit --no-fund --ignore-scripts
                    --omit=peer ${name}@${version}
            OUTPUT_VARIABLE output ERROR_VARIABLE output RESULT_VARIABLE failure)
        if(NOT failure EQUAL 0 OR NOT EXISTS ${folder})
            message(FATAL_ERROR "npm could not fetch ${name} ${version}, which the client is built with. "
                "Is there a way to its registry?\n${failure}\n${output}")
        endif()
        file(TOUCH ${place}/complete)
    endif()
    set(${result} ${folder} PARENT_SCOPE)
endfunction()
