#pragma once
#include "engine/object/tests/SetFields.h"
