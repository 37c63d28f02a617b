# How everything is compiled: warnings, the language's arithmetic as the game expects it, one precompiled header,
# and ccache set up so that all work trees of one machine share what they compiled.
add_compile_options(
  -Wall -Wextra -Werror -Wno-invalid-offsetof -Wno-missing-field-initializers
  -Wno-deprecated-declarations # the standard library's own stable_sort
  -fwrapv            # whole numbers wrap
  -ffp-contract=off  # 32-bit fractions round after every step
  -fPIC -fno-semantic-interposition
  -ffile-prefix-map=${CMAKE_SOURCE_DIR}/=) # a failed test names its file from the root, whichever tree compiled it
add_compile_definitions(GLM_ENABLE_EXPERIMENTAL)
add_link_options(-fuse-ld=mold -Wl,--as-needed) # libraries that nothing calls cost every start
if(SANITIZE)
  add_compile_options(-fsanitize=address,undefined,fuzzer-no-link -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined)
else()
  add_link_options(-Wl,--no-undefined) # the sanitizers' own symbols come from the program
endif()

find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER
      ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_PCH_EXTSUM=1
      CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()

# The precompiled header is named relative to the build folder and told apart by the sum of its text: its own bytes
# hold absolute paths, which no other work tree would recognise.
function(use_precompiled_header target)
  if(NOT TARGET precompiled_header)
    get_directory_property(options COMPILE_OPTIONS)
    list(APPEND options -DGLM_ENABLE_EXPERIMENTAL -I${CMAKE_SOURCE_DIR})
    separate_arguments(type_flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_RELEASE}")
    set(flags -std=c++20 ${type_flags} ${options})
    set(header ${CMAKE_SOURCE_DIR}/cmake/all.h)
    add_custom_command(
      OUTPUT ${CMAKE_BINARY_DIR}/all.pch
      DEPFILE ${CMAKE_BINARY_DIR}/all.pch.d
      COMMAND ${CMAKE_CXX_COMPILER} ${flags} -MD -MF all.pch.d -MT all.pch -Xclang -fno-pch-timestamp -fpch-instantiate-templates -x c++-header ${header} -o all.pch
      COMMAND sh -c "\"$@\" | sha256sum > all.pch.sum" sh ${CMAKE_CXX_COMPILER} ${flags} -E -P -x c++-header ${header}
      DEPENDS ${header} WORKING_DIRECTORY ${CMAKE_BINARY_DIR} COMMENT "Precompiling the headers" VERBATIM)
    add_custom_target(precompiled_header DEPENDS ${CMAKE_BINARY_DIR}/all.pch)
  endif()
  target_compile_options(${target} PRIVATE "SHELL:-include-pch all.pch")
  get_target_property(sources ${target} SOURCES)
  set_property(SOURCE ${sources} APPEND PROPERTY OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/all.pch)
endfunction()
