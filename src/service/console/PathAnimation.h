// Draws a path line by line, for a person who wants to see in which order it is sewn. Everything else goes on
// meanwhile.
#pragma once

#include "geometry/paths/pointListDrawing.h"
#include "geometry/points/MyPoint.h"
#include "platform/clock.h"

#include <functional>
#include <string>
#include <vector>

class PathAnimation {
  public:
    /// `progress` is told the section and the line just drawn, several times a second.
    using Progress = std::function<void(const std::string& sectionAndLine)>;

    PathAnimation(platform::Picture& on, Progress tell) : picture(on), progress(std::move(tell)) {}

    void start(std::vector<MyPoint> ofPath, const PointListUtils::PathLook& withLook, int msPerLine);
    void stop() { timer.stop(); }
    bool isRunning() const { return timer.isRunning(); }

  private:
    void drawNextLines();

    platform::Picture& picture;
    Progress progress;
    platform::Timer timer{[this] { drawNextLines(); }};
    std::vector<MyPoint> path;
    PointListUtils::PathLook look;
    int linesAtATime = 1;
    std::size_t next = 0;  // the point to which the next line leads
    int section = 0, line = 0;
};
