/*
 * Checks that the chosen frame type and name survive an update that replaces their files, and that
 * a single style on offer is chosen without asking. The choice must be preserved before the files
 * change and written back afterwards.
 */
#include "machine/quiltingFrame.h"

#include "core/globalParmHolder.h"
#include "support/installFolder.h"

#include <gmock/gmock.h>

TEST(QuiltingFrame, surviveAnUpdateThatBringsNewFiles) {
    const TemporaryInstallFolder folder(
        {{R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>HOOP</FRAMETYPE>\r\n"},
         {R"(supt\auxfiles\framenames.txt)", "<NAMES>*Ring,Rail</NAMES><SELECTED>Ring</SELECTED>\r\n"}});
    Utils::frameNames("PRESERVE");
    // Files without the elements that hold the choice must lose nothing else.
    folder.add(R"(supt\auxfiles\frametype.txt)", "");
    // The new list has one more name and no selection, so "Ring" can only come from what was
    // preserved.
    folder.add(R"(supt\auxfiles\framenames.txt)", "<NAMES>*Ring,Rail,New</NAMES>\r\n");
    Utils::frameNames("UPDATEFILES");
    EXPECT_EQ(Utils::getFrameType(), "HOOP");
    EXPECT_EQ(Utils::frameNames("GETNAME"), "Ring");
    EXPECT_EQ(quiltingFrame::offeredNames(), "*Ring,Rail,New");
    // The store outlives this test and would hand its values on to the next.
    globalParmHolder::store.clear();
}

TEST(QuiltingFrame, isChosenByItselfWhereThereIsOnlyOneKind) {
    const TemporaryInstallFolder folder({{R"(supt\auxfiles\framenames.txt)", ""}});
    Utils::initFrameType();
    EXPECT_EQ(Utils::getFrameType(), "");
    // Offers one style, which initFrameType turns into the type SCROLL; with none on offer the
    // type stayed empty.
    quiltingFrame::state.offeredStyles = "Rolling-Rail";
    Utils::initFrameType();
    quiltingFrame::state = {};
    EXPECT_EQ(Utils::getFrameType(), "SCROLL");
}
