set(CMAKE_POSITION_INDEPENDENT_CODE ${BUILD_SHARED_LIBS})
if(BUILD_SHARED_LIBS)
  # Gives programs the same flags as libraries, so that they can use the libraries' precompiled header.
  set(CMAKE_CXX_COMPILE_OPTIONS_PIE ${CMAKE_CXX_COMPILE_OPTIONS_PIC})
endif()

# The precompiled headers contain no headers of this project, so a change of the project never rebuilds them.
set(standard_headers <algorithm> <array> <cmath> <coroutine> <cstdint> <cstring> <deque> <functional> <map> <memory>
    <mutex> <optional> <set> <span> <stdexcept> <string> <string_view> <unordered_map> <unordered_set> <utility>
    <variant> <vector> <glm/glm.hpp> <glm/gtc/quaternion.hpp>)
if(TYRSK_BATCHES)
  # Only a few files need these headers, but most batches contain such a file.
  list(APPEND standard_headers <charconv> <chrono> <filesystem> <numeric> <ranges> <sstream>)
endif()
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/pch.cpp CONTENT "")

# tyrsk_pch(NAME [HEADER...]): creates a precompiled header from the standard headers and the given ones.
function(tyrsk_pch name)
  add_library(${name} OBJECT EXCLUDE_FROM_ALL ${CMAKE_BINARY_DIR}/pch.cpp)
  target_precompile_headers(${name} PRIVATE ${standard_headers} ${ARGN})
endfunction()

tyrsk_pch(pch)
tyrsk_pch(pch_test <filesystem> <gmock/gmock.h> <gtest/gtest.h>)

# batch(VARIABLE ROOT...)
# Speeds up the build by compiling many sources as one file. Replaces the sources in the list VARIABLE by generated
# files that include them: one for each folder directly in a ROOT, with everything below it, and one for the sources in
# the ROOT itself. If a source is below two roots, the first root counts.
function(batch variable)
  list(JOIN ARGN "|" roots)
  set(batches)
  foreach(source ${${variable}})
    cmake_path(GET source PARENT_PATH folder)
    cmake_path(RELATIVE_PATH folder)
    string(REGEX MATCH "^(${roots})(/[^/]+)?" folder ${folder})
    list(APPEND batches ${folder})
    cmake_path(RELATIVE_PATH source)  # so that all checkouts can share the compiler's cache
    string(APPEND text_${folder} "#include \"${source}\"\n")
  endforeach()
  list(REMOVE_DUPLICATES batches)
  set(files)
  foreach(folder ${batches})
    list(APPEND files ${CMAKE_CURRENT_BINARY_DIR}/batches/${folder}.cpp)
    file(CONFIGURE OUTPUT batches/${folder}.cpp CONTENT "${text_${folder}}")
  endforeach()
  set(${variable} ${files} PARENT_SCOPE)
endfunction()

# A folder with the name of an operating system contains the code for that system, and is compiled only for it.
set(systems linux windows)
string(TOLOWER ${CMAKE_SYSTEM_NAME} system)
list(REMOVE_ITEM systems ${system})
list(JOIN systems "|" other_systems)

# tyrsk_library(NAME FOLDER [PCH target] [USES target...] [ROOTS folder...])
# Creates a library from all sources below FOLDER except main.cpp. ROOTS are folders that are too large for one batch.
function(tyrsk_library name folder)
  cmake_parse_arguments(arg "" PCH "USES;ROOTS" ${ARGN})
  if(NOT arg_PCH)
    set(arg_PCH pch)
  endif()
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$|/(${other_systems})/[^/]+$")
  if(TYRSK_BATCHES)
    batch(sources ${arg_ROOTS} ${folder})
  endif()

  if(BUILD_SHARED_LIBS)
    add_library(${name} SHARED ${sources})
    set_target_properties(${name} PROPERTIES DEFINE_SYMBOL "")
    target_link_libraries(${name} PUBLIC ${arg_USES})
    target_precompile_headers(${name} REUSE_FROM ${arg_PCH})
    return()
  endif()

  # Links object files instead of a static library. From a static library, the linker would omit files whose code only
  # registers itself.
  add_library(${name}_objects OBJECT ${sources})
  target_precompile_headers(${name}_objects REUSE_FROM ${arg_PCH})
  # Programs link this interface library, because with the object library itself they would get the objects twice.
  add_library(${name} INTERFACE)
  target_link_libraries(${name} INTERFACE ${arg_USES} ${name}_objects $<TARGET_OBJECTS:${name}_objects>)
endfunction()

# tyrsk_program(NAME FOLDER LIBRARY): creates a program from FOLDER/main.cpp and LIBRARY, if that file exists.
function(tyrsk_program name folder library)
  file(GLOB main CONFIGURE_DEPENDS ${folder}/main.cpp)
  if(main)
    add_executable(${name} WIN32 ${main})  # on Windows, it opens no console
    target_link_libraries(${name} PRIVATE ${library})
  endif()
endfunction()
