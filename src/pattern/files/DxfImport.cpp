/*
 * Reads a text DXF drawing into a pattern of strokes. The drawing is walked once from the front:
 * hidden layers and the whereabouts of blocks are noted as they pass, then the entities are turned
 * into strokes and reading stops. A block is read when an insert first asks for it, into strokes
 * of its own, which are then copied through a frame to each place. Errors in the file are thrown
 * as DxfError from any depth and become a refused pattern in importDXF.
 */
#include "pattern/files/DxfImport.h"

#include "core/text/text.h"
#include "pattern/files/angleSteps.h"
#include "pattern/files/dxfStrokes.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <string>
#include <utility>

namespace {

using namespace dxfCurves;
using Kind = Strokes::Kind;

// DXF gives the y of a point under the code of its x plus 10, such as 10 and 20 or 11 and 21.
Place placeOf(const DxfObject& object, int codeOfX) {
    return {object.number(codeOfX), object.number(codeOfX + 10)};
}

Places placesOf(const DxfObject& object, int codeOfX) {
    const auto x = object.all(codeOfX);
    const auto y = object.all(codeOfX + 10);
    // The coordinates are collected in two separate lists and paired by position, so one missing
    // value would shift all later points.
    if (x.size() != y.size()) throw DxfError("A point has only one coordinate.");
    // Checked before the list of places is allocated.
    if (x.size() > ForeignPattern::mostPoints / 10) throw DxfError("The pattern has too many points.");
    Places places(x.size());
    for (std::size_t i = 0; i < x.size(); ++i)
        places[i] = {x[i], y[i]};
    return places;
}

// Some programs write every bend as a spline of its own. With all points of thousands of them a pattern would
// become larger than the program can hold.
int samplesPerSpline(std::string_view file) {
    constexpr int mostSamples = 400'000;  // of all splines; the drawing may hold more than these
    constexpr int fewestSamples = 16;
    constexpr std::string_view type = "\nSPLINE";
    // Starts at 1, so there is no division by zero and the count is one too high. It is an
    // estimate from the raw text, made before any object is read.
    int splines = 1;
    for (auto place = file.find(type); place != std::string_view::npos; place = file.find(type, place + 1))
        ++splines;
    // With 9,999 splines each gets 40 samples, or the default of Spline if that is lower; with
    // 99,999 the 4 are raised to 16. The default must not be below 16, as clamp needs ordered
    // bounds.
    return std::clamp(mostSamples / splines, fewestSamples, Spline().samples);
}

// Serves for one reading, since read moves the pattern out. Blocks keep views of their text, so
// that text must outlive the drawing.
class Drawing {
  public:
    explicit Drawing(std::string_view file) : objects(file), splineSamples(samplesPerSpline(file)) {}

    ForeignPattern read() {
        DxfObject object;
        bool isComplete = false;
        while (!isComplete) {
            if (!objects.next(object)) throw DxfError("The file is incomplete.");
            if (object.type == "LAYER") addLayer(object);
            if (object.type == "BLOCK") addBlock(object);
            // The entities are judged by the layers and blocks known at this point; what follows
            // their section is not read.
            if (object.type == "SECTION" && text::equalIgnoringCase(object.name(2), "ENTITIES")) {
                readEntities(objects, strokes);
                isComplete = true;
            }
            // A file that reaches EOF without entities is no error and gives a pattern without
            // strokes.
            isComplete |= object.type == "EOF";
        }
        strokes.appendTo(pattern);
        return std::move(pattern);
    }

  private:
    // An insert on a layer that is off is still followed, as parts of its block may be on other
    // layers; on a frozen layer the whole insert is left out.
    enum class Visibility { shown, off, frozen };

    struct Block {
        std::string_view text;
        Place origin;
        Strokes strokes;
        // The middle state marks a block whose reading has begun, by which an insert of itself is
        // recognised.
        enum { unread, beingRead, known } state = unread;
    };

    void addLayer(const DxfObject& layer) {
        const bool isFrozen = (layer.whole(70) & 1) != 0;
        const bool isOff = layer.whole(62) < 0;  // the colour, as a negative number
        // Layers that are shown are not stored, so one not found counts as shown. Frozen wins over
        // off, being the stronger: flag 1 with colour -7 is frozen.
        if (isFrozen || isOff)
            hiddenLayers[text::upperCase(layer.name(2))] = isFrozen ? Visibility::frozen : Visibility::off;
    }

