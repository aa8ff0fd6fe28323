#include "core/StringBuilder.h"
