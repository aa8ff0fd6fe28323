/*
 * Types keys into a KeypadEntry and compares the accepted answer and the last message with a
 * table. The modes decide which signs, points and separators count, and the limits clip the
 * result.
 */
#include "ui/input/KeypadEntry.h"

#include <gtest/gtest.h>

namespace {

struct Case {
    std::string_view mode, start, lower, upper;
    std::string_view keys;  // "<" erases, "h" is a half
    std::string_view answer;
    std::string_view clippedTo = {};  // what the last message names
};

// The first key replaces the start value, while erasing works on it: with 7 at the start, "12"
// gives 12 and "<3" gives 3. In ".5.5" the second point is ignored, which leaves 0.55. Page lists
// are clipped without a message.
const Case cases[] = {
    {"integer", "", "1", "50", "12", "12"},
    {"integer", "7", "1", "50", "", "7"},
    {"integer", "7", "1", "50", "12", "12"},
    {"integer", "7", "1", "50", "<3", "3"},
    {"integer", "", "1", "50", "-1.2", "12"},  // neither sign nor point in this range
    {"integer", "", "1", "50", "", ""},
    {"integer", "", "-5", "5", "3-", "-3"},
    {"integer", "", "1", "50", "77", "50", "upper limit of 50."},
    {"integer", "", "3", "16", "2", "3", "lower limit of 3."},
    {"integer", "", "-360", "-10", "-15", "-15"},
    {"integer", "", "-360", "-10", "5", "-10", "upper limit of -10."},
    {"whole", "", "", "", "007", "7"},
    {"whole", "", "-10", "10", "-4", "-4"},
    {"decimal", "", "0", "2", ".5.5", "0.55"},
    {"decimal", "", "0", "2", "1,5", "1.5"},
    {"negDecimal", "", "-360", "360", "-0", "0"},
    {"negdecimal", "", "-360", "360", "-", ""},
    {"NegFraction", "", "-2", "2", "-1h", "-1.5"},
    {"fraction", "0.25", "0", "2", "1h", "1.5"},
    {"fraction", "", "0", "2", "2h", "2", "upper limit of 2."},
    {"paging", "", "1", "12", "1-4,,7,", "1-4,7"},
    {"paging", "", "1", "12", "1-40,3", "1-12,3"},
    {"paging", "", "2", "12", "1-5", "2-5"},
};

}  // namespace

TEST(KeypadEntry, holdsWhatIsTypedWithinItsLimits) {
    for (const Case& test : cases) {
        SCOPED_TRACE(std::string(test.mode) + " \"" + std::string(test.keys) + "\"");
        // The upper limit comes before the lower one here, unlike in the table.
        KeypadEntry entry(test.start, test.mode, test.upper, test.lower);
        std::string message;
        for (const char key : test.keys) {
            if (key == '<') {
                entry.erase();
            } else {
                // Four eighths are the half, so "1h" becomes 1.5. Each key overwrites the message
                // of the key before it.
                message = key == 'h' ? entry.pressEighths(4) : entry.press(key);
            }
        }
        const KeypadEntry::Result result = entry.accept();
        if (!result.message.empty()) message = result.message;
        EXPECT_EQ(result.answer.value_or(""), test.answer);
        // Any text ends with an empty one, so the second condition is needed to catch a message
        // where none is expected.
        EXPECT_TRUE(message.ends_with(test.clippedTo) && message.empty() == test.clippedTo.empty())
            << message;
    }
}