    // Only remembers where its objects stand: many blocks are never used.
    void addBlock(const DxfObject& block) {
        DxfObject object;
        const char* begin = nullptr;
        do {
            if (!objects.next(object)) throw DxfError("The file is incomplete.");
            // Set at the first object after the block's head, and not moved after that.
            if (!begin) begin = objects.start();
        } while (object.type != "ENDBLK");
        // Ends where ENDBLK starts, so the text of a block has no closing object and simply runs
        // out. An empty block gives an empty text.
        const std::string_view content(begin, static_cast<std::size_t>(objects.start() - begin));
        // Of two blocks with the same name the later one holds.
        blocks.insert_or_assign(text::upperCase(block.name(2)),
                                Block{content, placeOf(block, 10), Strokes(points)});
    }

    // Up to the end of the section or of the text.
    void readEntities(DxfObjects& source, Strokes& out) {
        DxfObject object;
        bool hasObject = source.next(object);
        while (hasObject && object.type != "ENDSEC" && object.type != "EOF") {
            if (object.type == "POLYLINE") {
                // readPolyline has already fetched the object after the vertices; fetching another
                // here would lose it.
                hasObject = readPolyline(source, object, out);
                continue;
            }
            addEntity(object, out);
            hasObject = source.next(object);
        }
        // The text of a block may run out, but the file itself must close its section.
        if (!hasObject && &source == &objects) throw DxfError("The file is incomplete.");
    }

    // Layer 0 of a block means the layer on which the block is inserted.
    bool isOnInsertsLayer(const DxfObject& object, const Strokes& out) const {
        // The strokes being filled tell where the object stands: each block has its own, and the
        // member belongs to the drawing itself.
        const bool isInBlock = &out != &strokes;
        return isInBlock && object.name(8) == "0";
    }

    Visibility layerOf(const DxfObject& object, const Strokes& out) const {
        // For an object on the insert's layer the decision waits until the block is inserted, when
        // that layer is known.
        if (hiddenLayers.empty() || isOnInsertsLayer(object, out)) return Visibility::shown;
        const auto hidden = hiddenLayers.find(text::upperCase(object.name(8)));
        return hidden == hiddenLayers.end() ? Visibility::shown : hidden->second;
    }

    bool isShown(const DxfObject& object, const Strokes& out) const {
        const bool isInvisible = object.whole(60) == 1;
        const bool isOnPaper = object.whole(67) == 1;  // the frame and the title of a printed sheet
        if (isInvisible || isOnPaper) return false;
        const auto layer = layerOf(object, out);
        // A block may have parts on other layers than the one that is off.
        return layer == Visibility::shown || (layer == Visibility::off && object.type == "INSERT");
    }

    void addEntity(const DxfObject& object, Strokes& out) {
        // Taken before the check for visibility, so texts on hidden layers count too. Texts inside
        // blocks are left out.
        if (object.type == "TEXT" && &out == &strokes) addText(object);
        using Add = void (Drawing::*)(const DxfObject&, Strokes&);
        static const std::map<std::string_view, Add> known{
            {"LINE", &Drawing::addLine},       {"ARC", &Drawing::addArc},
            {"CIRCLE", &Drawing::addCircle},   {"LWPOLYLINE", &Drawing::addPolyline},
            {"ELLIPSE", &Drawing::addEllipse}, {"SPLINE", &Drawing::addSpline},
            {"INSERT", &Drawing::addInsert}};
        const auto found = known.find(object.type);
        // Types without an entry in the table are skipped silently.
        if (found == known.end() || !isShown(object, out)) return;
        out.isOnInsertsLayer = isOnInsertsLayer(object, out);
        (this->*found->second)(object, out);
    }

    // The author's notice is written in a line type of its own.
    void addText(const DxfObject& object) {
        if (text::equalIgnoringCase(object.name(6), "HIDDEN")) {
            pattern.addNotice(object.line(1));
        } else {
            pattern.texts += object.line(1);
            pattern.texts += text::lineEnd;
        }
    }

