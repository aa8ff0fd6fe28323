/*
 * Fills the panel with the buttons, labels and picture of a wizard page and adds two steppers for
 * the height of the pattern and the row spacing. loadPage() has WizManager lay the page out first,
 * and then fits in what depends on the row: the stepper of that page, the corner pictures or the
 * texts for placing. showRow() follows whenever the row has changed, to refresh the figures and
 * mark the button that leads on. A click on a stepper changes the row first and calls onChange
 * afterwards, so whoever listens finds the new figures.
 */
#include "panto/edgeToEdge/screen/PagePanel.h"

#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "geometry/points/sewingValues.h"
#include "machines/SewParameters.h"
#include "panto/edgeToEdge/WizardRow.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/touchStyle.h"
#include "ui/twips.h"
#include "ui/wizard/WizManager.h"

#include <QHBoxLayout>

using numbers::toText;

namespace {

// Takes a length in grid units, not pixels: it is multiplied by the minorSpace of WizManager into
// twips and then turned into pixels.
int onGrid(double units) {
    return pixelsFromTwips(units * WizManager::state.minorSpace);
}

}  // namespace

// The steppers are made before the body runs. Their functions touch the row and onChange only on a
// click, when the whole panel stands.
PagePanel::PagePanel(WizardRow& edited, std::function<void()> changed)
    : btnBack(new PictureButton("Back", this)),
      row(edited),
      onChange(std::move(changed)),
      fraPantoHeight(makeStepper(
          "Pattern Height", [this] { askHeight(); },
          [this](int direction) { row.stepPatternHeight(direction); })),
      fraVspacing(makeStepper(
          "Row Spacing", [this] { askSpacing(); },
          [this](int direction) { row.stepRowSpacing(direction); })) {
    WizManager::init(*this);
    setFixedSize(onGrid(93), onGrid(22.5));
    ImageLoader::loadPic(*btnBack, R"(TavroLevel1\back)");
    btnBack->setGeometry(onGrid(1.5), onGrid(17.2), onGrid(12), onGrid(4.2));
}

// Builds minus, value and plus side by side. The frame belongs to the panel, and the buttons get
// the frame as parent through its layout. The value button is handed back as well because
// showRow() writes the figure on it.
PagePanel::Stepper PagePanel::makeStepper(std::string_view name, const std::function<void()>& ask,
                                          const std::function<void(int)>& step) {
    auto* frame = new QWidget(this);
    auto* line = new QHBoxLayout(frame);
    line->setContentsMargins(0, 0, 0, 0);
    line->setSpacing(8);
    const auto add = [&](const std::string& itsName, int width, const std::function<void()>& change) {
        auto* button = new PictureButton;
        button->setAccessibleName(displayText(itsName));
        button->setFixedSize(width, 64);
        // The function is copied into the handler, because the reference is gone once
        // makeStepper() has returned. onChange also runs after a keypad that was left without a
        // figure, which merely draws the same row again.
        connect(button, &PictureButton::clicked, this, [this, change] {
            change();
            onChange();
        });
        line->addWidget(button);
        return button;
    };
    const auto addStep = [&](int direction) {
        PictureButton* const button = add(std::string(name) + (direction < 0 ? " -" : " +"), 64,
                                          [step, direction] { step(direction); });
        ImageLoader::loadPic(*button, direction < 0 ? R"(TavroLevel1\Minus)" : R"(TavroLevel1\Plus)");
        setLook(button, "tile");
        // A held button goes on clicking after half a second, and each of these clicks steps the
        // row and reports the change.
        button->setAutoRepeat(true);
        button->setAutoRepeatDelay(500);
    };
    addStep(-1);
    PictureButton* const value = add(std::string(name), 160, ask);
    setLook(value, "value");
    addStep(1);
    // No layout of the panel holds the frame, so it has to take its size itself: 64 + 8 + 160 + 8
    // + 64 = 304 pixels wide.
    frame->adjustSize();
    return {frame, value};
}

// The upper limit is read from the safe area at the moment of asking. No answer or an empty one
// leaves the height alone.
void PagePanel::askHeight() {
    const auto typed = Utils::askOnKeypad("Enter the Pattern Height", "", "decimal",
                                          toText(sewingValues::state.safeAreaHeight), ".25");
    if (typed && !typed->empty()) row.setPatternHeight(numbers::toFloat(*typed));
}

void PagePanel::askSpacing() {
    // The limits come from the row each time, and the keypad takes the upper one before the lower.
    const auto [lower, upper] = row.spacingLimits();
    const auto typed = Utils::askOnKeypad("Row Spacing", toText(row.rowSpacing()), "negdecimal",
                                          toText(upper), toText(lower));
    if (typed && !typed->empty()) row.setRowSpacing(numbers::toFloat(*typed));
}

