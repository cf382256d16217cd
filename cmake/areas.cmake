# One library for each area. A service links the ground and the records, never a window:
# only add_windows() gives Qt Widgets, and nothing but windows and programs may link its targets.

file(WRITE ${CMAKE_BINARY_DIR}/common_pch.h.in
     "#include <QDateTime>\n#include <QList>\n#include <QString>\n#include <QStringList>\n#include <functional>\n#include <memory>\n#include <optional>\n")
configure_file(${CMAKE_BINARY_DIR}/common_pch.h.in ${CMAKE_BINARY_DIR}/common_pch.h COPYONLY)

# add_services(name SOURCES ... [LINKS ...])
function(add_services name)
  cmake_parse_arguments(A "" "" "SOURCES;LINKS" ${ARGN})
  add_library(${name} STATIC ${A_SOURCES})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
  target_link_libraries(${name} PUBLIC ground ${A_LINKS})
  target_precompile_headers(${name} PRIVATE ${CMAKE_BINARY_DIR}/common_pch.h)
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
  target_precompile_headers(${name} PRIVATE ${CMAKE_BINARY_DIR}/common_pch.h)
endfunction()
