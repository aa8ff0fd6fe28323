/*
 * Compares the safe area that a zone project needs with the one in force, and leads through
 * measuring it again. The steps run from introduction over topLeft to bottomRight; showStep() sets
 * the dialog up for each, and btnNext does the work of the one on show. checkSafeAreaForZoneFile()
 * either takes the project's values over or goes to topLeft. The area itself is in
 * sewingValues::state, so changes to it take effect outside this form, and wasCancelled tells how
 * the form was left.
 */
#include "sewing/zones/screen/frmZoneFileManager.h"

#include "carriage/control/motors.h"
#include "carriage/control/safeArea.h"
#include "carriage/control/safeAreaCorners.h"
#include "carriage/link/linkState.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/messages/labelTexts.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"
#include "zones/model/ZoneMargins.h"

#include <QBoxLayout>
#include <QLabel>

#include <algorithm>
#include <array>

using numbers::toText;

namespace {

auto& area = sewingValues::state;

struct StepLook {
    std::string_view labelFile, button, picture;
};
// Indexed by Step, so the entries must keep the order of that enum.
constexpr std::array<StepLook, 3> stepLooks{
    {{"Resize Zone Safe Area", "Next", "zonePic"},
     {"Zone File Top Left", "top left", R"(TsImages\safe-area-top1)"},
     {"Zone File Bottom Right", "bottom right", R"(TsImages\safe-area-bottom1)"}}};

// The keypad takes the upper limit before the lower one. An empty answer leaves the size as it
// was.
void askForSize(float& size, const std::string& side, std::string_view lower, std::string_view upper) {
    const std::string answer = Utils::showKeypadInput("Safe Area " + side, "", "decimal", upper, lower,
                                                      "Enter Safe Area " + side + " (simulated)");
    if (!answer.empty()) size = numbers::toFloat(answer);
}

// The height goes into both fields at once, so that the saved one does not lag behind.
void setSafeArea(float width, float height) {
    area.safeAreaWidth = width;
    area.safeAreaHeight = area.savedSafeAreaHeight = height;
}

}  // namespace

frmZoneFileManager::frmZoneFileManager(MyPoint zoneFractions, MyPoint safeAreaNeeded, Step first)
    : Form("frmZoneFileManager", "Adjust Safe Area"),
      zoneSize(zoneFractions),
      needed(safeAreaNeeded),
      step(first),
      imgStep(new QLabel),
      lblInstructions(new QLabel),
      lblZoneDims(new QLabel),
      btnCancel(new PictureButton("Cancel", this)),
      btnNext(new PictureButton("Next", this)) {
    imgStep->setFixedSize(96, 96);
    lblInstructions->setWordWrap(true);
    lblInstructions->setMinimumSize(440, 112);
    lblZoneDims->setText(displayText("Safe Area of the project: " + toText(needed.x) + " x " +
                                     toText(needed.y) + " in\nZone Width: " + toText(zoneSize.x * 100) +
                                     " %,  Zone Height: " + toText(zoneSize.y * 100) + " %"));
    setLook(btnNext, "primary");
    connect(btnCancel, &PictureButton::clicked, this, &frmZoneFileManager::cancel);
    connect(btnNext, &PictureButton::clicked, this, [this] {
        if (step == Step::introduction) return showStep(Step::topLeft);
        // The introduction has returned above, so whatever is not topLeft here is bottomRight.
        step == Step::topLeft ? takeTopLeft() : takeBottomRight();
    });

    auto* instructions = new QHBoxLayout;
    instructions->setSpacing(24);
    instructions->addWidget(imgStep);
    instructions->addWidget(lblInstructions, 1);
    QVBoxLayout* const page = dialogPage(*this);
    page->addLayout(instructions);
    page->addWidget(lblZoneDims);
    page->addLayout(answerRow({btnCancel, btnNext}));
}

