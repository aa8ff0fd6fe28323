#include "pattern/files/Import.h"

#include "core/fileDialog.h"
#include "pattern/files/copyrighthandler.h"
#include "pattern/files/DxfImport.h"
#include "pattern/files/Export.h"
#include "pattern/files/flattenGalil.h"
#include "pattern/files/importText.h"
#include "pattern/files/vsmImportExport.h"
#include "pattern/Flatten.h"
#include "pattern/segmentStore.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <cmath>
#include <gtest/gtest.h>
#include <random>

using Import::importPatternFile;

namespace {

class ImportFiles : public testing::Test {
  protected:
    ~ImportFiles() override {
        copyrighthandler::state = {};
        ieHolder::state = {};
        fileDialog::state = {};
        Import::state = {};
        Flatten::state = {};
        ArrayHandler::resetPattern();
    }

    const ImportExportHolder& holder = ieHolder::state.shared;
    std::string& currentCopyright = copyrighthandler::state.currentCopyright;
    TemporaryInstallFolder folder;
    ScriptedAnswers answers;
};

}  // namespace

TEST_F(ImportFiles, areToldApartByTheirExtension) {
    currentCopyright = "Another one's";
    const std::string path = folder.add("Design.Hqf", "* Made by Ann\r\n0 0 6 4\r\n");
    EXPECT_EQ(importPatternFile(path, false), Import::wasRead);
    EXPECT_EQ(holder.getSegCount(), 1);
    EXPECT_EQ(currentCopyright, "Made by Ann");
    EXPECT_EQ(fileDialog::state.fileDialogResult, path);
    EXPECT_EQ(Flatten::state.flatLineCount, 1);
    const auto& box = Import::state.outputBox;
    const std::vector<double> sides{box.width, box.height, box.xOffset, box.yOffset};
    EXPECT_EQ(sides, (std::vector<double>{6, 6, 3, 3}));

    // Without a path the pattern stays, without a reader it goes; the notice does not follow it into a
    // drawing.
    EXPECT_EQ(importPatternFile("", false), Import::wasRead);
    EXPECT_EQ(holder.getSegCount(), 1);
    EXPECT_EQ(importPatternFile(folder.path("Design"), false), Import::wasRead);
    EXPECT_EQ(holder.getSegCount(), 0);
    EXPECT_EQ(importPatternFile(folder.add("a.dxf", "0\nSECTION\n2\nENTITIES\n0\nENDSEC\n0\nEOF\n"), false),
              Import::hasNoData);
    EXPECT_EQ(currentCopyright, "");
    EXPECT_EQ(importPatternFile(folder.add("a.tap", ""), false), Import::isInvalid);
    EXPECT_EQ(box.width, 6);
    EXPECT_TRUE(answers.questions.empty());
}

TEST_F(ImportFiles, ofTheProgramItselfComeFromTheDesigner) {
    const std::string path =
        folder.add("Rose.kpf", "HV PATTERN FORMAT \r\n0\r\n\r\n<HEADER> Ann's </HEADER>\r\n");
    EXPECT_EQ(importPatternFile(path, false), Import::hasNoData);
    Segment curve;
    curve.makeSeg(Segment::spline, 0, 0, 1, 1, 2, 1, 3, 0, 0);
    ArrayHandler::setTopLayer(std::array{curve});
    EXPECT_EQ(importPatternFile(path, false), Import::wasRead);
    EXPECT_EQ(holder.getPrimCount(), 0);
    EXPECT_EQ(holder.getSegCount(), 50);
    EXPECT_EQ(currentCopyright, "Ann's");
}

