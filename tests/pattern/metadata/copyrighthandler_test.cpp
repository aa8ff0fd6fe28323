#include "pattern/metadata/copyrighthandler.h"

#include "core/text/text.h"
#include "support/installFolder.h"

#include <gtest/gtest.h>

namespace copyrighthandler {

namespace {

class CopyrightTest : public testing::Test {
  protected:
    CopyrightTest() { state = {}; }
    ~CopyrightTest() override { state = {}; }

    // This refers into the shared state. The resets assign to that object and do not replace it,
    // so the reference stays valid.
    std::string& notice = state.currentCopyright;
};

TEST_F(CopyrightTest, aNoticeOnlyGrows) {
    const TemporaryInstallFolder install{{"a.kpf", "HV\r\n0.5\r\n<HEADER> (c) Ann </HEADER>\r\n"},
                                         {"b.kpf", "HV\r\n0.5\r\n"}};
    // The result tells whether the file supplied a notice: b.kpf has no header element and
    // missing.kpf does not exist. Reading a.kpf twice repeats its notice.
    EXPECT_TRUE(collectCopyright(install.path("a.kpf")));
    EXPECT_FALSE(collectCopyright(install.path("b.kpf")));
    EXPECT_FALSE(collectCopyright(install.path("missing.kpf")));
    EXPECT_TRUE(collectCopyright(install.path("a.kpf")));
    addNotice("(c) Bea");
    EXPECT_EQ(notice, "(c) Ann\r\n(c) Ann\r\n\r\n(c) Bea");
    EXPECT_EQ(getHeaderElement(), "\r\n<HEADER> " + notice + " </HEADER>\r\n");
}

TEST_F(CopyrightTest, anEmptyListOfNoticesIsNoNotice) {
    // The placeholder counts as no notice, so the getters return nothing and appendLine puts the
    // new line in its place.
    notice = noCopyrights;
    setHeaderDelimiters("HQF");
    EXPECT_EQ(getHeaderElement(), "");
    EXPECT_EQ(getDelimitedCopyright(), "");
    EXPECT_EQ(getDxfCopyrightText(0, 0), "");
    appendLine("(c) Ann");
    EXPECT_EQ(notice, "(c) Ann");
}

TEST_F(CopyrightTest, listsTheNoticesOfPlacedPatterns) {
    // Blank lines inside a notice are dropped and empty notices skipped, but a repeated notice is
    // listed again after a rule of 34 dashes.
    const std::string ann = "(c) Ann\r\n\r\nNo resale", none, line(34, '-');
    EXPECT_EQ(listCopyrights(std::vector{none, ann, none, ann}),
              "(c) Ann\r\nNo resale\r\n" + line + "\r\n(c) Ann\r\nNo resale");
    EXPECT_EQ(listCopyrights(std::vector{none}), "");
}

TEST_F(CopyrightTest, travelsAsRemarksOfEachFormat) {
    // A marker counts only at the start of a line, and for TAP the text ends at the closing
    // bracket. Format names are case-sensitive: hqf has no marker, so its asterisk is kept.
    const struct {
        const char* format;
        const char* remark;
        const char* collected;
    } cases[] = {
        {"HQF", "*  Ann ", "Ann"},     {"HQF", "*", ""},
        {"HQF", "Ann*", ""},           {"TAP", "(Ann) X1", "Ann"},
        {"QLI", "NO INFO Ann", "Ann"}, {"QLI", "VP 1 NO INFO Ann", ""},
        {"TXT", "\"Ann", "Ann"},       {"XY", " Ann ", "Ann"},
        {"hqf", "*Ann", "*Ann"},
    };
    for (const auto& [format, remark, collected] : cases) {
        notice.clear();
        setHeaderDelimiters(format);
        collectDelimitedLine(remark);
        EXPECT_EQ(notice, collected) << format << ' ' << remark;
    }
    notice = "Ann\r\n\r\nBea\nCarl";
    setHeaderDelimiters("TAP");
    EXPECT_EQ(getDelimitedCopyright(), "(Ann)\r\n()\r\n(Bea)\r\n(Carl)");
    setHeaderDelimiters("CSV");
    EXPECT_EQ(getDelimitedCopyright(), "");
}

TEST_F(CopyrightTest, standsAboveADrawing) {
    notice = "Ann\r\nBea\r\nCarl";
    // Lines stand 0.15 apart with the last at 0.3, so the first of three stands at 0.3 + 2 * 0.15
    // = 0.6.
    const std::string entities = getDxfCopyrightText(0, 1.5);
    EXPECT_TRUE(
        entities.starts_with("0\r\nTEXT\r\n6\r\nHIDDEN\r\n10\r\n1.5\r\n20\r\n0.6\r\n40\r\n.1\r\n1\r\nAnn\r\n"
                             "7\r\nARIAL\r\n0\r\nTEXT\r\n"));
    EXPECT_NE(entities.find("20\r\n0.45\r\n40\r\n.1\r\n1\r\nBea"), std::string::npos);
    EXPECT_TRUE(entities.ends_with("20\r\n0.3\r\n40\r\n.1\r\n1\r\nCarl\r\n7\r\nARIAL"));
}

}  // namespace

}  // namespace copyrighthandler
