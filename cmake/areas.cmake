# One library for each area. A service links the ground and the records, never a window:
# only add_windows() gives Qt Widgets, and nothing but windows and programs may link its targets.

# Headers that nearly every file reads are compiled once for all libraries of a kind.
function(share_headers kind library)
  add_library(headers_${kind} STATIC ${CMAKE_SOURCE_DIR}/cmake/headers/${kind}.cpp)
  set_target_properties(headers_${kind} PROPERTIES AUTOMOC OFF)
  target_include_directories(headers_${kind} PRIVATE ${CMAKE_SOURCE_DIR})
  target_link_libraries(headers_${kind} PRIVATE ${library})
  # No full path: so checkouts in other folders share ccache's results.
  target_precompile_headers(headers_${kind} PRIVATE <cmake/headers/${kind}.h>)
endfunction()
share_headers(common Qt6::Core)
share_headers(windows Qt6::Widgets)

# add_services(name [SHARED] SOURCES ... [LINKS ...]); a shared one is installed beside the program.
function(add_services name)
  cmake_parse_arguments(A "SHARED" "" "SOURCES;LINKS" ${ARGN})
  if(A_SHARED)
    add_library(${name} SHARED ${A_SOURCES})
    install(TARGETS ${name} LIBRARY DESTINATION .)
  else()
    add_library(${name} STATIC ${A_SOURCES})
  endif()
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
  target_link_libraries(${name} PUBLIC ground ${A_LINKS})
  target_precompile_headers(${name} REUSE_FROM headers_common)
  foreach(link ${A_LINKS})
    get_target_property(windows ${link} HOLDS_WINDOWS)
    if(windows)
      message(FATAL_ERROR "${name} is a service and may not link the windows of ${link}")
    endif()
  endforeach()
endfunction()

# add_windows(name SOURCES ... [LINKS ...])
function(add_windows name)
  cmake_parse_arguments(A "" "" "SOURCES;LINKS" ${ARGN})
  add_library(${name} STATIC ${A_SOURCES})
  set_target_properties(${name} PROPERTIES HOLDS_WINDOWS ON)
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
  target_link_libraries(${name} PUBLIC forms ${A_LINKS})
  target_precompile_headers(${name} REUSE_FROM headers_windows)
endfunction()
