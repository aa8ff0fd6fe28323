/*
 * Shows the figures of the row in a card that lies over the screen and is moved by a timer instead
 * of a layout. showRow() writes the texts and may be called whether the card is open or not.
 * slideIn() and slideOut() only set the direction and start the timer; slide() then moves the card
 * tick by tick until it rests at the left edge or is hidden beyond it.
 */
#include "panto/edgeToEdge/screen/ProjectDetails.h"

#include "carriage/control/safeArea.h"
#include "core/text/numbers.h"
#include "geometry/points/sewingValues.h"
#include "panto/edgeToEdge/WizardRow.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QGridLayout>
#include <QLabel>

#include <algorithm>

namespace {

constexpr int slideSteps = 15, slideInterval = 7;
constexpr int belowTheBar = 144;

}  // namespace

ProjectDetails::ProjectDetails(QWidget* screen) : QFrame(screen), lblDetails(new QLabel) {
    setLook(this, "card");
    auto* heading = new QLabel(displayText("Project Details"));
    setLook(heading, "heading");
    // The lines must match those that showRow() writes beside them, including the empty one before
    // the safe area.
    auto* captions = new QLabel(displayText("Design:\nHeight:\nSpacing:\n\nSafe Area:"));
    setLook(captions, "hint");
    // Keeps a design name with characters such as "<" from being read as markup.
    lblDetails->setTextFormat(Qt::PlainText);
    auto* btnCloseInfo = new PictureButton;
    btnCloseInfo->setAccessibleName(QStringLiteral("Close Details"));
    btnCloseInfo->setFixedSize(48, 48);
    ImageLoader::loadPic(*btnCloseInfo, R"(TavroLevel1\closeslider)");
    setLook(btnCloseInfo, "tool");
    connect(btnCloseInfo, &PictureButton::clicked, this, &ProjectDetails::slideOut);

    auto* grid = new QGridLayout(this);
    grid->setContentsMargins(24, 8, 8, 24);
    grid->setHorizontalSpacing(16);
    grid->addWidget(heading, 0, 0, 1, 2);
    grid->addWidget(btnCloseInfo, 0, 2);
    grid->addWidget(captions, 1, 0);
    grid->addWidget(lblDetails, 1, 1);
    hide();
}

void ProjectDetails::showRow(const WizardRow& row, bool isSafeAreaKnown) {
    const auto size = [](float inches) { return numbers::toText(numbers::roundTo(inches, 2)); };
    const auto& area = sewingValues::state;
    // Without a design there are still three lines, so the safe area stays beside its caption.
    const std::string design = row.hasDesign() ? row.designName() + "\n" + inEighths(row.getPatternHeight()) +
                                                     " (in)\n" + inEighths(row.rowSpacing()) + " (in)"
                                               : "--\n--\n--";
    const std::string safeArea = isSafeAreaKnown && TsUtilities::isSafeAreaSet()
                                     ? size(area.safeAreaWidth) + " x " + size(area.safeAreaHeight) + " (in)"
                                     : "--";
    lblDetails->setText(displayText(design + "\n\n" + safeArea));
    adjustSize();
}

void ProjectDetails::slideIn() {
    // Only a hidden card starts from outside. One that is just sliding out turns round where it
    // is.
    if (isHidden()) move(-width(), belowTheBar);
    show();
    raise();
    // The extra pixel makes up for the rounding down. A card 300 wide moves 21 a tick and is in
    // after 15 ticks, the last one cut short by slide().
    sliderStep = width() / slideSteps + 1;
    tmrSlider.start(slideInterval);
}

void ProjectDetails::slideOut() {
    // Division rounds towards zero here too, so one is taken off: -300 / 15 - 1 = -21.
    sliderStep = -width() / slideSteps - 1;
    if (!isHidden()) tmrSlider.start(slideInterval);
}

void ProjectDetails::slide() {
    // The clamp makes the card land exactly on 0 or -width, which the two checks below rely on to
    // hide it and stop the timer.
    move(std::clamp(x() + sliderStep, -width(), 0), y());
    if (x() == -width()) hide();
    if (isHidden() || x() == 0) tmrSlider.stop();
}
