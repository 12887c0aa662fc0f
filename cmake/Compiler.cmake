include(CheckCXXCompilerFlag)

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)
set(CMAKE_LIBRARY_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/lib)
set(CMAKE_LINK_DEPENDS_NO_SHARED ON)

# Game rules rely on wrapping integers and on plain single-precision arithmetic.
add_compile_options(-fwrapv -ffp-contract=off)
add_compile_options(-Wall -Wextra -Wno-missing-field-initializers -Wno-unused-parameter)
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
  # g++ 12 raises these inside the standard library's own string and vector code.
  add_compile_options(-Wno-restrict -Wno-maybe-uninitialized -Wno-stringop-overflow -Wno-stringop-overread
                      -Wno-array-bounds)
  # Newer ones raise this for every look-up that is given a temporary key.
  add_compile_options(-Wno-dangling-reference)
  if(TYRSK_BATCHES)
    add_compile_options(-Wno-subobject-linkage)  # it takes an included source for a header
  endif()
endif()

if(TYRSK_SANITIZE)
  add_compile_options(-fsanitize=${TYRSK_SANITIZE} -fno-sanitize-recover=all -fno-omit-frame-pointer)
  add_link_options(-fsanitize=${TYRSK_SANITIZE})
  if(TYRSK_SANITIZE MATCHES "undefined")
    # The address sanitizer already catches what these would, and they double the size of the code.
    add_compile_options(-fno-sanitize=null,alignment,vptr,pointer-overflow)
  elseif(TYRSK_SANITIZE STREQUAL "thread")
    add_compile_options(-Wno-tsan)  # Asio uses fences
  endif()
elseif(CMAKE_BUILD_TYPE STREQUAL "Release")
  # Debian's hardening flags
  add_compile_definitions(_FORTIFY_SOURCE=2 _GLIBCXX_ASSERTIONS)
  add_compile_options(-Werror=format-security -fstack-protector-strong -fstack-clash-protection)
  add_link_options(LINKER:-z,relro,-z,now)
  # The protection of indirect jumps has one name on x86-64 and another on arm64.
  check_cxx_compiler_flag(-fcf-protection HAS_CF_PROTECTION)
  check_cxx_compiler_flag(-mbranch-protection=standard HAS_BRANCH_PROTECTION)
  add_compile_options($<$<BOOL:${HAS_CF_PROTECTION}>:-fcf-protection>
                      $<$<BOOL:${HAS_BRANCH_PROTECTION}>:-mbranch-protection=standard>)
endif()

if(TYRSK_FUZZ)
  add_compile_options("SHELL:-Xclang -fno-pch-timestamp" -fpch-instantiate-templates)
  add_compile_options(-w)  # g++ is the judge of warnings
endif()

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

# Components, routes and handlers register themselves, so a library counts even when nothing names its symbols.
add_link_options(LINKER:--no-as-needed)

# Paths are made relative to the checkout, so that every checkout shares the cache.
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
      CCACHE_INODECACHE=1 CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()
