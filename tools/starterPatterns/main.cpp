// Draws the patterns that ship with the program and writes them, with their thumbnails, below a folder
// "Patterns". Given a second folder, it also makes a picture of each design there, pantographs in rows.
//
//   starterPatterns resources [pictures]
#include "designPicture.h"
#include "designs.h"
#include "geometry/points/mathBasics.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/Thumbs.h"
#include "platform/files.h"
#include "platform/paths.h"

#include <QDir>
#include <QGuiApplication>

#include <cmath>
#include <iostream>
#include <stdexcept>

namespace {

// The files count in fiftieths of an inch, with y downwards. Rounded, so that every computer writes the same.
MyPoint stored(Point point) {
    const auto round = [](double inches) { return std::round(inches * 50 * 1000) / 1000 + 0.0; };
    return {MyMath::toSingle(round(point.x)), MyMath::toSingle(round(-point.y))};
}

std::vector<Segment> segmentsOf(const Path& path) {
    std::vector<Segment> segments;
    for (const Path::Piece& piece : path.getPieces()) {
        const MyPoint start = stored(piece.start);
        const MyPoint handle1 = stored(piece.handle1);
        const MyPoint handle2 = stored(piece.handle2);
        const MyPoint end = stored(piece.end);
        const int type = piece.shape == Path::Piece::line  ? Segment::line
                         : piece.shape == Path::Piece::arc ? Segment::arc
                                                           : Segment::spline;
        segments.emplace_back().makeSeg(type, start.x, start.y, handle1.x, handle1.y, handle2.x, handle2.y,
                                        end.x, end.y, 0);
    }
    return segments;
}

void write(const std::string& folder, const std::string& name, const Path& path) {
    const auto segments = segmentsOf(path);
    std::string text;
    constexpr double seed = 0.5;
    nativeText::Writer writer(text, std::string(nativeText::patternFormat) + ' ', segments.size(),
                              nativeText::Quotes::everywhere, seed);
    for (const Segment& segment : segments)
        writer.writeSegment(segment);
    const std::string place = platform::installFolder() + "Patterns\\" + folder;
    QDir().mkpath(platform::realPath(place));
    const std::string file = place + '\\' + name + ".kpf";
    if (!platform::writeFile(file, text) || !Thumbs::makeThumbnail(file, segments))
        throw std::runtime_error(file + ": " + platform::fileError());
}

void write(const std::string& folder, const std::vector<Design>& designs) {
    for (const Design& design : designs)
        write(folder, design.name, design.path);
}

// A square to draw a block in, with a mirror down its middle. Its text differs with every writing, so one
// that is there stays.
void writeTemplate() {
    const auto line = [](int type, float x1, float y1, float x2, float y2) {
        Segment made;
        made.makeSeg(type, x1, y1, 0, 0, 0, 0, x2, y2, 0);
        return made;
    };
    constexpr float half = 500;
    const std::array sides{
        line(Segment::line, -half, -half, half, -half), line(Segment::line, half, -half, half, half),
        line(Segment::line, half, half, -half, half), line(Segment::line, -half, half, -half, -half)};
    const std::array mirrors{line(Segment::doubleMirror, 0, -half, 0, half)};
    const std::string folder = platform::installFolder() + R"(Patterns\Templates)";
    const std::string file = folder + R"(\Mirrored Block.kpf)";
    QDir().mkpath(platform::realPath(folder));
    if (platform::readFile(file)) return;
    if (!platform::writeFile(file, PatternFiler::writeTemplate(sides, mirrors)) ||
        !Thumbs::makeThumbnail(file))
        throw std::runtime_error(file + ": " + platform::fileError());
}

void writeLibrary() {
    writeTemplate();
    write("Pantos", pantographs());
    // The edge-to-edge wizard shows no other folder.
    write("Edge-to-Edge", pantographs());
    write("Continous Line", lines());
    write("Block", blocks());
    write("Triangle", triangles());
    for (const BorderSet& set : borderSets()) {
        write("Border Sets", set.name + " Border", set.border);
        // The quilt layout turns the corner at the upper right for the others, the borders designer that at
        // the upper left.
        write("Border Sets", set.name + " Corner", set.corner.turnedBy(-90));
        write("Corner", set.name + " Corner", set.corner);
    }
}

}  // namespace

int main(int argc, char* argv[]) {
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    const QStringList arguments = QGuiApplication::arguments();
    if (arguments.size() < 2) {
        std::cerr << "starterPatterns resources [pictures]\n";
        return 1;
    }
    try {
        platform::setInstallFolder(arguments[1]);
        writeLibrary();
        if (arguments.size() > 2) drawDesigns(arguments[2]);
    } catch (const std::exception& problem) {
        std::cerr << problem.what() << '\n';
        return 1;
    }
    return 0;
}
