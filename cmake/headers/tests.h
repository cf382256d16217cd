// Compiled once for all tests.
#include <gtest/gtest.h>

#include "cmake/headers/common.h"
