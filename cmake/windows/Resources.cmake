# Gives every program the icon, the version and the manifest.
enable_language(RC)

set(TYRSK_NATIVE_BUILD ${CMAKE_SOURCE_DIR}/build/release)  # has the tools that run on this machine

set(source ${CMAKE_SOURCE_DIR}/src/gameConfigs/AppConfig.h)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${source})
file(STRINGS ${source} line REGEX " engineVersion\\[\\] =")
string(REGEX MATCH "[0-9.]+" version ${line})
string(REPLACE "." "," numbers ${version})

set(folder ${CMAKE_BINARY_DIR}/resources)
configure_file(${CMAKE_CURRENT_LIST_DIR}/program.rc.in ${folder}/program.rc)
add_custom_command(OUTPUT ${folder}/tyrsk.ico
                   COMMAND ${TYRSK_NATIVE_BUILD}/bin/tyrsk-pack --icon ${CMAKE_CURRENT_LIST_DIR}/icon.svg ${folder}/tyrsk.ico
                   DEPENDS ${CMAKE_CURRENT_LIST_DIR}/icon.svg VERBATIM)
add_library(resources OBJECT ${folder}/program.rc ${folder}/tyrsk.ico)
set_source_files_properties(${folder}/program.rc PROPERTIES
                            OBJECT_DEPENDS "${folder}/tyrsk.ico;${CMAKE_CURRENT_LIST_DIR}/program.manifest")
link_libraries($<TARGET_OBJECTS:resources>)
