# Every folder of the app is found by itself: its sources go into one object library, its tests into
# the one test program, so that components and records can register themselves.
set(FOLDERS rooms engine core online questions avatars framework world hub rewards games)
if(NOT KELVEX_RELEASE)
  list(APPEND FOLDERS school)
endif()

set(OBJECTS)
set(tests)
foreach(folder IN LISTS FOLDERS)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  set(own_tests ${sources})
  list(FILTER own_tests INCLUDE REGEX "/tests/")
  list(APPEND tests ${own_tests})
  list(FILTER sources EXCLUDE REGEX "/(tests|webkit|program)/")
  if(NOT sources)
    continue()
  endif()
  add_library(${folder} OBJECT ${sources})
  target_include_directories(${folder} PUBLIC ${CMAKE_SOURCE_DIR})
  target_link_libraries(${folder} PUBLIC PkgConfig::LIBRARIES Threads::Threads)
  if(folder STREQUAL engine)
    target_precompile_headers(engine PRIVATE engine/base/Prelude.h)
  elseif(NOT folder STREQUAL rooms)
    target_precompile_headers(${folder} REUSE_FROM engine)
  endif()
  compile_together(${folder})
  list(APPEND OBJECTS $<TARGET_OBJECTS:${folder}>)
endforeach()

# Boost.Beast takes a minute to compile, and two with the sanitizers: it stays by itself.
set_source_files_properties(rooms/Host.cpp PROPERTIES SKIP_UNITY_BUILD_INCLUSION ON)
if(KELVEX_SANITIZE)
  set_source_files_properties(rooms/Host.cpp PROPERTIES COMPILE_OPTIONS -fno-sanitize=all)
endif()

# The whole app but its main(): what the app, the tools, the tests and the benchmarks are made of.
# With the tests it is a library of its own, so that each program links in a moment.
if(KELVEX_TESTS)
  add_library(whole SHARED ${OBJECTS})
  set(reach PUBLIC)
else()
  add_library(whole INTERFACE)
  target_sources(whole INTERFACE ${OBJECTS})
  set(reach INTERFACE)
endif()
target_include_directories(whole ${reach} ${CMAKE_SOURCE_DIR})
target_link_libraries(whole ${reach} PkgConfig::LIBRARIES Threads::Threads)

# The browser, loaded by the first web page.
add_library(web-page MODULE engine/web/webkit/WebKitPage.cpp)
target_include_directories(web-page PRIVATE ${CMAKE_SOURCE_DIR})
target_link_libraries(web-page PRIVATE PkgConfig::BROWSER)
set_target_properties(web-page PROPERTIES PREFIX "")

function(add_program name)
  add_executable(${name} ${ARGN} $<$<BOOL:${KELVEX_SANITIZE}>:${CMAKE_SOURCE_DIR}/cmake/Sanitizers.cpp>)
  add_dependencies(${name} web-page)
  target_link_libraries(${name} PRIVATE whole)
  target_precompile_headers(${name} REUSE_FROM engine)
endfunction()

file(GLOB app CONFIGURE_DEPENDS app/*.cpp)
if(app)
  add_program(kelvex ${app})
endif()

# The room service alone, for a machine without the app's libraries.
add_executable(room-service rooms/program/main.cpp $<TARGET_OBJECTS:rooms>)
set_target_properties(room-service PROPERTIES OUTPUT_NAME rooms RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/service)
target_include_directories(room-service PRIVATE ${CMAKE_SOURCE_DIR})
target_link_libraries(room-service PRIVATE OpenSSL::SSL Threads::Threads)

# Each folder of tools/ is a program named after it; the tests have all of it but its main.cpp. Without a school there is
# nothing to play: a build for the stores only packs its content.
file(GLOB tools CONFIGURE_DEPENDS tools/*)
if(KELVEX_RELEASE)
  list(FILTER tools INCLUDE REGEX "/pack$")
endif()
set(tool_parts)
foreach(tool IN LISTS tools)
  file(GLOB sources CONFIGURE_DEPENDS ${tool}/*.cpp)
  if(sources)
    get_filename_component(name ${tool} NAME)
    list(FILTER sources EXCLUDE REGEX "/main.cpp$")
    if(NOT sources)
      add_program(${name} ${tool}/main.cpp)
      continue()
    endif()
    add_library(${name}_parts OBJECT ${sources})
    target_include_directories(${name}_parts PUBLIC ${CMAKE_SOURCE_DIR})
    target_link_libraries(${name}_parts PUBLIC PkgConfig::LIBRARIES Threads::Threads)
    target_precompile_headers(${name}_parts REUSE_FROM engine)
    add_program(${name} ${tool}/main.cpp $<TARGET_OBJECTS:${name}_parts>)
    list(APPEND tool_parts $<TARGET_OBJECTS:${name}_parts>)
    file(GLOB own_tests CONFIGURE_DEPENDS ${tool}/tests/*.cpp)
    list(APPEND tests ${own_tests})
  endif()
endforeach()

if(KELVEX_TESTS)
  find_package(GTest REQUIRED)
  add_program(tests ${tests} ${tool_parts})
  compile_together(tests)
  target_link_libraries(tests PRIVATE GTest::gmock GTest::gtest GTest::gtest_main)
elseif(NOT KELVEX_RELEASE)
  file(GLOB benches CONFIGURE_DEPENDS bench/*.cpp)
  find_package(benchmark QUIET)
  if(benches AND benchmark_FOUND)
    add_program(bench ${benches} ${tool_parts})
    target_link_libraries(bench PRIVATE benchmark::benchmark_main)
  endif()
endif()

# The content is packed, and checked against the code, with every build. The packer knows what has changed.
add_custom_target(content ALL
  COMMAND pack content ${CMAKE_BINARY_DIR}/content
  WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
  COMMENT "Packing content")
