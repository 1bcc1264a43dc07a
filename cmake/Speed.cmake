# What keeps builds quick: the compiler cache, shared between checkouts, and a fast linker.
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER
    ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_MAXSIZE=15G
    CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
  add_compile_options(-fpch-preprocess)
endif()
find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()
# The compiler collects its garbage less often: a tenth quicker for more memory.
add_compile_options(--param=ggc-min-expand=100 --param=ggc-min-heapsize=500000)
# Two operators of the JSON header that nobody uses make every file compile a whole parser: a copy without them.
find_path(JSON_FOLDER nlohmann/json.hpp REQUIRED)
file(READ ${JSON_FOLDER}/nlohmann/json.hpp json)
string(FIND "${json}" "JSON_HEDLEY_NON_NULL(1)\ninline nlohmann::json operator" from)
string(FIND "${json}" "}  // namespace json_literals" to)
if(from GREATER 0 AND to GREATER from)
  string(SUBSTRING "${json}" 0 ${from} before)
  string(SUBSTRING "${json}" ${to} -1 after)
  string(REPLACE "using nlohmann::literals::json_literals::operator" "// " after "${after}")
  file(CONFIGURE OUTPUT quick/nlohmann/json.hpp CONTENT "${before}${after}" @ONLY)
  include_directories(BEFORE SYSTEM ${CMAKE_BINARY_DIR}/quick)
endif()
