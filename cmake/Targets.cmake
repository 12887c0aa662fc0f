set(CMAKE_POSITION_INDEPENDENT_CODE ${BUILD_SHARED_LIBS})
if(BUILD_SHARED_LIBS)
  set(CMAKE_CXX_COMPILE_OPTIONS_PIE ${CMAKE_CXX_COMPILE_OPTIONS_PIC})  # programs reuse the libraries' header
endif()

# Precompiled headers hold library headers only: editing ours never rebuilds them.
set(standard_headers <algorithm> <array> <cmath> <coroutine> <cstdint> <cstring> <deque> <functional> <map> <memory>
    <mutex> <optional> <set> <span> <stdexcept> <string> <string_view> <unordered_map> <unordered_set> <utility>
    <variant> <vector> <glm/glm.hpp> <glm/gtc/quaternion.hpp>)
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/pch.cpp CONTENT "")
add_library(pch OBJECT ${CMAKE_BINARY_DIR}/pch.cpp)
target_precompile_headers(pch PRIVATE ${standard_headers})
add_library(pch_test OBJECT ${CMAKE_BINARY_DIR}/pch.cpp)
target_precompile_headers(pch_test PRIVATE ${standard_headers} <filesystem> <gmock/gmock.h> <gtest/gtest.h>)

# tyrsk_library(NAME FOLDER [PCH target] [USES target...])
# Every source below FOLDER except main.cpp. A folder without sources only passes its dependencies on.
function(tyrsk_library name folder)
  cmake_parse_arguments(arg "" PCH USES ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  if(NOT sources)
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE ${arg_USES})
    return()
  endif()

  if(BUILD_SHARED_LIBS)
    set(compiled ${name})
    add_library(${name} SHARED ${sources})
    set_target_properties(${name} PROPERTIES DEFINE_SYMBOL "")
  else()
    # Not an archive: the linker would drop the files that only register themselves.
    # Behind an interface: a program that linked the objects' own target would get them twice.
    set(compiled ${name}_objects)
    add_library(${compiled} OBJECT ${sources})
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE ${compiled} $<TARGET_OBJECTS:${compiled}>)
  endif()
  target_link_libraries(${compiled} PUBLIC ${arg_USES})
  if(NOT arg_PCH)
    set(arg_PCH pch)
  endif()
  target_precompile_headers(${compiled} REUSE_FROM ${arg_PCH})
endfunction()

# tyrsk_program(NAME FOLDER LIBRARY): FOLDER/main.cpp over its library.
function(tyrsk_program name folder library)
  file(GLOB main CONFIGURE_DEPENDS ${folder}/main.cpp)
  if(main)
    add_executable(${name} ${main})
    target_link_libraries(${name} PRIVATE ${library})
  endif()
endfunction()
