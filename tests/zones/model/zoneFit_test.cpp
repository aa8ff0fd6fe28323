/*
 * Checks the judgement of whether a design fits its zones, from the small stack calculator up to
 * the questions put to the quilter. Sizes go into evaluateForFit, which applies the rules of a
 * mapping file and returns findings such as "RED:text", joined by ~. processResults turns these
 * findings into a question and says whether to go on. The last check is remembered in shared
 * state, which evaluateUsingLast uses again for another height. Scripted answers stand in for the
 * user.
 */
#include "support/house.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"
#include "zones/model/RPNcalc.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/ZonePlacementTests.h"

#include <gmock/gmock.h>

using namespace ZonePlacementTests;
using testing::EndsWith;
using testing::StartsWith;

namespace {

class ZoneFitTest : public testing::Test {
  protected:
    // Copies the mapping file out of the source tree, so the tests judge by the rules that are
    // shipped. It has to be in place before init().
    ZoneFitTest() {
        const auto rules = platform::readFile(platform::programPath(
            house::sourceFolder() + QStringLiteral("/resources/supt/resources/Mappings/ZoneFitMap.txt")));
        folder.add(R"(supt\resources\Mappings\ZoneFitMap.txt)", rules.value());
        // With 0.8 a zone is 33.6 x 9.6 inches, the limits that the expected findings quote.
        ZoneMargins::state.current = {0.8F, 0.8F};
        init();
    }
    ~ZoneFitTest() override {
        ZoneMargins::state = {};
        // Through the using directive this is the state of ZonePlacementTests, which holds the
        // last check.
        state = {};
    }

    TemporaryInstallFolder folder;
};

}  // namespace

TEST(RPNcalc, worksOutWhatItCanAndNothingElse) {
    // A comparison puts the newest value on the left: "42 enter, 30 >" asks whether 30 > 42.
    // Subtraction and division keep the order of entry: (42 - 12) / 4 = 7.5, and sgn turns the
    // sign. Rounding 2.5 gives 2, an unknown word is passed over, and s= ignores case. A division
    // by zero, a missing or non-numeric operand, an empty last step and an empty stack give no
    // result.
    for (const auto& [calculation, result] : {std::pair{"42 enter, 30 >", "FALSE"},
                                              {"12 enter, 42 enter, >=", "TRUE"},
                                              {"42 enter, 12 enter, -, 4 /, sgn", "-7.5"},
                                              {"2.5 enter, 0 round, 1 max, misspelt", "2"},
                                              {"HOOP enter, hoop s=, FALSE enter, or", "TRUE"},
                                              {"true enter, not, x enter, and", "FALSE"},
                                              {"1 enter, 0 /", "none"},
                                              {"1 enter, +", "none"},
                                              {"1 enter, x +", "none"},
                                              {"1 enter,", "none"},
                                              {"1 enter, clear", "none"}})
        EXPECT_EQ(RPNcalc::doCalc(calculation).value_or("none"), result) << calculation;
}

TEST_F(ZoneFitTest, theShippedRulesNameWhatDoesNotFit) {
    // Design width, pattern width and pattern height, in that order. The same 36 inch pattern is
    // RED for HOOP, where zones are 33.6 wide, but raises no width finding for SCROLL, where the
    // whole design must stay within 42 instead.
    for (const auto& [frame, sizes, finding] :
         {std::tuple{"HOOP", Sizes::current(90, 33.6F, 9.6F), "GREEN:The design fits."},
          {"HOOP", Sizes::current(90, 36, 5), "RED:A pattern is wider than a zone (36 against 33.6 inches)."},
          {"HOOP", Sizes::current(90, 5, 9.8F),
           "YELLOW:A pattern reaches beyond its zone (9.8 against 9.6 inches)."},
          {"SCROLL", Sizes::current(42, 36, 9.85F),
           "RED:A pattern is taller than a zone (9.85 against 9.6 inches)."},
          {"SCROLL", Sizes::current(43, 5, 5),
           "RED:The design is wider than the safe area (43 against 42 inches). Its sides would not"}}) {
        folder.add(R"(supt\auxfiles\frametype.txt)", std::string("<FRAMETYPE>") + frame + "</FRAMETYPE>");
        EXPECT_THAT(evaluateForFit(sizes), StartsWith(finding));
    }
}

TEST_F(ZoneFitTest, goesOnAfterAWarningOnlyWhenToldTo) {
    // GREEN asks nothing, so the three answers go to the three calls after it.
    ScriptedAnswers answers({"Yes", "Cancel", "Yes"});
    EXPECT_TRUE(processResults("GREEN:fine", true));
    EXPECT_TRUE(processResults("RED:one~YELLOW:two", false, "MORVANE"));
    EXPECT_FALSE(processResults("ORANGE:three", false, "RESUMEZONESEWING"));
    // The answer is Yes, yet the result is false: with the second argument true, a warning ends
    // the matter.
    EXPECT_FALSE(processResults("ORANGE:four", true));
    ASSERT_EQ(answers.questions.size(), 3U);
    EXPECT_THAT(answers.questions[0].message, StartsWith("NOTE: By clicking 'Yes'"));
    // The RED finding closes the list, with no trace of the YELLOW one behind it.
    EXPECT_THAT(answers.questions[0].message, EndsWith("-\r\none\r\n\r\nDo you wish to continue?"));
    EXPECT_EQ(answers.questions[1].message, "three\r\n\r\nDo you wish to continue?");
    EXPECT_EQ(answers.questions[2].message, "four\r\n\r\nThis design cannot be re-zoned.");
}

TEST_F(ZoneFitTest, belittlesOnlyWhatSplittingHelps) {
    folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>SCROLL</FRAMETYPE>");
    ScriptedAnswers answers({"No", "No"});
    // Both designs are 60 wide and so too wide for 42. At 5 high the pattern fits a zone of 9.6,
    // at 20 it does not, and just the second message may mention splits and what can be ignored.
    for (const float patternHeight : {5.0F, 20.0F})
        EXPECT_FALSE(processResults(evaluateForFit(Sizes::current(60, 16, patternHeight), "MAINSUITE"), false,
                                    "MORVANE"));
    ASSERT_EQ(answers.questions.size(), 2U);
    EXPECT_THAT(answers.questions[0].message, testing::Not(testing::HasSubstr("ignore")));
    EXPECT_THAT(
        answers.questions[1].message,
        testing::AllOf(testing::StartsWith("The design is wider"), testing::HasSubstr("Vertical Splits"),
                       testing::HasSubstr("ignore"), testing::HasSubstr("A pattern is taller")));
}

TEST_F(ZoneFitTest, repeatsTheLastCheckForTheHeightThatIsLeft) {
    ScriptedAnswers answers;
    EXPECT_EQ(evaluateForFit(Sizes::current(40, 5, 5), "MAINSUITE"), "GREEN:The design fits.");
    // At 0.8 of the height, 4 inches leave 3.2, too little for a pattern of 5, while 7 inches
    // leave 5.6. The refusal accounts for the one question.
    EXPECT_FALSE(evaluateUsingLast(4, {5, 5}));
    EXPECT_TRUE(evaluateUsingLast(7, {5, 5}));
    EXPECT_EQ(answers.questions.size(), 1U);
}
