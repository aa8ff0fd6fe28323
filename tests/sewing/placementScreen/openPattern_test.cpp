/*
 * Opens three unusable files for placement and checks that each brings up exactly one message,
 * which depends on the file's extension and content, and leaves no safe area query pending.
 */
#include "sewing/placementScreen/openPattern.h"

#include "carriage/control/safeArea.h"
#include "placement/box/patternToPlace.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <gtest/gtest.h>

TEST(openPattern, tellsWhyAFileDoesNotOpen) {
    const TemporaryInstallFolder install{{R"(supt\auxfiles\x)", ""}};
    for (const auto& [name, message] :
         {std::pair{"words.kpf", "This is not a valid pattern file."},
          std::pair{"empty.kpf", "An error occurred when reading this pattern."},
          std::pair{"words.csv", "This file did not load."}}) {
        patternToPlace::state.selectedPatternFile =
            install.add(name, name == std::string("empty.kpf") ? "" : "Dear Ann");
        // Made anew for each file, so that the count of questions starts from zero.
        ScriptedAnswers answers;
        Utils::openPatternForPlacement();
        ASSERT_EQ(answers.questions.size(), 1U) << name;
        EXPECT_TRUE(answers.questions[0].message.starts_with(message)) << answers.questions[0].message;
        EXPECT_FALSE(safeArea::state.queryPending);
    }
    patternToPlace::state = {};
}
