/*
 * Runs the lettering pad: text, font and style go in, a live preview and finally a saved pattern
 * file come out. Each change of input ends in refreshPreview, which builds the outline from
 * typed() and updates readout, hint, save button and drawing. saveLettering remembers what was
 * saved, and comparing that with typed() tells whether work is unsaved. Font and style live in the
 * shared lettering state, so the next pad opens with them. The path of the saved file is what
 * makeLettering returns, empty if nothing was saved or the user declined.
 */
#include "designers/lettering/screen/frmFontPad.h"

#include "core/asking/messageBox.h"
#include "core/files/fileNames.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "designers/lettering/screen/FontButton.h"
#include "designers/lettering/screen/frmFontSelect.h"
#include "help/panel/screenHelp.h"
#include "io/imports/patternFileDialogs.h"
#include "pattern/plot/plotDisplay.h"
#include "ui/DesignFrame.h"
#include "ui/displayText.h"
#include "ui/input/TouchKeys.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Panel.h"
#include "ui/panel/Switch.h"
#include "ui/pictureBox.h"
#include "ui/PictureButton.h"
#include "ui/returnKey.h"

#include <QLineEdit>
#include <QVBoxLayout>

#include <algorithm>

using namespace lettering;

std::string frmFontPad::makeLettering(Purpose purpose, std::vector<std::string> fonts) {
    // The pad indexes the list without asking whether it is empty, so it must not open without
    // fonts.
    if (fonts.empty()) {
        TsUtilities::tsMessageBox(
            "",
            "The computer's system failed to provide valid fonts for the Font Plugin.\r\n"
            "The plug-in will now close",
            "OK");
        return {};
    }
    frmFontPad pad(purpose, std::move(fonts));
    pad.showModal();
    return pad.letteringResultFile;
}

frmFontPad::frmFontPad(Purpose purpose, std::vector<std::string> fonts)
    : Form("frmFontPad", "Wendrin"),
      callerMode(purpose),
      fontNames(std::move(fonts)),
      frame(new DesignFrame(*this, "Lettering")),
      picFontPattern(new PictureBox),
      txtText(new QLineEdit),
      btnFont(new FontButton),
      chkUnderline(new Switch("Underline")),
      chkStrikethru(new Switch("Strike Through")) {
    frame->on(DesignFrame::save, [this] { saveLettering(); });
    frame->addAction("Clear", "toolbar-delete", [this] { txtText->clear(); });
    frame->onAnswer(
        [this] {
            // A plug-in closes without saving here. For the others unsaved lettering is saved
            // first, and if that fails or is called off the pad stays open.
            if (callerMode == Purpose::plugIn || saved == typed() || saveLettering()) unload();
        },
        purpose == Purpose::placement ? "Placement" : "OK");
    frame->setDrawing(makeStage());
    makeFontPage(*frame->addPage("Font"));
    // Comes after the stage and the font page, because it fills their buttons and draws the
    // preview.
    selectFont(state.fontIndex);
    addScreenHelp(*frame, "FONTS");
}

QWidget* frmFontPad::makeStage() {
    auto* writing = new QWidget;
    auto* column = new QVBoxLayout(writing);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(8);
    picFontPattern->setObjectName(QStringLiteral("picFontPattern"));
    picFontPattern->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
    picFontPattern->setFocusPolicy(Qt::NoFocus);
    txtText->setMaxLength(200);
    auto* keys = new TouchKeys(txtText);
    keys->setMinimumWidth(0);
    column->addWidget(picFontPattern, 1);
    column->addWidget(txtText);
    column->addWidget(keys);
    connect(txtText, &QLineEdit::textChanged, this, &frmFontPad::refreshPreview);
    return writing;
}

void frmFontPad::makeFontPage(Panel& page) {
    Panel* const font = page.addGroup("Font");
    font->add(btnFont);
    connect(btnFont, &FontButton::clicked, this, &frmFontPad::chooseFont);
    auto* steps = font->add(new ButtonGrid(3));
    // Both step buttons may ask for an index outside the list; selectFont clamps it.
    btnPreviousFont = steps->add("Previous", "minus_1", [this] { selectFont(state.fontIndex - 1); });
    steps->add("All Fonts", R"(inZircal\Fonts)", [this] { chooseFont(); });
    btnNextFont = steps->add("Next", "plus_1", [this] { selectFont(state.fontIndex + 1); });

    // The index of a cell is its style value: 0 regular, 1 bold, 2 italic, 3 both. The rows below
    // are free to show them in another order.
    for (int style = 0; style < std::ssize(styleCells); ++style) {
        styleCells[style] = new FontButton;
        styleCells[style]->setCheckable(true);
        connect(styleCells[style], &FontButton::clicked, this, [this, style] {
            state.styleCell = style;
            showSelectedFont();
        });
    }
    Panel* const style = page.addGroup("Style");
    style->addRow({styleCells[regular], styleCells[italic]});
    style->addRow({styleCells[bold], styleCells[bold | italic]});
    for (Switch* line : {chkUnderline, chkStrikethru})
        connect(style->add(line), &Switch::clicked, this, &frmFontPad::refreshPreview);
}

void frmFontPad::onActivate() {
    txtText->setFocus();
}

// The scale of the drawing depends on the size of the picture.
void frmFontPad::onResize() {
    refreshPreview();
}

