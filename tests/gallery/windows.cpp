/*
 * Holds a table of samples, each a caption with a function that opens one window and returns its
 * answer as text. windowsPage() makes a button for every entry; a click runs the function and puts
 * the result into the label it was given. Samples that need a file, a setting or list entries
 * prepare these themselves just before they open their window, so the buttons can be touched in
 * any order.
 */
#include "gallery/windows.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "gallery/frmGalleryDesign.h"
#include "ui/displayText.h"
#include "ui/input/comboParms.h"
#include "ui/input/frmCombo.h"
#include "ui/input/frmKeyBoard.h"
#include "ui/input/frmPluginsCombo.h"
#include "ui/launchers.h"
#include "ui/messages/frmEditMe.h"
#include "ui/messages/frmFileList.h"
#include "ui/PictureButton.h"
#include "ui/wizard/frmWizMaker.h"
#include "ui/wizard/WizManager.h"

#include <QGridLayout>
#include <QLabel>

#include <functional>
#include <string>

namespace {

using TsUtilities::tsMessageBox;

// Writes the dialog file that the sample "Dialog file" then opens by the same name, "Move Fabric".
// The folder is created first so that the file has a place to go.
void writeDialog() {
    DialogText dialog;
    dialog.title = "Move the Fabric";
    dialog.showTitle = true;
    dialog.titleGround = "BLUE";
    dialog.message =
        "Move the fabric until the marks of zone ## lie below the needle.\r\n\r\nIs it in place?";
    dialog.buttons = "Yes,No,Do Not Show Again";
    // Has to be the same mark that stands in the message above and in the REPLACE argument of the
    // sample.
    dialog.placeholder = "##";
    dialog.linkCaption = "How to mark a zone";
    dialog.linkAddress = "https://example.org/zones";
    fileManager::createFolder(DialogText::folder());
    fileManager::writeTextFile(DialogText::path("Move Fabric"), dialog.toFile());
}

// Sixty numbered lines, so that it is easy to see when the top or the end is cut off.
std::string longText() {
    std::string text;
    for (int i = 1; i <= 60; ++i)
        text += "Line " + std::to_string(i) + " of a list that is longer than any screen.\r\n";
    return text;
}

// Gives the odd numbers from 1 to 299 as "1,3,5" and so on, 150 items. The first one is set before
// the loop, so that there is no leading comma.
std::string manyItems() {
    std::string items = "1";
    for (int i = 3; i < 300; i += 2)
        items += "," + std::to_string(i);
    return items;
}

struct Sample {
    const char* caption;
    // Runs the window to its end and returns the answer, or an empty string where the window has
    // none to give.
    std::function<std::string()> show;
};

// The buttons keep references to these entries, so the array must live as long as the page; at
// namespace scope it does.
const Sample samples[] = {
    {"Design screen",
     [] {
         // The temporary form lives until the end of the full expression, and so until showModal()
         // has returned.
         frmGalleryDesign().showModal();
         return std::string();
     }},
    {"Notice", [] { return tsMessageBox("", "The safe area must be properly set to continue."); }},
    {"Question",
     [] {
         return tsMessageBox("Mirroring Still On!", "Do you wish to save the reflections?", "Yes,No,Cancel");
     }},
    {"Dialog file",
     [] {
         // Written again at each click, before the message box looks for it.
         writeDialog();
         return tsMessageBox("FILE:Move Fabric", "REPLACE:##,2, left half");
     }},
    {"Shipped dialog", [] { return tsMessageBox("FILE:Fit Warning", ""); }},
    {"Text input", [] { return tsMessageBox("", "", "OK,Cancel", "Name of the new folder", "Spring"); }},
    {"Long message", [] { return tsMessageBox("Status", longText()); }},
    {"Long answers",
     [] {
         // The adjacent literals join into one string and the commas part it into five answers.
         // The comma at the end of the first literal is needed, or two answers would run together.
         return tsMessageBox("", "Which one?",
                             "Keep the pattern as it is,Make it fit the safe area,Choose another pattern,"
                             "Take the whole quilt,Cancel");
     }},
    {"Whole number",
     [] {
         return Utils::showKeypadInput("Pattern Repetitions", "", "integer", "50", "1",
                                       "Set Pattern Repetitions");
     }},
    {"Fraction",
     [] { return Utils::showKeypadInput("Enter the Horizontal Margin", "0.25", "negfraction", "2", "-2"); }},
    {"Keyboard", [] { return Utils::showKeyboardInput("Spring", "Name of the quilt"); }},
    {"Live search",
     [] {
         // The callback for each change does nothing here; the text is read from the keyboard
         // after it has closed.
         frmKeyBoard keyboard("", "", [](const std::string&) {});
         keyboard.showModal();
         return keyboard.keyboardText;
     }},
    {"Short list", [] { return Utils::showChoiceDialog("tiny,small,Medium,BIG,JUMBO,Pin", "Step Size"); }},
    {"List with pictures",
     [] {
         return Utils::showChoiceDialog(
             "Tutorials,Self Test,Notifications,Online Access,Software Management,"
             "Download Patterns,Set Screen Scaling,Development Console,Settings,About",
             "Help|WARNING: You will lose your current design!");
     }},
    {"Tool box",
     [] {
         // The form takes no arguments, so what it lists is set through Defines before it is
         // created. The literal is broken in the middle of a name, and the space before the break
         // belongs to it.
         Defines::setComboParms(
             "2175:615:Release Carriage:Release Carriage.bmp,2175:615:Release "
             "Machine:Release Machine.bmp",
             "middle,bottom", 0, "Tool Box");
         frmCombo list;
         list.showModal();
         return list.comboChoice;
     }},
    {"Endless list", [] { return Utils::showChoiceDialog(manyItems(), "Select the Sewing Start Point"); }},
    {"Tools",
     [] {
         frmPluginsCombo list;
         list.setNames("import,export,fonts,cornermaker,pantopreview");
         list.showModal();
         return list.comboChoice;
     }},
    {"Text",
     [] {
         Utils::showTextWindow(longText());
         return std::string();
     }},
    {"Deactivated prompts",
     [] {
         using suppressedDialogs::Period;
         // Suppresses three dialogs first so that the list has entries, one until the end and two
         // permanently.
         suppressedDialogs::suppress("Fit Warning", Period::untilTheEnd);
         suppressedDialogs::suppress("Move Fabric Instructions", Period::permanent);
         suppressedDialogs::suppress("Zone Manager Warning", Period::permanent);
         frmFileList().showModal();
         return std::string();
     }},
    {"Dialog editor",
     [] {
         frmEditMe editor;
         // The same dialog that the sample "Shipped dialog" shows.
         editor.init(DialogText::path("Fit Warning"), {}, {});
         editor.showModal();
         return std::string();
     }},
    {"Wizard page",
     [] {
         // pageFile() gives the path of the file, so its folder is taken from that and created
         // before the write.
         fileManager::createFolder(fileManager::getFolder(WizManager::pageFile("home")));
         // The numbered tags tie the parts together: <1> is "Start" in TEXT and "start,2,6,12,7"
         // in BUTTONS. Each of the four entries needs its number in both.
         fileManager::writeTextFile(
             WizManager::pageFile("home"),
             "<PAGENAME>home</PAGENAME>\r\n<TITLE>Edge to Edge</TITLE>\r\n"
             "<BUTTONLIST>header,start,help,placeleft</BUTTONLIST>\r\n"
             "<TEXT><0>Sew a pattern from edge to edge, row by row.</0><1>Start</1><2>More Info</2>"
             "<3>Move the carriage to the left edge of the quilt.</3></TEXT>\r\n"
             "<BUTTONS><0>2,1.5,40,2</0><1>start,2,6,12,7</1><2>info,15,6,12,7</2><3>46,6,16,6</3></"
             "BUTTONS>\r\n"
             "<PICFILE>borders</PICFILE>\r\n<PICDIMS>30,5,10,10</PICDIMS>\r\n"
             "<DIVS>44,2,0.1,14</DIVS>\r\n<STEPS>1. Pattern,46,2:2. Edges,54,2</STEPS>");
         frmWizMaker editor;
         // Must name the page written above and be set before the window is shown.
         editor.openPage = "home";
         editor.showModal();
         return std::string();
     }},
    {"Pages",
     [] { return Utils::showKeypadInput("Print Range (e.g. 1-4,5,11 etc)", "", "paging", "12", "1"); }},
};

}  // namespace

// Lays the buttons out four to a row, in the order of the table. The label must outlive the page,
// because the click handlers keep the pointer to it.
QWidget* windowsPage(QLabel* lblAnswer) {
    auto* page = new QWidget;
    auto* grid = new QGridLayout(page);
    int index = 0;
    for (const Sample& sample : samples) {
        auto* button = new PictureButton(sample.caption);
        // The sample is captured by reference to the array and not to a local copy, so it is still
        // valid at the click.
        QObject::connect(button, &PictureButton::clicked, page,
                         [lblAnswer, &sample] { lblAnswer->setText(displayText(sample.show())); });
        // Index 5, for example, lands in row 1, column 1.
        grid->addWidget(button, index / 4, index % 4);
        ++index;
    }
    // Gives the spare height to a row below the last button, so that the buttons stay together at
    // the top. With 22 samples the last is in row 5 and the stretch goes to row 6.
    grid->setRowStretch(index / 4 + 1, 1);
    return page;
}
