/*
 * Writes the quilt as lines of text and reads it back. One pair of templates fixes the order of
 * the lines, and runs with either the writer or the reader, so the two cannot drift apart. A file
 * holds the sizes, a record for each cell column by column, then a section for each different
 * pattern, and an end mark. The reader remembers its first fault instead of stopping, and the
 * steps ask for it before they use what was read; a faulty file gives no contents at all.
 */
#include "quilt/blocks/quiltText.h"

#include "core/files/fileNames.h"
#include "core/files/programFolders.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "core/text/textLines.h"
#include "pattern/files/Encryption.h"
#include "platform/paths.h"
#include "quilt/blocks/BlockPattern.h"
#include "quilt/blocks/Ripple.h"

#include <limits>
#include <map>

namespace quiltText {

namespace {

constexpr std::string_view patternStart = "RV PATTERN", patternEnd = "RV PATTERN END";
constexpr std::string_view quiltEnd = "END OF RVQUILT";
constexpr std::string_view extension = ".kpf";

struct Limits {
    int lower, upper;
};
constexpr Limits byte{0, 255}, word{-32768, 32767}, envelope{Ripple::normal, Ripple::arches};
constexpr Limits anyWhole{std::numeric_limits<int>::min(), std::numeric_limits<int>::max()};

/// A block as the file has it.
struct Record {
    Block block = {};
    std::string label = {}, pattern = {};
    Cell cell = {};
    int selected = 0;
    int Flags = 0;  // means nothing to a reader
};

/// The lines of a record in their order, for the reader and the writer.
template <typename File>
void eachLine(Record& record, File& file) {
    // The order of these calls is the file format. Moving, adding or dropping one changes writing
    // and reading alike, and files written before no longer fit.
    Block& block = record.block;
    file.name(record.label);
    for (float* value : {&block.width, &block.height, &block.xOffset, &block.yOffset})
        file.number(*value);
    file.name(record.pattern);
    for (float* value :
         {&block.ScootH, &block.ScootV, &block.ScaleH, &block.ScaleV, &block.PermaScaleH, &block.PermaScaleV,
          &block.PatWidth, &block.PatHeight, &block.EndToEnd, &block.LengthH, &block.LengthV})
        file.number(*value);
    for (int* value : {&block.FlipH, &block.FlipV, &block.rotate, &block.Qty})
        file.whole(*value, word);
    file.whole(block.NestMode, byte);
    file.whole(block.ENVT, envelope);
    file.number(block.RepT);
    file.whole(block.ENVB, envelope);
    file.number(block.RepB);
    for (int* value : {&block.InvT, &block.InvB, &record.selected})
        file.whole(*value, word);
    file.whole(block.Merged, {Block::plain, Block::covered});
    for (int* value :
         {&record.cell.row, &record.cell.col, &block.MergeCol, &block.MergeRow, &block.TriangleMode})
        file.whole(*value, byte);
    file.whole(block.numPoints, anyWhole);
    file.number(block.StitchLength);
    for (int* value : {&block.TrimMode, &record.Flags, &block.Future})
        file.whole(*value, word);
    for (float* value : {&block.top, &block.left, &block.Right, &block.Bottom})
        file.number(*value);
}

template <typename File>
void eachSize(Quilt& quilt, File& file) {
    file.number(quilt.width);
    file.number(quilt.height);
    // At least one each way, and a bounded number, because these two decide how many records are
    // read next.
    file.whole(quilt.Columns, {1, Quilt::mostBlocks});
    file.whole(quilt.rows, {1, Quilt::mostBlocks});
    file.number(quilt.BlockWidth);
    file.number(quilt.BlockHeight);
}

struct Writer {
    void number(float value) {
        numbers::append(file, value);
        file += text::lineEnd;
    }
    void whole(int value, Limits limits) {
        // Held to the limits that the reader checks, so a value out of range cannot make the file
        // unreadable: 40000 as a word is written as 32767.
        numbers::append(file, std::clamp(value, limits.lower, limits.upper));
        file += text::lineEnd;
    }
    void name(std::string_view value) {
        file.append(1, '"').append(value).append(1, '"').append(text::lineEnd);
    }

    std::string file;
};

bool isUnfitForNames(char letter) {
    // The cast matters where char is signed: letters beyond ASCII would be negative and count as
    // control characters. A quote is unfit because names stand in quotes without any escape.
    return static_cast<unsigned char>(letter) < ' ' ||
           std::string_view(R"(\/:")").find(letter) != std::string_view::npos;
}

/// Gives each different pattern its section and its name.
class Sections {
  public:
    std::string nameOf(const BlockPattern& pattern) {
        // Goes by address first, so a pattern shared by many blocks is written once and its text
        // is not compared again.
        const auto [known, isNew] = names.try_emplace(&pattern);
        if (isNew) known->second = add(pattern);
        return known->second;
    }

