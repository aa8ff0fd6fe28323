/*
 * Works through a queue of pattern files by timer, one file a tick, so that events get their turn
 * in between. A new call of draw replaces whatever was still waiting.
 */
#include "files/dialog/PictureMaker.h"

#include "core/files/fileManager.h"
#include "pattern/files/Thumbs.h"
#include "platform/paths.h"

#include <QFileInfo>

#include <utility>

namespace {

// Of a larger file the thumbnail has to do: a finer picture would keep a finger waiting.
constexpr qint64 largestFile = 1'000'000;

// A missing thumbnail outweighs the size limit.
bool isWorthIt(const PictureMaker::Job& job) {
    const QFileInfo file(platform::realPath(job.path));
    return file.isFile() && (job.needsThumbnail || file.size() <= largestFile);
}

}  // namespace

void PictureMaker::draw(std::deque<Job> files, int side) {
    waiting = std::move(files);
    pictureSide = side;
    timer.start(1);
}

void PictureMaker::drawNext() {
    if (waiting.empty()) return timer.stop();
    const Job job = std::move(waiting.front());
    waiting.pop_front();
    // Skipped files are not reported to the asker.
    if (!isWorthIt(job)) return;
    const auto pictures = Thumbs::draw(fileManager::readTextFile(job.path), pictureSide);
    // Saved before the asker is told, who can then count on the attempt having been made.
    if (job.needsThumbnail) Thumbs::saveThumbnail(job.path, pictures.thumbnail);
    tell(job, pictures.large);
}
