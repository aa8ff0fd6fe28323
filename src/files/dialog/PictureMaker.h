// Draws pattern files for the file dialog, one after another, beside the user interface: so no touch ever
// waits for a large design. Files without a thumbnail get one on the way.
#pragma once

#include <QImage>

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <utility>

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
    std::shared_ptr<const Job> current;  // the one at work
    bool isWanted = false;
};
