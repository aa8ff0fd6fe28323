// Pictures to judge the designs by.
#pragma once

#include <QString>

/// One PNG for each design: a pantograph as three repeats in three rows, a border with its corners as a
/// frame. Throws when one cannot be written.
void drawDesigns(const QString& folder);
