#include "core/files/Stacker.h"

#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <gtest/gtest.h>

namespace {

constexpr std::string_view parameters = R"(Undo\Borders\BordersParms.txt)";

std::vector<int> repeat(int times, Stacker& stack, int (Stacker::*step)()) {
    std::vector<int> numbers;
    for (int i = 0; i < times; ++i)
        numbers.push_back((stack.*step)());
    return numbers;
}

}  // namespace

using Numbers = std::vector<int>;

TEST(Stacker, stepsBackAndForthAmongItsSnapshots) {
    Stacker stack;
    EXPECT_EQ(stack.Pop(), 0);
    EXPECT_EQ(stack.UnPop(), 0);
    EXPECT_EQ(repeat(3, stack, &Stacker::Push), (Numbers{1, 2, 3}));
    EXPECT_EQ(repeat(3, stack, &Stacker::Pop), (Numbers{2, 1, 0}));
    EXPECT_EQ(stack.stackPointer(), 1);
    EXPECT_EQ(repeat(3, stack, &Stacker::UnPop), (Numbers{2, 3, 0}));

    stack.Pop();
    EXPECT_EQ(stack.Push(), 3);
    EXPECT_EQ(stack.UnPop(), 0);
}

TEST(Stacker, goesRoundInARingOfAHundred) {
    Stacker stack;
    EXPECT_EQ(repeat(103, stack, &Stacker::Push).back(), 3);
    EXPECT_EQ(repeat(2, stack, &Stacker::Pop), (Numbers{2, 1}));
    EXPECT_EQ(stack.Push(), 2);
    EXPECT_EQ(repeat(3, stack, &Stacker::Pop), (Numbers{1, 100, 99}));
    EXPECT_EQ(repeat(4, stack, &Stacker::UnPop), (Numbers{100, 1, 2, 0}));
    const Numbers undone = repeat(99, stack, &Stacker::Pop);
    EXPECT_EQ(undone[97], 4);
    EXPECT_EQ(undone[98], 0);
}

TEST(Stacker, resumesTheLastHistoryWhenAsked) {
    const TemporaryInstallFolder install;
    ScriptedAnswers answers({"Yes", "No"});
    Stacker stack;
    stack.stackCreate("Borders");
    EXPECT_EQ(stack.stackFileName(), install.path(R"(Undo\Borders\Borders)"));
    Stacker::setSessionName("Borders");
    stack.conditionalStackInit(false);
    EXPECT_TRUE(answers.questions.empty());
    stack.Push();
    stack.writeStackParms();
    EXPECT_EQ(install.read(parameters),
              "<POINTER>1</POINTER>\r\n<ADJUST>1</ADJUST>\r\n<DEPTH>1</DEPTH>\r\n"
              "<SESSION>Borders</SESSION>\r\n");

    for (const bool resumes : {true, false}) {
        Stacker later;
        later.stackCreate("Borders");
        EXPECT_EQ(later.conditionalStackInit(true), resumes);
        EXPECT_EQ(later.stackPointer(), resumes ? 1 : 0);
    }
    ASSERT_EQ(answers.questions.size(), 2U);
    EXPECT_EQ(answers.questions[0].message, "Would you like to resume your last session?");
    EXPECT_EQ(answers.questions[0].buttons, "Yes,No");

    Stacker::setSessionName("Morvane");
    stack.conditionalStackInit(true);
    EXPECT_EQ(stack.stackPointer(), 0);
    Stacker::resetAnySession(install.path(parameters));
    stack.conditionalStackInit(false);
    EXPECT_EQ(answers.questions.size(), 2U);
}

TEST(Stacker, keepsWhatAClosedQuestionWasAboutUntilItIsTakenUpOrRefused) {
    const TemporaryInstallFolder install;
    Stacker stack;
    stack.stackCreate("Borders");
    repeat(2, stack, &Stacker::Push);
    stack.writeStackParms();
    const auto resume = [](const std::string& answer, Stacker& later) {
        const ScriptedAnswers answers({answer});
        later.stackCreate("Borders");
        later.conditionalStackInit(false);
        return answers.questions.size() == 1;
    };
    for (const int steps : {1, 99}) {
        Stacker later;
        ASSERT_TRUE(resume("Cancel", later));
        EXPECT_EQ(repeat(steps, later, &Stacker::Push).front(), 3);
        later.stackInit();
        EXPECT_EQ(later.stackPointer(), 2);
        later.writeStackParms(true);
    }
    Stacker last;
    ASSERT_TRUE(resume("Cancel", last));
    EXPECT_EQ(last.Push(), 3);
    EXPECT_EQ(repeat(2, last, &Stacker::Pop), (Numbers{2, 0})) << "the oldest step was written over";
    last.writeStackParms(true);
    EXPECT_FALSE(resume("Cancel", last));
}

TEST(Stacker, tellsOnceOfStepsThatCannotBeWritten) {
    const ScriptedAnswers answers;
    Stacker stack;
    const auto push = [&stack](bool works) { return stack.pushWritten([works](int) { return works; }); };
    EXPECT_TRUE(push(true));
    EXPECT_FALSE(push(false) || push(false));
    EXPECT_EQ(stack.stackPointer(), 1);
    EXPECT_EQ(answers.questions.size(), 1U);
    EXPECT_TRUE(push(true));
    EXPECT_FALSE(push(false));
    EXPECT_EQ(answers.questions.size(), 2U);
}

TEST(Stacker, putsItsCountersAsideAndBack) {
    const TemporaryInstallFolder install;
    Stacker stack;
    stack.stackCreate("Borders");
    repeat(2, stack, &Stacker::Push);
    stack.writeStackParms();
    stack.preserveStackParms();
    stack.writeStackParms(true);
    stack.readStackParms();
    EXPECT_EQ(stack.stackPointer(), 0);
    stack.restoreStackParms();
    EXPECT_EQ(stack.stackPointer(), 0);
    stack.readStackParms();
    EXPECT_EQ(stack.stackPointer(), 2);
    EXPECT_EQ(stack.Pop(), 1);
}

TEST(Stacker, takesDamagedCountersForAnEmptyHistory) {
    for (const auto* damaged :
         {"", "rubbish", "<POINTER>7</POINTER>", "<POINTER>101</POINTER><ADJUST>1</ADJUST><DEPTH>1</DEPTH>",
          "<POINTER>5</POINTER><ADJUST>3</ADJUST><DEPTH>2</DEPTH>",
          "<POINTER>5</POINTER><ADJUST>3</ADJUST><DEPTH>2000</DEPTH>"}) {
        const TemporaryInstallFolder install{{parameters, damaged}};
        ScriptedAnswers answers({"Yes"});
        Stacker stack;
        stack.stackCreate("Borders");
        stack.conditionalStackInit(false);
        EXPECT_TRUE(answers.questions.empty()) << damaged;
        EXPECT_EQ(stack.Push(), 1) << damaged;
    }
}
