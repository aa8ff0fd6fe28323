// The module of everything that is done with point lists, by topic.
#pragma once

#include "geometry/pointListText.h"  // IWYU pragma: export
