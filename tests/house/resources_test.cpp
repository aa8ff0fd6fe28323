/*
 * Checks the shipped resources in the source tree against what the code expects of them. Dialog
 * texts are read from disk and compared by their tags with a table of button sets. Pictures are
 * compared byte by byte to find duplicates, and the list of additional names in sameAs.txt must
 * lead to existing drawings. Both tests share the folder constants and a reader that turns a
 * missing file into empty text.
 */
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "support/house.h"

#include <QDirIterator>
#include <QFile>
#include <QSvgRenderer>

#include <gmock/gmock.h>
#include <map>
#include <string>
#include <vector>

namespace {

using testing::HasSubstr;

// Built before main runs, from top to bottom. The pictures path is made from this one, so it has
// to stay below it.
const QString supt = house::sourceFolder() + QStringLiteral("/resources/supt/");
const QString pictures = supt + QStringLiteral("resources/images/standard/");

// A file that can't be opened gives an empty string. Callers therefore need a check that fails on
// empty text, or a missing file would go unnoticed.
std::string read(const QString& path) {
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll().toStdString() : std::string();
}

// The name is a wildcard pattern such as "*.svg", and subfolders are searched too. A wrong folder
// gives an empty list, not an error.
std::vector<QString> filesBelow(const QString& folder, const char* name) {
    std::vector<QString> result;
    QDirIterator files(folder, {QString::fromLatin1(name)}, QDir::Files, QDirIterator::Subdirectories);
    while (files.hasNext())
        result.push_back(files.next());
    return result;
}

}  // namespace

TEST(ShippedDialogs, offerTheAnswersThatTheProgramWaitsFor) {
    // The key is the exact text of the BUTTONS tag, with its order and without blanks after the
    // commas: "Yes,No" and "No,Yes" would be different sets. The values are file names without
    // ".txt", so their spelling and letter case must match the files.
    const std::map<std::string, std::vector<const char*>> dialogs = {
        {"Yes,No",
         {"closeTheMark", "Remove All Patterns", "Opened Zone Project File", "Pattern Not Placed",
          "Save Zone Prompt", "Show Move Fabric", "Not All Marked", "Cancel Zone Marking",
          "Move Fabric Instructions 2b", "Zone Finished", "Zone Margin Warning"}},
        {"Yes,No,Do Not Show Again",
         {"Remove Last Pattern", "Fit Warning", "Placement has not been performed",
          "Placement Size Not Preserved", "Zone Manager Warning"}},
        {"Yes,No,Cancel", {"All Marked Final Check"}},
        {"Yes,No,Cancel,Do Not Show Again", {"Not all Morvane patterns selected"}},
        {"OK,Cancel", {"Zone File - Current Safe Area too Small", "ReverseWarning"}},
        {"OK,Cancel,Do Not Show Again", {"Show Gap Edit Warning"}},
        {"OK,No,Do Not Show Again", {"Move Fabric Instructions"}},
        {"Manual,Automatic", {"ManualMoveWarning"}},
        {"Hoop,Scroll", {"AboutFrameStyle"}},
        {"OK",
         {"At last zone", "cannot use next zone", "zone safe area exit", "Safe Area Not Set",
          "The Quilting Interface must close", "Zone Re-sized Retry", "Zone Safe Area Warning",
          "NeedleIsStuckDown", "EnsureNeedleIsUp", "MarkTopEdge", "Pattern Re-sized", "BrevantNotInSafeArea",
          "Show Size Warning", "Done Moving Fabric", "Move Fabric", "Move Fabric Instructions 2a",
          "Dialog Tester"}},
    };
    for (const auto& [buttons, names] : dialogs) {
        for (const char* name : names) {
            SCOPED_TRACE(name);
            const std::string dialog = read(supt + QStringLiteral("resources/embeddedtext/dialogFiles/") +
                                            QString::fromLatin1(name) + QStringLiteral(".txt"));
            // A missing dialog file fails here, because its empty text holds no buttons.
            EXPECT_EQ(xmiUtils::getTag(dialog, "BUTTONS"), buttons);
            EXPECT_NE(xmiUtils::getTag(dialog, "TITLE"), "");
            EXPECT_NE(xmiUtils::getTag(dialog, "MESSAGE"), "");
            // The text to be replaced must occur in the message, or filling it in would change
            // nothing. A dialog with an empty REPLACE passes, since every string contains the
            // empty one.
            EXPECT_THAT(xmiUtils::getTag(dialog, "MESSAGE"), HasSubstr(xmiUtils::getTag(dialog, "REPLACE")));
        }
    }
    // What the program fills in has its place.
    for (const char* name : {"Opened Zone Project File", "Zone File - Current Safe Area too Small",
                             "Done Moving Fabric", "Move Fabric", "Move Fabric Instructions 2a"}) {
        const std::string dialog = read(supt + QStringLiteral("resources/embeddedtext/dialogFiles/") +
                                        QString::fromLatin1(name) + QStringLiteral(".txt"));
        // The check above would also pass with an empty REPLACE, so the dialogs that get a value
        // are held to the marker itself.
        EXPECT_EQ(xmiUtils::getTag(dialog, "REPLACE"), "##") << name;
    }
}

TEST(ShippedPictures, areDrawnOnceAndFoundUnderAllTheirNames) {
    std::map<QByteArray, QString> drawn;
    for (const QString& path : filesBelow(pictures, "*.svg")) {
        EXPECT_TRUE(QSvgRenderer(path).isValid()) << path.toStdString();
        const QByteArray drawing = QByteArray::fromStdString(read(path));
        // The whole content of the drawing is the key, so only files equal in every byte count as
        // the same. On a repeat, same points to the path found earlier, which the message names.
        const auto [same, isNew] = drawn.emplace(drawing, path);
        EXPECT_TRUE(isNew) << path.toStdString() << " is " << same->second.toStdString()
                           << ": put its name into sameAs.txt";
    }
    const std::string names = read(pictures + QStringLiteral("sameAs.txt"));
    // Without this check an unreadable or empty list would pass, as the loop below would find
    // nothing wrong in it.
    EXPECT_FALSE(names.empty());
    text::forEachPiece(text::trim(names), text::lineEnd, [](std::string_view line) {
        // Takes what follows the equals sign and turns backslashes into slashes: "a=b\c" becomes
        // "b/c", and b/c.svg must exist. In a line without the sign, find gives npos, adding 1
        // wraps to 0, and the whole line is taken as the name.
        const std::string name = text::replaceAll(line.substr(line.find('=') + 1), "\\", "/");
        EXPECT_TRUE(line.empty() ||
                    QFile::exists(pictures + QString::fromStdString(name) + QStringLiteral(".svg")))
            << line;
    });
}
