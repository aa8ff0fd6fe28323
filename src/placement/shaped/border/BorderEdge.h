// The edge of the quilt along which a border runs, for the placement and for the borders designer.
#pragma once

enum class BorderEdge { top, bottom };
