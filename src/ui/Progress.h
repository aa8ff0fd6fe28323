// How an engine shows that its work takes a while, and lets the user stop it:
//
//     Progress progress("Reading the pattern");
//     for (int i = 0; progress.goOn(i, count) && i < count; ++i) …
//
// Work that is soon done costs no window.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

class frmProgress;

class Progress {
  public:
    explicit Progress(std::string work);
    ~Progress();

    /// Asked before each piece of the work. False when the user has stopped it.
    bool goOn(int done, int all);

  private:
    std::string title;
    std::int64_t start;
    std::unique_ptr<frmProgress> window;
};
