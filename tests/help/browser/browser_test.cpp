#include "help/browser/frmTellux.h"
#include "help/browser/userTips.h"
#include "help/HelpTest.h"
#include "support/scriptedAnswers.h"
#include "support/TestFinger.h"

using testing::HasSubstr;

namespace {

using Browser = HelpTest;

}  // namespace

TEST_F(Browser, aTipNeverReplacesAnythingUnasked) {
    addLocal("CornerMaker", documentOf({"Corner Maker"}));
    ASSERT_TRUE(userTips::save({"My Tip", "first", "Shop", "example.com"}));
    EXPECT_EQ(userTips::all().at(0).url, "https://example.com");
    folder.add(R"(Plugins\Tellux\local\blocked)", "a file in the folder's place");
    const std::pair<userTips::Tip, const char*> refused[] = {
        {{"", "x", "", ""}, "You must have a title."}, {{"a.b", "x", "", ""}, "illegal characters"},
        {{"Empty", "", "", ""}, "no content"},         {{"Link", "", "Shop", ""}, "no web site address"},
        {{"T mp", "x", "", ""}, "another title"},      {{"cornermaker", "x", "", ""}, "another title"},
        {{"mytip", "x", "", ""}, "replace it?"},       {{"Blocked", "x", "", ""}, "could not be saved"},
    };
    for (const auto& [tip, message] : refused) {
        const ScriptedAnswers answers;
        EXPECT_FALSE(userTips::save(tip));
        EXPECT_THAT(answers.questions.at(0).message, HasSubstr(message));
    }
    EXPECT_THAT(listed("ALL"), testing::ElementsAre("Corner Maker", "My Tip"));

    ASSERT_TRUE(TelluxHandlerNew::loadIDOC("My Tip"));
    const ScriptedAnswers answers({"Yes"});
    EXPECT_TRUE(userTips::save({"My Tip", "second </CONTENT>", "", ""}));
    EXPECT_TRUE(TelluxHandlerNew::loadIDOC("My Tip"));
    EXPECT_THAT(folder.read(R"(Plugins\Tellux\activeDoc\index.txt)"), HasSubstr("second"));
}

TEST_F(Browser, pagesFiltersAndListsItsEntries) {
    for (char letter = 'a'; letter <= 'r'; ++letter)
        addLocal({letter}, documentOf({std::string{letter}}));
    addLocal("Tip#2", documentOf({"Tip #2"}));
    folder.add(R"(supt\auxfiles\setupInfo.txt)", "<BRANDING>Brand</BRANDING>");
    folder.add(R"(Help\HelpIndex.txt)", "<BRAND><HELP><0>Manual,manual,tbd.jpg</0></HELP></BRAND>");
    folder.add(R"(supt\auxfiles\lastFilter.txt)", "<LASTFILTER>99</LASTFILTER>");

    std::string result;
    TestFinger finger;
    finger.expectNoText("Tip #2");
    finger.touch("Prev");
    finger.expectText("2 / 2");
    finger.touch("Show ALL");
    finger.expectNoText("Manual");
    finger.touch("Show TELLUXs (Pages)");
    finger.touch("Icons");
    finger.expectText("Manual (PDF)");
    finger.touch("Show PDFs");
    finger.touch("1 Click");
    finger.touch("Tip #2");
    finger.takePicture("list");
    finger.touch("Open");
    finger.walk([&] {
        frmTellux browser("", "HOME");
        browser.showModal();
        result = browser.screenResult;
    });
    EXPECT_EQ(result, "Tip #2@@help");
}
