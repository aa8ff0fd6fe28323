/*
 * Checks how Windows paths inside stored text become readable ones: a path in the install folder
 * or on a drive gets a familiar first part, while other text, even with backslashes, stays as it
 * is. Equal drive labels are numbered.
 */
#include "platform/placeNames.h"

#include "support/installFolder.h"

#include <gtest/gtest.h>

TEST(placeNames, showPathsAsPeopleKnowThem) {
    const TemporaryInstallFolder install;
    const platform::Drive drives[] = {{"C:", "System", true}, {"D:", "QUILTS", true}, {"E:", "QUILTS", true}};
    const std::pair<std::string, std::string> cases[] = {
        {"Not saved:\r\n" + install.path(R"(Patterns\Rose.kpf)") + "\r\nup\\down",
         "Not saved:\r\nMorvane/Patterns/Rose.kpf\r\nup\\down"},
        {R"(From c:\home\ann\a.kpf to D:\New\a.kpf)", "From /home/ann/a.kpf to QUILTS/New/a.kpf"},
        {R"(E:\)", "QUILTS 2/"},
        {R"(F:\a.kpf)", "Removed drive/a.kpf"},
        {R"(Note:\ is no path)", R"(Note:\ is no path)"},
    };
    for (const auto& [stored, shown] : cases)
        EXPECT_EQ(platform::withPlaceNames(stored, drives), shown);
}
