/*
 * Draws patterns and templates as small bitmaps beside their files. Text or segments first become
 * a Sketch, which holds flattened lines, mirror lines, a colour and a scale fitted to their
 * extents. Thumbnail then plots that sketch at a given size, so one sketch can serve several
 * pictures. The folder functions build on this: updateThumbnails walks down through the folders
 * and either fills gaps or deletes bitmaps whose pattern is gone.
 */
#include "pattern/files/Thumbs.h"

#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "geometry/points/ExtentsTracker.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/patternPath.h"
#include "platform/paths.h"
#include "platform/picture.h"

#include <QFileInfo>

#include <algorithm>
#include <unordered_set>

namespace Thumbs {

namespace {

constexpr int black = 0;
constexpr int blue = 0xFF6464;
constexpr int green = 0x00FF00;

// What a thumbnail shows, in the coordinates of the design.
struct Sketch {
    std::vector<MyPoint> lines, mirrors;
    int colour = black;  // of the lines
    platform::Scale scale;
};

// The files have as many pixels on every screen, since they may be shown on another.
constexpr int thumbnailSide = 84;

double twipsFor(int pixels) {
    // A pixel is 15 twips at a ratio of 1. Dividing by the ratio cancels the screen's own scaling:
    // 84 pixels are 1260 twips at ratio 1 and 630 at ratio 2.
    return 15 * pixels / platform::pixelRatio();
}

class Thumbnail {
  public:
    explicit Thumbnail(const Sketch& sketch, int side = thumbnailSide)
        : picture(twipsFor(side), twipsFor(side)) {
        // Smoothing depends on the size alone, so a large picture asked for at 84 pixels is drawn
        // without it.
        picture.isSmooth = side != thumbnailSide;
        // The scale has to be set before plotting, as the lines are in design coordinates. Mirrors
        // come last and lie over the pattern.
        picture.setScale(sketch.scale);
        OlvendPattern::plotMyPointAry(picture, sketch.lines, sketch.colour, 1);
        OlvendPattern::plotMyPointAry(picture, sketch.mirrors, green, 1);
    }

    bool save(const std::string& path) const { return picture.save(path + ".bmp"); }
    const QImage& image() const { return picture.image(); }