    Writer written;

  private:
    std::string add(const BlockPattern& pattern) {
        std::string own(text::trim(fileManager::getFileName(pattern.path)));
        std::ranges::replace_if(own, isUnfitForNames, '_');
        if (!isBareName(own)) own.insert(0, 1, '_');  // "aux.kpf" is a device elsewhere
        // Tries the plain name, then " (2)", " (3)" and so on until one is free or belongs to the
        // same text. Two different texts from rose.kpf become rose.kpf and rose (2).kpf. Names are
        // compared in lower case, since the reader looks them up that way.
        for (int number = 1;; ++number) {
            std::string name = numberedName(own, number);
            const auto [holder, isFree] = byName.try_emplace(text::lowerCase(name), &pattern);
            // Equal text under an equal name shares the section. The holder has its name by now,
            // as it was noted before the next pattern came.
            if (!isFree && holder->second->text == pattern.text) return names.at(holder->second);
            if (!isFree) continue;
            written.name(patternStart);
            written.name(name);
            written.file += pattern.text;
            written.name(patternEnd);
            return name;
        }
    }

    std::map<const BlockPattern*, std::string> names;
    std::map<std::string, const BlockPattern*> byName;
};

/// After the first fault it gives empty lines.
class Reader {
  public:
    explicit Reader(std::string_view file) : lines(withoutByteOrderMark(file)) {}

    std::string_view line() {
        std::string_view next;
        // Once something has failed no further line is taken, and the empty one returned makes
        // callers fail quietly instead of reading out of step.
        expect(isSound && lines.next(next));
        return next;
    }
    std::string unquoted() { return QuiltCtl::blankOutChar(line(), "\""); }

    void name(std::string& value) { value = unquoted(); }
    void number(float& value) {
        std::string_view rest = line();
        expect(numbers::takeFloat(rest, value) && trimmed(rest).empty());
    }
    void whole(int& value, Limits limits) {
        std::string_view rest = line();
        // Read as a double, so that the range is tested before the value is narrowed: 300 for a
        // byte is a fault and does not wrap round.
        double exact = 0;
        expect(numbers::takeDouble(rest, exact) && trimmed(rest).empty() && exact >= limits.lower &&
               exact <= limits.upper);
        value = numbers::toInt32(exact);
    }
    /// Up to the end of a section. Only the marker stands in quotes, whatever a pattern's notice may say.
    std::string_view section() {
        const std::string marker = '"' + std::string(patternEnd) + '"';
        // The end moves up only after a line that is not the marker, so the marker itself stays
        // out. The result points into the text given to the reader and holds only as long as that
        // does. Without a marker the lines run out, which is a fault and ends the loop.
        const char *const start = lines.place(), *end = start;
        while (trimmed(line()) != marker && isSound)
            end = lines.place();
        return {start, end};
    }

    void expect(bool condition) { isSound = isSound && condition; }
    bool isSound = true;