    void addLine(const DxfObject& object, Strokes& out) {
        auto& line = out.open();
        line.push_back(placeOf(object, 10));
        line.push_back(placeOf(object, 11));
        out.close(Kind::line);
    }

    void addArc(const DxfObject& object, Strokes& out) {
        addDxfArc(out.open(), placeOf(object, 10), object.number(40), object.number(50), object.number(51));
        // Arcs, circles and flat polylines are given in a plane of their own, at a height along
        // its normal, and have to be brought into the drawing. Lines, ellipses and splines are
        // already in its coordinates and close without a frame.
        out.close(Kind::arc, planeOf(object, object.number(30)));
    }

    void addCircle(const DxfObject& object, Strokes& out) {
        addDxfCircle(out.open(), placeOf(object, 10), object.number(40));
        out.close(Kind::curve, planeOf(object, object.number(30)));
    }

    void addEllipse(const DxfObject& object, Strokes& out) {
        const auto normal = normalOf(object);
        const auto major = placeOf(object, 11);
        const double majorZ = object.number(31);
        const double ratio = object.number(40, 1);
        // The cross product of normal and major axis, times the ratio; its z is not needed. With
        // normal (0, 0, 1), major axis (4, 0, 0) and ratio 0.5 the minor axis is (0, 2).
        const Place minor{(normal.y * majorZ - normal.z * major.y) * ratio,
                          (normal.z * major.x - normal.x * majorZ) * ratio};
        addDxfEllipse(out.open(), placeOf(object, 10), major, minor, object.number(41),
                      object.number(42, fullTurn));
        out.close(Kind::arc);
    }

    void addSpline(const DxfObject& object, Strokes& out) {
        pattern.hasSplines = true;
        // The order is fixed by the fields of the spline: degree, closed flag, control points,
        // knots, weights, fit points, both end tangents and the number of samples.
        addDxfSpline(out.open(), {object.whole(71, 3), (object.whole(70) & 1) != 0, placesOf(object, 10),
                                  object.all(40), object.all(41), placesOf(object, 11), placeOf(object, 12),
                                  placeOf(object, 13), splineSamples});
        out.close(Kind::curve);
    }

    // Each vertex begins with its x.
    void addPolyline(const DxfObject& object, Strokes& out) {
        std::vector<Vertex> vertices;
        // Goes through the groups in file order, because y and bulge belong to the x before them.
        // A vertex without a bulge keeps 0, a straight edge.
        for (const auto& [code, value] : object.groups) {
            if (code == 10) vertices.push_back({{DxfObject::toNumber(value), 0}, 0});
            // Until the first x there is no vertex to write to.
            if (vertices.empty()) continue;
            if (code == 20) vertices.back().place.y = DxfObject::toNumber(value);
            if (code == 42) vertices.back().bulge = DxfObject::toNumber(value);
        }
        const bool isClosed = (object.whole(70) & 1) != 0;
        addDxfPolyLine(out.open(), vertices, isClosed);
        out.close(Kind::line, planeOf(object, object.number(38)));
    }

    // The older form, whose vertices are objects of their own. Reads on to the first object that is none.
    bool readPolyline(DxfObjects& source, DxfObject& object, Strokes& out) {
        constexpr int closed = 1;
        constexpr int inSpace = 8;
        constexpr int mesh = 16 | 64;
        constexpr int controlPoint = 16;  // of a vertex: the curve through the others was drawn with its help
        // A copy, as the loop below overwrites the object with each vertex.
        const DxfObject polyline = object;
        const int flags = polyline.whole(70);
        std::vector<Vertex> vertices;
        bool hasObject = false;
        // The first object that is no vertex ends the loop and stays in the parameter for the
        // caller.
        while ((hasObject = source.next(object)) && object.type == "VERTEX")
            if ((object.whole(70) & controlPoint) == 0)
                vertices.push_back({placeOf(object, 10), object.number(42)});
        // Decided after the vertices are read, so that those of a mesh or a hidden polyline are
        // used up as well and do not reach the caller.
        if ((flags & mesh) == 0 && isShown(polyline, out)) {
            out.isOnInsertsLayer = isOnInsertsLayer(polyline, out);
            addDxfPolyLine(out.open(), vertices, (flags & closed) != 0);
            const bool isFlat = (flags & inSpace) == 0;
            out.close(Kind::line, isFlat ? planeOf(polyline, polyline.number(30)) : Frame{});
        }
        return hasObject;
    }

