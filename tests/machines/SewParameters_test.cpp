/*
 * Checks how the sewing settings take their defaults, mend values that cannot be sewn, and go to a
 * file and back. Text is parsed by toObject and produced by toString; reading and saving
 * preferences put a file at either end. One shared object also passes its values down to
 * sewingValues, while other objects of the class keep theirs to themselves.
 */
#include "machines/SewParameters.h"

#include "geometry/points/sewingValues.h"
#include "machines/machineFolder.h"
#include "support/scriptedAnswers.h"

#include <gtest/gtest.h>

namespace {

const std::string preferences = R"(supt\Preferences\rvPreferences)";

TEST(SewParameters, startWithDefaultsAndMendWhatNoMachineCanSew) {
    const MachineFolder folder;
    SewParameters settings;
    settings.readRvPreferences("rvPreferences");
    EXPECT_EQ(settings.stitchesPerInch(), 8);
    EXPECT_EQ(settings.armLength, 6);
    // Both settings are strings, not booleans, so two defaults can be checked in one comparison.
    EXPECT_EQ(settings.sewThru() + settings.bobbinSteps, "TRUETRUE");
    // Reading a missing file yields the defaults and must not create the file.
    EXPECT_FALSE(folder.read(preferences).size());

    // What the file says is only mended once it is asked for.
    settings.toObject(
        "<STITCHESPERINCH>4</STITCHESPERINCH><ARMLENGTH>0</ARMLENGTH><TIEOFFS>2.5</TIEOFFS>"
        "<PRESERVEANGLE>90</PRESERVEANGLE><AUTOCUT>1</AUTOCUT><SEWTHRU>FALSE</SEWTHRU>");
    // The order of these three checks matters: the getter in the middle raises 4 to 8 and stores
    // it, so the text shows 4 before the call and 8 after it.
    EXPECT_TRUE(settings.toString().starts_with("<STITCHESPERINCH>4</STITCHESPERINCH>\r\n"));
    EXPECT_EQ(settings.stitchesPerInch(), 8);
    EXPECT_TRUE(settings.toString().starts_with("<STITCHESPERINCH>8</STITCHESPERINCH>\r\n"));
    // A zero given in the text is kept and not taken for a missing value, which would give 6.
    EXPECT_EQ(settings.armLength, 0);
    EXPECT_EQ(settings.tieOffs, 2);
    EXPECT_EQ(settings.PreserveAngle, 120);
    // This folder has no AUTOCUT? script, so the 1 is turned into 0. The next test supplies one
    // that answers TRUE, and there the 1 stays.
    EXPECT_EQ(settings.autoCut, 0);
    EXPECT_EQ(settings.sewThru(), "FALSE");
}

TEST(SewParameters, comeBackFromTheirFileAsTheyWere) {
    const MachineFolder folder("<AUTOCUT?><0>TRUE</0></AUTOCUT?>");
    // The elements stand in the order in which toString writes them, with no line end before
    // BOBBINSTEPS, because the texts are compared character by character.
    const std::string text =
        "<STITCHESPERINCH>12</STITCHESPERINCH>\r\n<PRESERVEANGLE>120</PRESERVEANGLE>\r\n"
        "<TIEOFFS>3</TIEOFFS>\r\n<TRIMPAUSE>1</TRIMPAUSE>\r\n"
        "<PLACEMETHOD>Zone</PLACEMETHOD>\r\n<FILLMETHOD>Top Left</FILLMETHOD>\r\n"
        "<PATTERNMARGINHEIGHT>0.1</PATTERNMARGINHEIGHT>\r\n"
        "<PATTERNMARGINWIDTH>-0.25</PATTERNMARGINWIDTH>\r\n"
        "<DITCHMARGINHEIGHT>1</DITCHMARGINHEIGHT>\r\n<DITCHMARGINWIDTH>2</DITCHMARGINWIDTH>\r\n"
        "<TENSION>0.28</TENSION>\r\n<AUTOCUT>1</AUTOCUT>\r\n<SEWSPEED>Fast</SEWSPEED>\r\n"
        "<AUTOMATEDBOBBINPULL>1</AUTOMATEDBOBBINPULL>\r\n<REGVAL>7</REGVAL>\r\n"
        "<ARMLENGTH>18</ARMLENGTH>\r\n<POLYSIDES>6</POLYSIDES>\r\n"
        "<TIEOFFMODE>MICRO</TIEOFFMODE>\r\n"
        "<SEWTHRU>FALSE</SEWTHRU><BOBBINSTEPS>TRUE</BOBBINSTEPS>";
    SewParameters settings;
    settings.toObject(text);
    settings.saveRvPreferences("rvPreferences");
    EXPECT_EQ(folder.read(preferences), text + "\r\n");
    SewParameters again;
    // The name differs in case from the one it was saved under and must still find the file.
    again.readRvPreferences("RvPreferences");
    EXPECT_EQ(again.toString(), text);
}

TEST(SewParameters, tellTheLowerFloorsOnlyOfTheProgramsOwnSettings) {
    const MachineFolder folder;
    auto& shared = SewParameters::shared();
    shared.toObject("<STITCHESPERINCH>11</STITCHESPERINCH>");
    SewParameters factory;
    factory.toObject("<STITCHESPERINCH>20</STITCHESPERINCH><SEWTHRU>FALSE</SEWTHRU>");
    // The 20 of the separate object has not replaced the 11 of the shared one.
    EXPECT_EQ(sewingValues::state.stitchesPerInch(), 11);
    EXPECT_TRUE(sewingValues::state.sewThru);
    // The same text reaches the lower modules once the shared object takes it in.
    shared.toObject(factory.toString());
    EXPECT_FALSE(sewingValues::state.sewThru);
    shared.stitchesPerInch(5);
    // The setter applies the lower limit too, so the 5 is passed on as 8.
    EXPECT_EQ(sewingValues::state.stitchesPerInch(), 8);
    // The shared settings outlive this test, so its values are cleared out again.
    shared.toObject("");
}

TEST(SewParameters, holdForThisRunWhenTheyCannotBeSaved) {
    const MachineFolder folder;
    // With a file in the folder's place, the preferences cannot be written.
    folder.add(R"(supt\Preferences)", "a file where the folder should be");
    ScriptedAnswers user;
    SewParameters settings;
    settings.tieOffs = 4;
    settings.saveRvPreferences("rvPreferences");
    settings.saveRvPreferences("rvPreferences");
    EXPECT_EQ(settings.tieOffs, 4);
    // Both attempts fail, but the user is told only once, and the setting keeps its value in
    // memory.
    EXPECT_EQ(user.questions.size(), 1U);
}

}  // namespace
