// How a document becomes the active one. A cached copy gives way only to one that has arrived whole.
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/program/copyJobs.h"
#include "core/program/KeyUtils.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "help/documents/HelpDocument.h"
#include "help/documents/helpFolders.h"
#include "help/documents/helpPictures.h"
#include "help/documents/TelluxHandlerNew.h"
#include "platform/files.h"
#include "platform/http.h"
#include "platform/webAddress.h"

#include <algorithm>

namespace TelluxHandlerNew {

using helpFolders::fileIn;

namespace {

// The result is false in each case, so a caller can show the message and fail in one return.
bool refuse(const std::string& message) {
    TsUtilities::tsMessageBox("", message, "OK");
    return false;
}

std::string readIndex(std::string_view key, std::string_view name) {
    return fileManager::readTextFile(getFolderpath(key, name) + "index.txt");
}

// Compares what the two texts state, not what they contain, and two texts without a checksum count
// as the same. Callers therefore check one of them with isChecksumValid() first.
bool haveSameChecksum(std::string_view a, std::string_view b) {
    return xmiUtils::viewTag(a, "CHECKSUM") == xmiUtils::viewTag(b, "CHECKSUM");
}

/// The pages whose pictures are not in the folder. A name with a path in it is no picture of the document.
std::vector<ContextHelpScreen> pagesLackingPictures(std::string_view index, const std::string& folder) {
    std::vector<ContextHelpScreen> pages = HelpDocument::fromText(index).pages;
    // A page without a picture has an empty name, which is no bare name, so it drops out here too.
    // The folder must end in a backslash.
    std::erase_if(pages, [&](const ContextHelpScreen& page) {
        return !helpFolders::isBareName(page.pic) || fileManager::fileExists(folder + page.pic);
    });
    return pages;
}

/// Published documents give it in inches, those made here in pixels: then it is empty.
QSize getScreenImageSize(const ContextHelpScreen& page) {
    constexpr int pixelsPerInch = 96, largest = 4096;
    // A width of 6.5 inches gives 624 pixels. A width of 640 that was meant in pixels would give
    // 61440, far over the limit, and so the empty size that makes cacheImages() copy the picture
    // unchanged.
    const QSize size(numbers::toInt32(numbers::toDouble(page.imageWidth) * pixelsPerInch),
                     numbers::toInt32(numbers::toDouble(page.imageHeight) * pixelsPerInch));
    return std::max(size.width(), size.height()) > largest ? QSize() : size;
}

void cacheImages(std::string_view index, const std::string& source, const std::string& cache) {
    for (const ContextHelpScreen& page : pagesLackingPictures(index, cache)) {
        const QImage picture = helpPictures::read(fileIn(source, page.pic));
        // A picture that the source lacks or that cannot be read is passed over, and the document
        // is cached without it.
        if (picture.isNull()) continue;
        if (const QSize size = getScreenImageSize(page); size.isEmpty()) {
            fileManager::copyFileOver(source + page.pic, cache + page.pic);
        } else {
            helpPictures::writeResized(picture, fileIn(cache, page.pic), size);
        }
        // Made from the full picture, not from the resized one.
        helpPictures::writeThumbnail(picture, fileIn(cache, helpPictures::thumbnailName(page.pic)));
    }
}

bool activateCachedDoc(const std::string& name) {
    const std::string active = getFolderpath("ACTIVEDOC");
    return fileManager::copyFolderFiles(getFolderpath("CACHE", name), active, true) ||
           refuse("'" + name + "' could not be opened:\r\n" + fileManager::withReason(active));
}

bool cacheAndActivate(const std::string& name, const std::string& index, const std::string& pictures) {
    const std::string cache = getFolderpath("CACHE", name);
    // With another checksum the cached pictures belong to a different state of the document, and
    // cacheImages() would keep them because it fills only gaps. The list's thumbnail lies in the
    // same folder, so it is read before the deletion and written back after it.
    if (!haveSameChecksum(index, readIndex("CACHE", name))) {
        const auto thumbnail = platform::readFile(listThumbnail(name));
        fileManager::deleteFolder(cache, true);
        if (thumbnail) platform::writeFile(listThumbnail(name), *thumbnail);
    }
    cacheImages(index, pictures, cache);
    // The index is written after the pictures. If the work breaks off earlier in a new cache
    // folder, no valid index is there and the next loadIDOC() starts afresh.
    return helpFolders::saveOrTell(cache + "index.txt", index) && activateCachedDoc(name);
}

/// False when a picture that the site has did not arrive.
bool downloadToCacheTmp(const std::string& name, const std::vector<ContextHelpScreen>& pages) {
    const std::string arrivals = getFolderpath("CACHETMP");
    fileManager::deleteFolder(arrivals, true);
    // Stops at the first failure. A 404 counts as success, since asking again would bring no
    // picture, and so does a title that can give no file name.
    return std::ranges::all_of(pages, [&](const ContextHelpScreen& page) {
        const std::string file = KeyUtils::removeBlanks(page.title) + ".jpg", path = fileIn(arrivals, file);
        if (path.empty()) return true;
        const platform::HttpAnswer answer =
            platform::download({getFolderpath("ONLINEDOC", name) + platform::nameInAddress(file)}, path);
        return answer.isOk() || answer.status == 404;
    });
}

// The flags build on each other: isSound needs isThere, and hasPictures is set only for a sound
// index. So hasPictures alone tells that the arrival is whole.
struct Arrival {
    std::string index;
    bool isThere = false, isSound = false, hasPictures = false;
};

Arrival download(const std::string& name) {
    const platform::Wait together;
    const platform::HttpAnswer answer = platform::httpPost({getFolderpath("ONLINEDOC", name) + "index.txt"});
    Arrival arrival{answer.body};
    arrival.isThere = answer.isOk() && !xmiUtils::viewTag(answer.body, "CONTENT").empty();
    arrival.isSound = arrival.isThere && isChecksumValid(answer.body);
    if (!arrival.isSound) return arrival;
    // If the cache holds this very version, only the pictures it lacks are fetched; otherwise all
    // are.
    const bool isKnown = haveSameChecksum(answer.body, readIndex("CACHE", name));
    // Must come before the pages are compared with this folder, or pictures left from an earlier
    // document would count as present.
    fileManager::deleteFolder(getFolderpath("CACHETMP"), true);
    arrival.hasPictures = downloadToCacheTmp(
        name, pagesLackingPictures(answer.body, getFolderpath(isKnown ? "CACHE" : "CACHETMP", name)));
    return arrival;
}

bool loadFromOnline(const std::string& name, bool hasOlderCopy) {
    const Arrival arrival = download(name);
    // Any failure falls back on the older copy without a message. Without such a copy a sound
    // index is used even if a picture failed; the cache is then incomplete, and the next
    // loadIDOC() tries the site again.
    if (hasOlderCopy && !arrival.hasPictures) return activateCachedDoc(name);
    if (!arrival.isSound)
        return refuse("'" + name + (arrival.isThere ? "' has been corrupted." : "' cannot be found."));
    return cacheAndActivate(name, arrival.index, getFolderpath("CACHETMP"));
}

}  // namespace

// A sound local document comes first, then a cached copy that is complete and current or the only
// one within reach offline, then the site.
bool loadIDOC(const std::string& name) {
    if (!helpFolders::isDocumentName(name)) return refuse("'" + name + "' cannot be found.");
    const std::string local = readIndex("LOCAL", name), cached = readIndex("CACHE", name);
    // A copy that lacks a picture can be read all the same; the picture is looked for again where that can
    // be.
    const bool hasCopy = isChecksumValid(cached);
    const bool isComplete = hasCopy && pagesLackingPictures(cached, getFolderpath("CACHE", name)).empty();
    if (isChecksumValid(local)) {
        // A complete cached copy of the same version spares the work on the pictures; otherwise
        // the local folder fills the cache.
        if (isComplete && haveSameChecksum(local, cached)) return activateCachedDoc(name);
        return cacheAndActivate(name, local, getFolderpath("LOCAL", name));
    }
    const bool isOnline = KeyUtils::state.onlineFlag;
    if (hasCopy && (!isOnline || (isComplete && !isOutdated(name)))) return activateCachedDoc(name);
    // A local text that fails its checksum is reported, not replaced from the site. With a sound
    // cached copy it is disregarded.
    if (!hasCopy && !local.empty()) return refuse("'" + name + "' has been corrupted.");
    return isOnline ? loadFromOnline(name, hasCopy) : refuse("You must be online to access '" + name + "'.");
}

}  // namespace TelluxHandlerNew