// Reads the page that WizManager holds at the moment, so during a change of page it may be asked
// only after WizManager::loadPage().
std::string PagePanel::pageValue(std::string_view tag) {
    return xmiUtils::getTag(WizManager::state.currentPage, tag);
}

// Gives null for a word that has no button on this page, so callers must check the result before
// they use it.
PictureButton* PagePanel::buttonOf(std::string_view word) const {
    const int index = WizManager::getIndexOf(word);
    return index >= 0 && index < wizBtn.size() ? wizBtn[index] : nullptr;
}

void PagePanel::loadPage(std::string_view page) {
    // Has to come first: the lines below read the tags, labels and buttons of the new page.
    WizManager::loadPage(page, *this);
    wizPic->setHidden(pageValue("PICDIMS").empty());
    btnBack->setHidden(page == "home");
    // Each stepper belongs to one page, where it lines up with the first step label. On other
    // pages both are hidden.
    for (const auto& [stepper, itsPage] :
         {std::pair(fraPantoHeight, "sizepattern"), {fraVspacing, "spacepanto"}}) {
        stepper.frame->move(lblStep[0]->x(), onGrid(7.5));
        stepper.frame->setVisible(page == itsPage);
    }
    if (page == "setsewingarea") loadCornerPictures();
    if (page != "placepanto") return;
    setPlacePantoTexts();
    PictureButton* const next = buttonOf("pullbobbinstart");
    // The tag is the word that frmTavro::pressButton() passes on, so changing it sends the same
    // button past the bobbin steps.
    if (next && SewParameters::shared().bobbinSteps == "FALSE") next->tag = "gotoqi";
}

void PagePanel::loadCornerPictures() {
    // The list is made of two parts with a colon between them: the numbers of the four corner
    // buttons, then the pictures that the row names for them.
    WizManager::loadBtnImagesByList(
        WizManager::getButtonIndices("swLT,swRT,swRB,swLB") + ":" + std::string(row.getCornerImageList()),
        *this);
}

void PagePanel::setPlacePantoTexts() {
    const auto show = [this](std::string_view entry, const std::string& where, const std::string& side) {
        // A page without this entry is left as it is.
        const int index = WizManager::getIndexOf(entry);
        if (index < 0 || index >= lblWizTxt.size()) return;
        lblWizTxt[index]->setText(
            displayText("Move the needle " + where + "\n\nTap the gray node on the " + side + "."));
        lblWizTxt[index]->show();
    };
    const auto cornerOrMark = [this](const std::string& side) {
        return row.isTopRow ? "to where you want the top-" + side + " corner of the design to be placed."
                            : "over the " + side + " placement mark hole.";
    };
    // A row that does not begin at the left edge of the fabric continues a design, so its left
    // point goes to the end of that one. This outranks the top row: without "l" in the position
    // code, a top row gets the joining text on the left, the top-right corner text on the right
    // and the picture "placejoin".
    const bool joinsRow = !namesEdge(row.positionCode, "l");
    show("placeleft",
         joinsRow
             ? "directly over the end-point mark or, without one, over the last stitch of the design you are "
               "connecting to."
             : cornerOrMark("left"),
         "left");
    show("placeright", cornerOrMark("right"), "right");
    const std::string picture = joinsRow ? "placejoin" : row.isTopRow ? "placetop" : "placenext";
    ImageLoader::loadPic(*wizPic, R"(WizHelpImages\)" + picture, wizPic->height());
}

void PagePanel::showRow(bool hasStitched) {
    fraPantoHeight.value->setText(displayText(inEighths(row.getPatternHeight()) + " in"));
    fraVspacing.value->setText(displayText(inEighths(row.rowSpacing()) + " in"));
    // On the page for choosing a design the first task is done once there is one; elsewhere it
    // takes a stitch.
    const bool isFirstDone = WizManager::pagename() == "selectpattern" ? row.hasDesign() : hasStitched;
    const PictureButton* const main = buttonOf(pageValue("MAIN"));
    // Null once the task is done, or when the page names no such button. Only then does the main
    // button become "primary"; until then the first one is "next" and the main one stays plain.
    const PictureButton* const first = isFirstDone ? nullptr : buttonOf(pageValue("FIRST"));
    for (PictureButton* button : wizBtn) {
        const char* const look = button == first ? "next" : button == main && !first ? "primary" : nullptr;
        // Sets a look only where it differs. A null look equals a property that was never set, as
        // both read as an empty string.
        if (button->property("look").toString() != QLatin1String(look)) setLook(button, look);
    }
}
