#pragma once
#include "platform/forms/table.h"

WindowTable articleEditorTable();
