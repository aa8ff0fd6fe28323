// The fonts that the definitions of dialogs and labels name, in the sizes that people can read at a machine.
#pragma once

#include <QFont>

#include <string_view>

/// `designed` with the size (in points) and, where it matters, the family of a definition.
QFont textFont(QFont designed, std::string_view fontName, std::string_view fontSize);

/// "0" or nothing is left, "1" right, "2" centre.
Qt::Alignment textAlignment(std::string_view justify);