  private:
    platform::Picture picture;
};

double middleX(const ExtentsTracker& extents) {
    // One side is widened to double first, so the sum is not rounded to a float.
    return (double{extents.minX()} + extents.maxX()) / 2;
}
double middleY(const ExtentsTracker& extents) {
    return (double{extents.minY()} + extents.maxY()) / 2;
}

// Whatever the proportions of a pattern, its diagonal is 7.6 units long on a picture of 7.81, and its middle
// lies at (4, 4).
platform::Scale patternScale(const ExtentsTracker& extents) {
    const double diagonal = double{extents.getDiagonal()};
    // A diagonal of 760 gives a unit of 100; with the middle at (500, 500), the picture starts at
    // (100, 100) and is 781 wide. A pattern without extent gets a unit of 1, which avoids a scale
    // of zero.
    const double unit = diagonal == 0 ? 1 : diagonal / 7.6;
    return {middleX(extents) - 4 * unit, middleY(extents) - 4 * unit, 7.81 * unit, 7.81 * unit};
}

platform::Scale templateScale(const ExtentsTracker& extents) {
    const auto [width, height] = extents.getSides();
    const double longer = std::max(width, height);
    // Leaves a tenth of the longer side free at either end: 100 units are shown on 120, starting
    // 10 before them.
    const double side = longer == 0 ? 1 : 1.2 * longer;
    return {middleX(extents) - side / 2, middleY(extents) - side / 2, side, side};
}

// Of so many curves on so small a picture, nobody can see the steps.
std::vector<MyPoint> linesOf(std::span<const Segment> pattern) {
    constexpr std::size_t mostSteps = 40'000;
    // The steps for each curve shrink as the pattern grows: 100 segments would get 400 and are
    // held to 50, 2,000 get 20, and 20,000 would get 2 but are raised to 4. An empty pattern
    // counts as one segment to avoid dividing by zero.
    const std::size_t steps = mostSteps / std::max<std::size_t>(pattern.size(), 1);
    return patternPath(pattern, static_cast<int>(std::clamp<std::size_t>(steps, 4, 50)));
}

Sketch sketchOf(std::span<const Segment> pattern) {
    const auto path = linesOf(pattern);
    return {path, {}, black, patternScale(ExtentsTracker::of(path))};
}

Sketch sketchOf(const PatternFiler::Template& guide) {
    // A copy, because the type of each mirror is changed for drawing while the guide must keep its
    // own.
    auto mirrors = guide.mirrors;
    for (Segment& mirror : mirrors)
        mirror.linetype = Segment::line;
    const auto lines = linesOf(guide.segments);
    const auto mirrorLines = linesOf(mirrors);
    // The scale is taken from pattern and mirrors together, so mirrors that reach beyond the
    // pattern still fit on the picture.
    auto all = lines;
    all.insert(all.end(), mirrorLines.begin(), mirrorLines.end());
    return {lines, mirrorLines, blue, templateScale(ExtentsTracker::of(all))};
}

/// Of a native pattern file, or of a template.
Sketch sketchOf(std::string_view file) {
    const auto pattern = nativeText::read(file, nativeText::patternFormat);
    // Only text that is no pattern at all is tried as a template. A damaged pattern is drawn with
    // whatever segments its reader returned.
    if (pattern.status != nativeText::isNoPattern) return sketchOf(pattern.segments);
    const auto guide = PatternFiler::readTemplate(file);
    return guide.status == nativeText::wasRead ? sketchOf(guide) : sketchOf(pattern.segments);
}

bool isPattern(std::string_view path) {
    return text::lowerCase(fileManager::getExtension(path)) == "kpf";
}

void makeMissing(const std::string& folder, const std::vector<std::string_view>& files,
                 const std::function<void(const std::string&)>& whenDrawn) {
    for (const auto file : files) {
        const std::string path = folder + std::string(file);
        // An existing bitmap is kept without comparing dates, so this does not refresh one that is
        // out of date.
        if (!isPattern(file) || fileManager::fileExists(path + ".bmp")) continue;
        makeThumbnail(path);
        // The callback may be empty, and calling an empty std::function throws. It is told of the
        // file even when the bitmap could not be saved.
        if (whenDrawn) whenDrawn(path);
    }
}

void deleteOrphans(const std::string& folder, const std::vector<std::string_view>& files) {
    // The names are gathered from the whole listing first, so the order of pattern and bitmap in
    // it does not matter.
    std::unordered_set<std::string> names;
    for (const auto file : files)
        names.insert(text::lowerCase(file));
    for (const auto file : files) {
        if (text::lowerCase(fileManager::getExtension(file)) != "bmp") continue;
        // "Rose.kpf.bmp" gives "rose.kpf", which is looked up among the names. A bitmap such as
        // "photo.bmp" has no pattern extension left and is spared.
        const std::string patternName = fileManager::stripExtension(file);
        if (isPattern(patternName) && !names.contains(patternName))
            fileManager::deleteFile(folder + std::string(file));
    }
}

}  // namespace

bool makeThumbnail(const std::string& path) {
    return Thumbnail(sketchOf(fileManager::readTextFile(path))).save(path);
}

bool makeThumbnail(const std::string& path, std::span<const Segment> pattern) {
    return Thumbnail(sketchOf(pattern)).save(path);
}

bool makeTemplateThumbnail(const std::string& path, const PatternFiler::Template& guide) {
    const bool isEmpty = guide.segments.empty() && guide.mirrors.empty();
    // An empty template counts as success although no bitmap is written.
    return isEmpty || Thumbnail(sketchOf(guide)).save(path);
}

Pictures draw(std::string_view file, int largeSide) {
    // The text is parsed once and the sketch drawn twice, so both pictures show the same lines.
    const Sketch sketch = sketchOf(file);
    return {Thumbnail(sketch).image(), Thumbnail(sketch, largeSide).image()};
}

bool saveThumbnail(const std::string& path, const QImage& thumbnail) {
    platform::Picture picture(twipsFor(thumbnail.width()), twipsFor(thumbnail.height()));
    picture.setPicture(thumbnail);
    return picture.save(path + ".bmp");
}

void updateThumbnails(std::string_view mode, const std::string& folder,
                      const std::function<void(const std::string& path)>& whenDrawn) {
    const std::string subFolders = fileManager::getSubFolders(folder);
    text::forEachPiece(subFolders, fileManager::listSeparator, [&](std::string_view subFolder) {
        // A link may lead back up, or to folders that are not ours.
        if (!QFileInfo(platform::realPath(subFolder)).isSymLink())
            updateThumbnails(mode, std::string(subFolder), whenDrawn);
    });
    const std::string path = fileManager::addBackslash(folder);
    int count = 0;
    // The pieces in `files` are views into this string, so it must live until both functions below
    // are done.
    const std::string listing = fileManager::listDirectory(path + "*.*", false, count);
    auto files = text::split(listing, fileManager::listSeparator);
    if (!files.empty()) files.pop_back();  // behind the last separator
    // The mode is compared in any case; one that matches neither name walks the folders and
    // changes nothing.
    if (text::equalIgnoringCase(mode, "create all")) makeMissing(path, files, whenDrawn);
    if (text::equalIgnoringCase(mode, "clean thumb house")) deleteOrphans(path, files);
}

void cleanThumbnails() {
    updateThumbnails("clean thumb house", platform::installFolder() + "Patterns");
}

}  // namespace Thumbs
