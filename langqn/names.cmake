# Makes the constants Txt::Name of texts.tsv, one header for each range: langqn/txt/RANGE.h under `folder`.
# It runs when the build is configured, so the headers are there before anything is compiled. A header is written
# only when it changes: a new text rebuilds its own area alone.
function(write_text_names table folder)
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${table})
  file(READ ${table} content)
  # Only number and name: the texts hold characters that would break a list.
  string(REGEX REPLACE "\n([^\t\n]*\t[^\t\n]*)[^\n]*" "\n\\1" content "${content}")
  string(REGEX MATCHALL "[^\n]+" lines "${content}")
  list(POP_FRONT lines)

  set(ranges)
  set(last 0)
  foreach(line IN LISTS lines)
    if(line MATCHES "^# ([a-z]+) ([0-9]+)-([0-9]+)$")
      set(range ${CMAKE_MATCH_1})
      if(range IN_LIST ranges OR CMAKE_MATCH_2 LESS_EQUAL last)
        message(FATAL_ERROR "texts.tsv: the range ${range} is doubled or begins inside the one before")
      endif()
      set(first ${CMAKE_MATCH_2})
      set(last ${CMAKE_MATCH_3})
      list(APPEND ranges ${range})
    elseif(ranges AND line MATCHES "^([1-9][0-9]*)\t([A-Z][A-Za-z0-9]*)$")
      set(number ${CMAKE_MATCH_1})
      set(name ${CMAKE_MATCH_2})
      if(number LESS first OR number GREATER last)
        message(FATAL_ERROR "texts.tsv: ${number} ${name} is outside the range ${range}, ${first}-${last}")
      elseif(DEFINED name_of_${number})
        message(FATAL_ERROR "texts.tsv: ${number} is both ${name_of_${number}} and ${name}")
      elseif(DEFINED number_of_${name})
        message(FATAL_ERROR "texts.tsv: ${name} is both ${number_of_${name}} and ${number}")
      endif()
      set(name_of_${number} ${name})
      set(number_of_${name} ${number})
      string(APPEND constants_${range} "inline constexpr TextId ${name}{${number}};\n")
    else()
      message(FATAL_ERROR "texts.tsv: neither a range nor a number and a name: ${line}")
    endif()
  endforeach()

  foreach(range IN LISTS ranges)
    set(constants "${constants_${range}}")
    file(CONFIGURE OUTPUT ${folder}/langqn/txt/${range}.h @ONLY CONTENT [[
// Made from langqn/texts.tsv.
#pragma once
#include "platform/text/caption.h"

namespace Txt {
@constants@}  // namespace Txt
]])
  endforeach()
endfunction()