bool frmZoneFileManager::mayClose(Closer closer) {
    // Returns before wasCancelled is touched; the closings allowed further down count as
    // cancelling.
    if (closer == Closer::program) return true;
    // With a new origin and the old size, the safe area would reach beyond the frame.
    if (step == Step::bottomRight) return false;
    wasCancelled = true;
    return true;
}

void frmZoneFileManager::showStep(Step next) {
    step = next;
    const StepLook& look = stepLooks.at(static_cast<std::size_t>(step));
    Utils::useLabelText(*lblInstructions, look.labelFile);
    ImageLoader::loadPic(*imgStep, look.picture, imgStep->height());
    btnNext->setText(displayText(look.button));
    // Once measuring has begun there is no Cancel button, and from bottomRight the way on is to
    // take the second corner.
    btnCancel->setVisible(step == Step::introduction);
    if (step == Step::topLeft) rvControlPanelProcs::disengageMotors();
}

void frmZoneFileManager::takeTopLeft() {
    // In simulation no corner is measured: this step asks for the width instead, and
    // takeBottomRight() for the height.
    if (usbLink::isSimulation()) {
        askForSize(area.safeAreaWidth, "Width", "14", "200");
    } else {
        USBUtils::setSafeAreaCorner("TOP");
    }
    showStep(Step::bottomRight);
}

void frmZoneFileManager::takeBottomRight() {
    if (usbLink::isSimulation()) {
        askForSize(area.safeAreaHeight, "Height", "2", "40");
    } else {
        USBUtils::setSafeAreaCorner("BOTTOM");
    }
    // Small results are raised before they are saved: 5 by 1 becomes 8 by 2. This also brings the
    // saved height in line with the new one.
    setSafeArea(std::max(area.safeAreaWidth, 8.0F), std::max(area.safeAreaHeight, 2.0F));
    rvCalibrate::saveSafeArea();
    unload();
}

void frmZoneFileManager::cancel() {
    wasCancelled = true;
    unload();
}

void frmZoneFileManager::checkSafeAreaForZoneFile() {
    // Positive where the area is too small: 100 needed and 90 there leave 10 lacking. The
    // tolerance of 0.001 absorbs rounding in the floats.
    const MyPoint lacking{needed.x - area.safeAreaWidth, needed.y - area.safeAreaHeight};
    if (lacking.x <= 0.001F && lacking.y <= 0.001F) {
        // The project's size is taken even when there is more room: 100 needed and 120 there give
        // 100. The zone fractions refer to that size, so both are taken over together.
        setSafeArea(needed.x, needed.y);
        rvCalibrate::saveSafeArea();
        ZoneMargins::setCurrent(zoneSize.x, zoneSize.y);
        TsUtilities::tsMessageBox("FILE:zone safe area exit", "", "OK");
        unload();
        return;
    }
    std::vector<std::string> lines;
    const auto tellOf = [&lines](const std::string& side, float inches) {
        // Only a side that is too short gets a line in the message.
        if (inches > 0)
            lines.push_back("The " + side + " is about " + toText(numbers::roundTo(inches, 2)) +
                            " inches too short.");
    };
    tellOf("width", lacking.x);
    tellOf("height", lacking.y);
    // Any answer but Cancel starts the measuring at the top left corner.
    if (TsUtilities::tsMessageBox("FILE:Zone File - Current Safe Area too Small",
                                  "REPLACE:##," + text::join(lines, text::lineEnd), "OK") != "Cancel")
        return showStep(Step::topLeft);
    // After a refusal the area is raised to at least 14 by 2, and the form closes as cancelled.
    setSafeArea(std::max(area.safeAreaWidth, 14.0F), std::max(area.safeAreaHeight, 2.0F));
    cancel();
}

std::string frmZoneFileManager::getZoneFilesFolder() {
    std::string folder = Defines::installed(R"(Plugins\Zone Management\Zone Files\)");
    fileManager::createFolder(folder);
    return folder;
}
