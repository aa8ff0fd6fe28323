// Keeps the install folder to one running program: a second one would write over the undo steps of the first.
// main() holds it as long as the program runs.
#pragma once

#include <QLockFile>

class OnlyCopy {
  public:
    OnlyCopy();

    /// Waits a moment for a copy that is about to end, as this one may have been started in its place.
    bool isAlone();

  private:
    QLockFile lock;
};
