/*
 * Writes designs as native text and reads them back in every style of quoting, then alters the
 * text to see which changes are tolerated and which are refused. Both directions work on plain
 * values: write returns the text, and read returns a status together with the segments.
 */
#include "pattern/files/nativeText.h"

#include "core/text/text.h"
#include "pattern/files/designs.h"

#include <gtest/gtest.h>

using namespace nativeText;

namespace {

std::string withoutQuotes(std::string_view text) {
    return text::replaceAll(text, "\"", "");
}

int statusOf(std::string_view text) {
    return read(text, patternFormat).status;
}

}  // namespace

TEST(nativeText, everyRecordComesBack) {
    auto mirrors = designs::allTypes();
    // Mirrors are compared with their handles at zero, so this round trip says nothing about
    // handles.
    for (Segment& mirror : mirrors)
        mirror.Hx1 = mirror.Hy1 = mirror.Hx2 = mirror.Hy2 = 0;
    for (const Quotes quotes : {Quotes::none, Quotes::aroundRecords, Quotes::everywhere}) {
        const std::string text = write(designs::allTypes(), "HV PATTERN FORMAT 4.2", quotes);
        EXPECT_EQ(withoutQuotes(text) == text, quotes == Quotes::none);
        // Only Quotes::everywhere puts the heading in quotes; aroundRecords leaves it bare.
        EXPECT_EQ(text.front() == '"', quotes == Quotes::everywhere);
        EXPECT_EQ(read(text, patternFormat).segments, designs::allTypes());
        EXPECT_EQ(read(withoutQuotes(text), patternFormat).segments, designs::allTypes());
        for (const Record record : {Record::mirror, Record::templateMirror})
            EXPECT_EQ(read(write(mirrors, mirrorFormat, quotes, record), mirrorFormat, record).segments,
                      mirrors);
    }
    // An empty design is a valid one, so callers have to tell failure by the status and not by
    // missing segments.
    const auto nothing = read(write({}, patternFormat, Quotes::none), patternFormat);
    EXPECT_EQ(nothing.status, wasRead);
    EXPECT_TRUE(nothing.segments.empty());
}

TEST(nativeText, readsWhatOtherWritersLeave) {
    const std::string text = write(designs::allTypes(), patternFormat, Quotes::none);
    // In turn: further tags behind the records, bare line feeds, blanks around the line ends, and
    // a last line without its end.
    const std::string variants[] = {
        text + "<SCALE>1</SCALE>\r\n<HEADER> 3 of 4 </HEADER>\r\n",
        text::replaceAll(text, "\r\n", "\n"),
        text::replaceAll(text, "\r\n", " \r\n "),
        text.substr(0, text.size() - 2),
    };
    for (const std::string& variant : variants)
        EXPECT_EQ(read(variant, patternFormat).segments, designs::allTypes()) << variant;
}

TEST(nativeText, refusesWhatIsNoPatternOrNotWhole) {
    const std::string text = write(designs::allTypes(), patternFormat, Quotes::everywhere);
    const auto lines = text::split(text, text::lineEnd);
    // Lines count from 0: the heading is 0 and the number of records 1. Each call changes a fresh
    // copy, so the changes do not add up.
    const auto withLine = [&](std::size_t number, std::string_view line) {
        // The heading and the count are replaced this way too, so the number of lines stays the
        // same.
        auto changed = lines;
        changed[number] = line;
        return text::join(changed, text::lineEnd);
    };
    EXPECT_EQ(statusOf(text), wasRead);
    EXPECT_EQ(statusOf(withLine(0, "HV MIRROR FORMAT")), isNoPattern);
    // Text with a wrong heading is no pattern, but an empty text counts as damaged.
    EXPECT_EQ(statusOf(std::string(5000, '\x80')), isNoPattern);
    EXPECT_EQ(statusOf(""), isDamaged);
    // The count must be a whole number, not negative and within the limit.
    for (const char* count : {"", "-3", "6.5", "499999.25", "1E+300", "many"})
        EXPECT_EQ(statusOf(withLine(1, count)), isDamaged) << count;
    // "nan" is refused although many number parsers accept it.
    for (const char* number : {"", "x", "nan", "-"})
        EXPECT_EQ(statusOf(withLine(20, number)), isDamaged) << number;
    // Whatever is cut off or lost shifts or spoils a line type.
    for (std::size_t size = 0; size + 3 < text.size(); ++size)
        EXPECT_NE(statusOf(text.substr(0, size)), wasRead) << size;
}