/// Enter is one of the keys below the text, and a slip onto it must not close the pad.
void frmFontPad::keyPressEvent(QKeyEvent* event) {
    if (!isReturnKey(*event)) Form::keyPressEvent(event);
}

// Placement closes without a question, and so does lettering that is already saved. Blank text
// counts as the answer No. With Yes the pad closes only if saving succeeds, and an answer that is
// neither Yes nor No keeps it open.
bool frmFontPad::mayClose(Closer) {
    if (callerMode == Purpose::placement || saved == typed()) return true;
    const bool isBlank = text::trim(typed().text).empty();
    const std::string answer =
        isBlank ? "No" : TsUtilities::tsMessageBox("", "Do you wish to save your file?", "Yes,No");
    if (answer != "No") return answer == "Yes" && saveLettering();
    // Also forgets the file of an earlier save, so the caller gets no path.
    letteringResultFile.clear();
    return true;
}

// The cell gives 0 to 3 and the lines add 4 and 8, so the sum never mixes bits: bold italic with
// underline is 3 + 4 = 7.
Lettering frmFontPad::typed() const {
    return {storedText(txtText->text()), fontNames[state.fontIndex],
            state.styleCell + (chkUnderline->isChecked() ? underline : 0) +
                (chkStrikethru->isChecked() ? strikeThrough : 0)};
}

void frmFontPad::selectFont(int index) {
    state.fontIndex = std::clamp(index, 0, static_cast<int>(fontNames.size()) - 1);
    showSelectedFont();
}

void frmFontPad::chooseFont() {
    frmFontSelect selection(fontNames, state.fontIndex);
    selection.showModal();
    // Leaving the list without a choice keeps the present font.
    if (selection.chosenFont) selectFont(*selection.chosenFont);
}

void frmFontPad::showSelectedFont() {
    constexpr std::array styleNames{"Regular", "Bold", "Italic", "Bold Italic"};
    const std::string& family = fontNames[state.fontIndex];
    btnFont->setSample(QStringLiteral("AaBbCc 123"), makeFont(family, state.styleCell, 26),
                       displayText(family));
    // Each cell shows the family in its own style. Setting the check marks here keeps exactly one
    // checked, even when the checked cell is pressed again and has toggled itself off.
    for (int style = 0; style < std::ssize(styleCells); ++style) {
        styleCells[style]->setSample(displayText(styleNames[style]), makeFont(family, style, 20));
        styleCells[style]->setChecked(style == state.styleCell);
    }
    btnPreviousFont->setEnabled(state.fontIndex > 0);
    btnNextFont->setEnabled(state.fontIndex + 1 < std::ssize(fontNames));
    refreshPreview();
}

void frmFontPad::refreshPreview() {
    std::vector<platform::Line> lines;
    float across = 0, down = 0;
    for (const Segment& segment : getPathData(typed())) {
        // Looking at the starts alone is enough for the size, since in a closed figure every end
        // is also a start.
        lines.push_back({segment.Vx1, segment.Vy1, segment.Vx2, segment.Vy2});
        across = std::max(across, segment.Vx1);
        down = std::max(down, segment.Vy1);
    }
    const auto inches = [](float length) { return numbers::toText(numbers::roundTo(length, 1)); };
    frame->setReadout(lines.empty() ? "" : inches(across) + " × " + inches(down) + " in");
    const bool hasToBeSaved = callerMode == Purpose::plugIn && saved != typed();
    frame->setHint(lines.empty()  ? "Type a name or a few words."
                   : hasToBeSaved ? "Save your lettering, so that it can be placed."
                                  : "Each letter is sewn around its outline.");
    frame->button(DesignFrame::save)->setEnabled(!lines.empty());

    platform::Picture& picture = picFontPattern->picture();
    // Cleared before the early return, so that deleted text leaves no old drawing behind.
    picture.cls();
    if (lines.empty() || picture.width() <= 0 || picture.height() <= 0) return;
    const double shape = picture.width() / picture.height();
    // Leaves room around the text, whichever side is tighter. With a picture twice as wide as high
    // and text of 10 by 2, the height shown is the larger of 2.5 and 5.4, the width 10.8, and the
    // view starts at -0.4 and -1.7, which centres the text.
    const double shownDown = std::max(1.25 * down, 1.08 * across / shape);
    picture.setScale(
        {(across - shownDown * shape) / 2, (down - shownDown) / 2, shownDown * shape, shownDown});
    picture.isSmooth = true;
    picture.drawWidth = 2;
    drawManyLines(picture, lines, {plotColours::blue, plotColours::blue});
}

bool frmFontPad::saveLettering() {
    // Checked before a name is asked for, because text such as spaces alone may have no outline.
    const std::vector<Segment> outline = getPathData(typed());
    if (outline.empty()) {
        TsUtilities::tsMessageBox("", "There is nothing to sew yet. Type some letters first.", "OK");
        return false;
    }
    const std::string path = PatternFiler::chooseNameForNewPattern();
    // A cancelled or failed save leaves the earlier path and the saved state as they were.
    if (path.empty() || !writeLetteringPattern(path, outline)) return false;
    letteringResultFile = path;
    saved = typed();
    frame->setSubtitle(fileManager::getFileName(path));
    // Needed once more because the hint depends on what has been saved.
    refreshPreview();
    return true;
}
