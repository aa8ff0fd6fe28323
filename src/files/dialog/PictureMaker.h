// Draws pattern files for the file dialog, one after another, and lets every touch in between. Files without
// a thumbnail get one on the way.
#pragma once

#include "platform/clock.h"

#include <QImage>

#include <deque>
#include <functional>
#include <string>

class PictureMaker {
  public:
    struct Job {
        int index = 0;  // by which the asker knows the file
        std::string path;
        bool needsThumbnail = false;
    };
    using WhenDrawn = std::function<void(const Job& job, const QImage& picture)>;

    explicit PictureMaker(WhenDrawn whenDrawn) : tell(std::move(whenDrawn)) {}

    /// These files and no others from now on. `side` is that of the pictures in pixels.
    void draw(std::deque<Job> files, int side);

  private:
    void drawNext();

    WhenDrawn tell;
    std::deque<Job> waiting;
    int pictureSide = 0;
    platform::Timer timer{[this] { drawNext(); }};
};