  private:
    TextLines lines;
};

Quilt readQuiltHeader(Reader& reader) {
    Quilt quilt;
    eachSize(quilt, reader);
    reader.line();  // the version
    const std::string rowHeight = reader.unquoted();
    // An empty line here stands for the height of a block.
    quilt.MaxRowHeight = rowHeight.empty() ? quilt.BlockHeight : numbers::toFloat(rowHeight);
    for (const float size : {quilt.width, quilt.height, quilt.BlockWidth, quilt.BlockHeight})
        reader.expect(isSize(size));
    return quilt;
}

Record readBlockRecord(Reader& reader, Cell cell, const Quilt& quilt) {
    Record record;
    eachLine(record, reader);
    Block& block = record.block;
    // Only 1 counts as selected, though the file may hold any word.
    block.selected = record.selected == 1;
    // Turn and ripple repeats go through their setters, since the template has filled the fields
    // directly.
    block.setRotate(block.rotate);
    block.setRepT(block.RepT);
    block.setRepB(block.RepB);
    // The limits of a byte let 255 through, so the region is held to the size of this quilt here.
    if (block.Merged != Block::plain)
        reader.expect(block.MergeCol < quilt.Columns && block.MergeRow < quilt.rows);
    // A head names the last cell of its region, which cannot lie before the head. The cell
    // compared is the one that the place in the file gives, not the one written in the record.
    if (block.Merged == Block::headsRegion)
        reader.expect(block.MergeCol >= cell.col && block.MergeRow >= cell.row);
    // A covered block shows nothing, so its pattern is dropped, and with it the check of its size.
    if (block.Merged == Block::covered) record.pattern.clear();
    if (!record.pattern.empty()) reader.expect(isSize(block.width) && isSize(block.height));
    return record;
}

/// By their names in lower case. Of two with one name the later holds.
std::map<std::string, std::string_view> readSections(Reader& reader) {
    std::map<std::string, std::string_view> sections;
    // A missing end mark is a fault, as reading then goes on until the lines run out. What follows
    // the mark is not read.
    for (std::string marker; (marker = reader.unquoted()) != quiltEnd && reader.isSound;) {
        const std::string name = reader.unquoted();
        reader.expect(marker == patternStart && isBareName(name));
        sections[text::lowerCase(name)] = reader.section();
    }
    return sections;
}

}  // namespace

bool isSize(float inches) {
    // NaN fails both comparisons, so it is refused as well.
    return inches >= 0.001F && inches <= 50'000;
}

std::string numberedName(std::string_view name, int number) {
    if (number == 1) return std::string(name);
    // Needs a name that ends in the extension, or the subtraction would wrap or cut in the wrong
    // place. The number goes before the dot: rose.kpf with 2 gives rose (2).kpf.
    const std::size_t dot = name.size() - extension.size();
    return std::string(name.substr(0, dot)) + " (" + numbers::toText(number) + ')' +
           std::string(name.substr(dot));
}

bool isBareName(std::string_view name) {
    // Checks the extension without regard to case, then the letters, and last whether the path
    // stays inside the folder. A name such as a/b.kpf already fails at the slash.
    return text::lowerCase(name).ends_with(extension) && std::ranges::none_of(name, isUnfitForNames) &&
           platform::confinedPath(QuiltFiler::programSubfolder("tmp"), name);
}

std::string write(Selection selection) {
    Writer writer;
    eachSize(QuiltCtl::state.quilt, writer);
    writer.name("Version " + Encryption::state.versionText);
    writer.number(QuiltCtl::state.quilt.MaxRowHeight);
    Sections sections;
    // Column by column, as the reader expects. The place in this order decides where a block
    // belongs when it is read.
    for (const Cell cell : QuiltCtl::wholeQuilt().byColumns()) {
        const Block& block = QuiltCtl::Blocks(cell);
        Record record{.block = block,
                      .label = "BLOCK " + numbers::toText(cell.col) + numbers::toText(cell.row),
                      .pattern = block.Pattern ? sections.nameOf(*block.Pattern) : "",
                      .cell = cell,
                      .selected = selection == Selection::kept && block.selected,
                      .Flags = block.Pattern != nullptr};
        eachLine(record, writer);
    }
    // The sections were gathered while the records were written, which had to know the names, but
    // they stand behind all the records.
    writer.file += sections.written.file;
    writer.name(quiltEnd);
    // The move is needed because a member is not moved out by itself on return.
    return std::move(writer.file);
}

std::optional<Contents> read(std::string_view text) {
    Reader reader(text);
    Contents contents{readQuiltHeader(reader), {}, {}};
    // Stops before the number of columns and rows is used for the loop below.
    if (!reader.isSound) return {};
    std::vector<Record> records;
    for (const Cell cell :
         CellRange{{0, 0}, {contents.quilt.Columns - 1, contents.quilt.rows - 1}}.byColumns())
        records.push_back(readBlockRecord(reader, cell, contents.quilt));
    const auto sections = readSections(reader);
    if (!reader.isSound) return {};

    std::map<std::string, std::shared_ptr<BlockPattern>> patterns;
    for (const Record& record : records) {
        Block& block = contents.blocks.emplace_back(record.block);
        if (record.pattern.empty()) continue;
        const auto section = sections.find(text::lowerCase(record.pattern));
        if (section == sections.end()) return {};
        // Blocks that name the same section share one pattern, which is made for the first of
        // them. A name without a section, or a text that gives no pattern, refuses the whole file.
        auto& pattern = patterns[section->first];
        if (!pattern) {
            pattern = PatternCtl::patternFromText(PatternCtl::embeddedForm(section->second));
            if (!pattern) return {};
            pattern->path = record.pattern;
            contents.patterns.push_back(pattern);
        }
        block.Pattern = pattern;
        // Earlier versions took the ends of a detail, such as an apple's stalk, for those of the pattern.
        if (pattern->EndToEnd == 0) block.EndToEnd = 0;
    }
    return contents;
}

}  // namespace quiltText