TEST_F(ImportFiles, areRefusedInWordsUnlessSilent) {
    struct {
        const char* name;
        const char* bytes;
        const char* title;
        const char* message;
        Import::Status status = Import::wasRead;
    } const cases[] = {
        {"a.xy", "1 2\r\n3 4\r\n5\r\n", "Invalid Pattern File:importXY Error",
         "Error Number: 13\r\nDescription: Line 3 cannot be read.\r\nSource: a.xy"},
        {"a.hqf", "* Ann\r\n0 0 1 1\r\n0 0\r\n", "File Error", "Morvane is unable to import this file."},
        {"a.qli", "VP 1,1\r\nVP 2,2\r\nVP 3\r\n", "Invalid Pattern File:importQLI Error",
         "Error Number: 13\r\nDescription: Line 3 cannot be read.\r\nSource: a.qli"},
        {"a.dxf", "Dear Ann", "a.dxf",
         "This file was not successfully imported\r\n\r\nThis is not a text file in the DXF format.",
         Import::isInvalid},
        {"a.kfb", "", "", "This is an invalid 'KFB' file", Import::hasNoData},
    };
    for (const auto& [name, bytes, title, message, status] : cases) {
        const std::string path = folder.add(name, bytes);
        importPatternFile(path, true);
        EXPECT_TRUE(answers.questions.empty()) << name;
        EXPECT_EQ(importPatternFile(path, false), status) << name;
        ASSERT_EQ(answers.questions.size(), 1) << name;
        EXPECT_EQ(answers.questions[0].title, title);
        EXPECT_EQ(answers.questions[0].message, message);
        EXPECT_EQ(holder.getSegCount(), 0) << name;
        EXPECT_EQ(currentCopyright, "") << name;
        answers.questions.clear();
    }
    EXPECT_EQ(importPatternFile(folder.path("missing.csv"), true), Import::isInvalid);
}

// Whatever is done to a good file: it is read or refused, and what was read can be sewn.
TEST_F(ImportFiles, surviveDamage) {
    struct {
        const char* extension;
        ForeignPattern (*read)(std::string_view);
    } const formats[] = {
        {"CSV", Import::importCSV},     {"TXT", Import::importTXT},         {"XY", Import::importXY},
        {"TAP", Import::importTAP},     {"CMD", Import::importCMD},         {"SSD", Import::importSSD},
        {"QDATA", Import::importQDATA}, {"HQF", Import::importHQF},         {"QLI", flattenGalil::importQLI},
        {"DXF", DxfImport::importDXF},  {"4DQ", vsmImportExport::import4DQ}};
    ieHolder::state.shared.pointListToIeHolder("0,0:1.5,2.25:3,0:#:4,4:5,5:4,6");
    currentCopyright = "Made by Ann";
    std::mt19937 random(7);
    for (const auto& [extension, read] : formats) {
        const std::string path = folder.path("Swirl.") + extension;
        ASSERT_TRUE(Export::writeHolder(path));
        const std::string good = platform::readFile(path).value_or("");
        ASSERT_EQ(read(good).path.size() + 2 * read(good).primitives.size(),
                  extension == std::string("4DQ") ? 8 : 7);

        std::vector<std::string> files{"", std::string(1000, '\0'), std::string(1000, '\xFF'), good + good};
        for (std::size_t i = 0; i < 100; ++i) {
            files.push_back(good.substr(0, good.size() * i / 100));
            auto changed = good;
            for (std::size_t k = 0; k <= i % 4; ++k)
                changed[random() % changed.size()] = static_cast<char>(random());
            files.push_back(changed);
            auto swollen = good;
            files.push_back(swollen.insert(random() % swollen.size(), "99999999999999999999"));
        }
        for (const auto& file : files) {
            const auto pattern = read(file);
            EXPECT_TRUE(!pattern.isRefused() || (pattern.path.empty() && pattern.notice.empty()))
                << extension;
            for (const auto& point : pattern.path)
                EXPECT_TRUE(isPenUp(point) || (std::fabs(point.x) < 1e6F && std::fabs(point.y) < 1e6F))
                    << extension;
        }
    }
    EXPECT_TRUE(answers.questions.empty());
}
