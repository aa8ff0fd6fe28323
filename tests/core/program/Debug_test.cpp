/*
 * Checks the debug log, the column formatter and the file tracer. The log is static state, so the
 * fixture empties it and turns collecting on before each test, then empties it again. Most log
 * tests print lines and compare getText, which joins them with CRLF and puts none after the last.
 */
#include "core/program/Debug.h"

#include "core/program/CodeTracer.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <gtest/gtest.h>

namespace {

class DebugLog : public testing::Test {
  protected:
    DebugLog() {
        Debug::state = {};
        Debug::setDebugActive(true);
    }
    ~DebugLog() override { Debug::state = {}; }
};

TEST_F(DebugLog, keepsLinesOnlyWhileItCollects) {
    // The explicit length carries the null character into the log, where a plain literal would end
    // at "a". It comes back as a space.
    Debug::debugPrint(std::string_view("a\0b", 3));
    Debug::setDebugActive(false);
    Debug::debugPrint("lost");
    EXPECT_EQ(Debug::getText(), "a b");
}

TEST_F(DebugLog, saysWhenItIsFull) {
    // Ten lines more than fit: index 49,998 still holds "49999", but the last slot holds the
    // notice instead of "50000", and later lines are dropped.
    for (int i = 1; i <= 50'010; ++i)
        Debug::debugPrint(std::to_string(i));
    const auto lines = Debug::keptLines();
    ASSERT_EQ(lines.size(), 50'000U);
    EXPECT_EQ(lines[49'998], "49999");
    EXPECT_EQ(lines[49'999], "DEBUG BUFFER FULL, CLEAR CONTENTS");
}

TEST_F(DebugLog, leavesHiddenStretchesOutWhenCollapsed) {
    for (const bool collapse : {false, true}) {
        Debug::eraseLines();
        // Collapsed, a hidden stretch shows only its opening line: "bulk" and "again" vanish until
        // endHidden, and "end" is kept again.
        Debug::state.collapseDebug = collapse;
        Debug::debugPrintHidden("start");
        Debug::debugPrint("bulk");
        Debug::debugPrintHidden("again");
        Debug::endHidden();
        Debug::debugPrint("end");
        EXPECT_EQ(Debug::getText(),
                  collapse ? "start(hidden)\r\nend" : "start(hidden)\r\nbulk\r\nagain(hidden)\r\nend");
    }
}

TEST_F(DebugLog, keepsTheFirstLineAboveANewListing) {
    // Clearing an empty log leaves an empty first line, which shows only as the CRLF before "new".
    Debug::clearDebug();
    EXPECT_EQ(Debug::getText(), "");
    Debug::debugPrint("new");
    EXPECT_EQ(Debug::getText(), "\r\nnew");
    Debug::eraseLines();
    for (const auto* line : {"1", "2", "3"})
        Debug::debugPrint(line);
    // Unlike eraseLines, clearDebug keeps the first line: "1" stays while "2" and "3" go.
    Debug::clearDebug();
    Debug::debugPrint("4");
    Debug::debugPrint("5");
    EXPECT_EQ(Debug::getText(), "1\r\n4\r\n5");
}

TEST_F(DebugLog, readsItsCollapseModeFromAFile) {
    const TemporaryInstallFolder install;
    // Only the exact word "ON" collapses. Since "on" comes straight after "ON", it also proves
    // that a reading can switch the mode off.
    for (const auto* mode : {"ON", "on", "OFF", "ON"}) {
        install.add(R"(supt\auxfiles\debugCollapse.txt)",
                    std::string("<COLLAPSEENABLE>") + mode + "</COLLAPSEENABLE>");
        Debug::readCollapseMode();
        EXPECT_EQ(Debug::state.collapseDebug, std::string_view(mode) == "ON");
    }
}

TEST_F(DebugLog, showsPopupsAndColumns) {
    ScriptedAnswers answers;
    Debug::debugPopup("look");
    ASSERT_EQ(answers.questions.size(), 1U);
    EXPECT_EQ(answers.questions[0].title, "DEBUG POPUP");
    // Columns are 20 wide: "b" gets 19 blanks and the empty column 20 more, which makes 39, and
    // the last text is cut to 20 characters.
    Utils::debugColumns("a", "b", "", "this one is too long for it");
    EXPECT_EQ(Debug::getText(),
              "a" + std::string(19, ' ') + "b" + std::string(39, ' ') + "this one is too long");
}

TEST(formatOutput, fitsFieldsIntoColumns) {
    const struct {
        // "L5,R4" gives "abc" two blanks behind and "12" two in front. With "c5" the odd blank
        // goes to the right, an unknown letter leaves the text alone, and a field beyond the
        // format is appended unpadded.
        const char *format, *line, *result;
    } cases[] = {{"L5,R4", "abc#12", "abc    12"},
                 {"R5", "abcdefg", "abcde"},
                 {"c5", "ab", " ab  "},
                 {"X4", "ab", "ab"},
                 {"L3", "a#more", "a  more"},
                 {"L2,L2", "", ""}};
    for (const auto& [format, line, result] : cases)
        EXPECT_EQ(formatOutput{format}.formatLine(line, "#"), result) << format;
}

TEST(CodeTracer, tracesOnlyIntoAFileThatIsThere) {
    const TemporaryInstallFolder install;
    CodeTracer tracer;
    tracer.init();
    tracer.add("lost");
    EXPECT_EQ(install.read(R"(supt\trace\trace.txt)"), "");
    install.add(R"(supt\trace\trace.txt)");
    tracer.init();
    tracer.add("a");
    tracer.add("b");
    EXPECT_EQ(install.read(R"(supt\trace\trace.txt)"), "a\r\nb\r\n");
}

}  // namespace
