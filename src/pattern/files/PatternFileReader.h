// The part of PointListUtils::patternFileToPointList that needs no screen. Whoever has the dialogs derives
// from it and hands itself in.
#pragma once

#include "geometry/paths/patternFiles.h"

class PatternFileReader : public PointListUtils::PatternFileServices {
  public:
    int importPatternFile(const std::string& path) override;
    bool saveHolderAsKPF(const std::string& path) override;
    std::optional<std::string> readKPFfile(const std::string& path) override;
};