    // A block, once or in rows and columns.
    void addInsert(const DxfObject& object, Strokes& out) {
        const auto found = blocks.find(text::upperCase(object.name(2)));
        if (found == blocks.end()) return;
        // The reference holds while nested blocks are read: a map does not move its elements, and
        // reading entities adds no blocks.
        Block& block = found->second;
        if (block.state == Block::unread) readBlock(block);
        const bool isLayerOff = layerOf(object, out) == Visibility::off;
        // One that contains itself cannot be drawn.
        if (block.state == Block::beingRead || !block.strokes.areShown(isLayerOff)) return;

        const double angle = object.number(50) * MyMath::pi / 180;
        const double cosine = std::cos(angle);
        const double sine = std::sin(angle);
        const Frame turned{cosine, -sine, 0, sine, cosine, 0};
        const Frame scaled{object.number(41, 1), 0, 0, 0, object.number(42, 1), 0};
        // Brings the base point of the block to the origin, so that scaling and turning go about
        // it.
        const Frame moved{1, 0, -block.origin.x, 0, 1, -block.origin.y};
        const Frame plane = planeOf(object, object.number(30));
        const auto place = placeOf(object, 10);
        // A count of zero or less still draws the block once.
        const int columns = std::max(object.whole(70, 1), 1);
        const int rows = std::max(object.whole(71, 1), 1);
        for (int row = 0; row < rows; ++row) {
            for (int column = 0; column < columns; ++column) {
                // The grid turns with the insert but its spacing is not scaled: at 90 degrees a
                // column distance of 5 puts the second column at (0, 5).
                const Place step = turned({column * object.number(44), row * object.number(45)});
                const Frame placed{1, 0, place.x + step.x, 0, 1, place.y + step.y};
                // The frames act from right to left. With base point (1, 0), scale 2, 90 degrees
                // and insertion at (10, 10), the point (3, 0) becomes (2, 0), (4, 0), (0, 4) and
                // at last (10, 14), before the plane is applied.
                out.insert(block.strokes, plane.after(placed).after(turned).after(scaled).after(moved),
                           isLayerOff);
            }
        }
    }

    void readBlock(Block& block) {
        constexpr int deepestBlock = 50;
        // Limits the recursion through addInsert. The depth is not counted back on a throw, as
        // that ends the whole import.
        if (++depth > deepestBlock) throw DxfError("The blocks of the drawing are nested too deeply.");
        // Must be set before the entities are read, or a block that contains itself would be read
        // again without end.
        block.state = Block::beingRead;
        DxfObjects source(block.text);
        readEntities(source, block.strokes);
        block.state = Block::known;
        --depth;
    }

    DxfObjects objects;
    int splineSamples;
    std::map<std::string, Visibility> hiddenLayers;
    std::map<std::string, Block> blocks;  // both by their names in upper case
    int depth = 0;
    // Must stay before the strokes, which are built on it; the strokes of the blocks get the same
    // points.
    Places points;
    Strokes strokes{points};
    ForeignPattern pattern;
};

}  // namespace

namespace DxfImport {

ForeignPattern importDXF(std::string_view file) {
    constexpr std::size_t signature = 22;
    ForeignPattern refused;
    // Looks at the beginning only, before any parsing, so that a binary file gets an explanation
    // instead of a reading error. A shorter file is no problem for substr.
    if (file.substr(0, signature).find("Binary DXF") != std::string_view::npos) {
        refused.refuse("This is a binary DXF file. Please save the drawing as a text (ASCII) DXF file.");
        return refused;
    }
    try {
        auto pattern = Drawing(withoutByteOrderMark(file)).read();
        pattern.finish();
        return pattern;
    } catch (const DxfError& error) {
        // Nothing of a partly read drawing is returned; the pattern carries the message alone.
        refused.refuse(error.what());
        return refused;
    }
}

}  // namespace DxfImport
