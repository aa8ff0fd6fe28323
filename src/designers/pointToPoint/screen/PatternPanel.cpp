/*
 * Lets the user choose or remove the pattern, set its spacing and see it in a small picture.
 * Changes go to the design and are reported with edited(), and the screen then calls showDesign()
 * if this page is in front. The picture is also drawn again when the panel is resized, because its
 * scale depends on the width.
 */
#include "designers/pointToPoint/screen/PatternPanel.h"

#include "core/asking/fileDialog.h"
#include "core/files/pathsFile.h"
#include "geometry/points/ExtentsTracker.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/plot/plotDisplay.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/pictureBox.h"
#include "ui/PictureButton.h"

#include <algorithm>

namespace pointToPoint {

PatternPanel::PatternPanel(PathDesign& edited) : DesignPanel(edited), picThumb(add(new PictureBox)) {
    picThumb->setObjectName(QStringLiteral("picThumb"));
    picThumb->setFixedHeight(176);
    picThumb->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    connect(picThumb, &PictureBox::released, this, &PatternPanel::choosePattern);
    auto* buttons = add(new ButtonGrid(2));
    buttons->add("Choose a Pattern", "toolbar-select-pattern", [this] { choosePattern(); });
    btnNoPattern = buttons->add("No Pattern", "no-pattern", edit([this] { design.removePattern(); }));
    fraSpacing = addGroup("Spacing");
    btnSpacing = fraSpacing->add(new ChoiceGrid(2, {{"By Ends", "by ends"}, {"Centered", "fit-center"}}));
    connect(btnSpacing, &ChoiceGrid::chose, this,
            edit([this] { design.copies.spacing = static_cast<Copies::Spacing>(btnSpacing->chosen()); }));
}

// Not wrapped in edit(), since a cancelled dialog or a pattern that the design does not take must
// not report a change.
void PatternPanel::choosePattern() {
    Defines::setFileDialogMode(fileDialog::readPatternAtHome);
    if (fileManager::getLastPatternPath().empty())
        fileManager::setPath("LASTPATTERN", R"(Patterns\Continous Line)");
    const std::string path = fileDialog::show();
    if (path.empty()) return;
    if (design.choosePattern(path)) Q_EMIT edited();
}

void PatternPanel::showDesign() {
    picThumb->setVisible(design.copies.hasPattern());
    btnNoPattern->setEnabled(design.copies.hasPattern());
    fraSpacing->setVisible(design.copies.isOpen());
    btnSpacing->setChosen(static_cast<int>(design.copies.spacing));
    drawThumbnail();
}

void PatternPanel::resizeEvent(QResizeEvent*) {
    drawThumbnail();
}

void PatternPanel::drawThumbnail() {
    platform::Picture& picture = picThumb->picture();
    // Clearing comes before the test, so that the picture of a removed pattern does not stay.
    picture.cls();
    if (!design.copies.hasPattern()) return;
    const auto [across, down] = ExtentsTracker::of(design.copies.patternPoints()).getSides();
    const double shape = static_cast<double>(picThumb->width()) / picThumb->height();
    // The height to show, with a tenth to spare, such that the width fits too. For a pattern of 4
    // by 1 in a picture twice as wide as high, the larger of 1 and 4 / 2 gives 2.2, and the width
    // becomes 4.4.
    const double shown = 1.1 * std::max<double>(down, across / shape);
    picture.setScale({-shown * shape / 2, -shown / 2, shown * shape, shown});
    picture.isSmooth = true;
    OlvendPattern::plotMyPointAry(picture, design.copies.patternPoints(), plotColours::blue, 1);
}

}  // namespace pointToPoint
