#include "geometry/MyPoint.h"
