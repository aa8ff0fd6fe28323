#include "files/dialog/PictureMaker.h"

#include "core/fileManager.h"
#include "pattern/files/Thumbs.h"
#include "platform/paths.h"

#include <QCoreApplication>
#include <QFileInfo>
#include <QThreadPool>

namespace {

// Of a larger file the thumbnail has to do: a finer picture is not worth the memory and the time.
constexpr qint64 largestFile = 2'000'000;

bool isWorthIt(const PictureMaker::Job& job) {
    return job.needsThumbnail || QFileInfo(platform::realPath(job.path)).size() <= largestFile;
}

}  // namespace

void PictureMaker::draw(std::deque<Job> files, int side) {
    waiting = std::move(files);
    std::erase_if(waiting, [](const Job& job) { return !isWorthIt(job); });
    pictureSide = side;
    isWanted = false;
    if (!current) drawNext();
}

void PictureMaker::drawNext() {
    if (waiting.empty()) return;
    current = std::make_shared<const Job>(std::move(waiting.front()));
    waiting.pop_front();
    isWanted = true;
    const auto finish = [this, job = std::weak_ptr(current)](const Thumbs::Pictures& pictures) {
        // The job goes with its maker.
        const auto done = job.lock();
        if (!done) return;
        if (done->needsThumbnail && fileManager::fileExists(done->path))
            Thumbs::saveThumbnail(done->path, pictures.thumbnail);
        if (isWanted) tell(*done, pictures.large);
        current.reset();
        drawNext();
    };
    // The other thread gets a text and gives back pictures. It touches nothing else.
    QThreadPool::globalInstance()->start([file = fileManager::readTextFile(current->path), side = pictureSide,
                                          finish] {
        QMetaObject::invokeMethod(
            qApp, [pictures = Thumbs::draw(file, side), finish] { finish(pictures); }, Qt::QueuedConnection);
    });
}
