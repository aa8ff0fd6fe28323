// Writes trace lines to supt\trace\trace.txt: only where somebody has put that file there beforehand.
#pragma once

#include "core/records/StringBuilder.h"

#include <string>
#include <string_view>

class CodeTracer {
  public:
    void init();
    /// The file always holds all lines so far, whatever happens next.
    void add(std::string_view line);

  private:
    StringBuilder traceLines;
    std::string tracePath;
    bool traceEnabled = false;
};
