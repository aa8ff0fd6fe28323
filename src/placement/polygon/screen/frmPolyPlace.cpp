/*
 * Runs the shape dialog on its own copy of the shared placement. A choice of shape or option goes
 * through applySettings(), which builds a fresh border and discards the fitting by hand. The
 * preview drags the border of that same copy, and accept() saves the settings, computes the ratios
 * and only then replaces the shared object.
 */
#include "placement/polygon/screen/frmPolyPlace.h"

#include "placement/polygon/screen/BorderPreview.h"
#include "platform/files.h"
#include "ui/dialogLayout.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/messages/messageBox.h"
#include "ui/MonitorManager.h"
#include "ui/touchStyle.h"

#include <QGridLayout>
#include <QLabel>

#include <algorithm>

// The preview keeps a reference to placement, so that member has to be constructed before
// picPattern; the order of declaration in the class sees to that.
frmPolyPlace::frmPolyPlace(std::function<void()> initPolyPlacement)
    : Form("frmPolyPlace", "Polygon Shape"),
      placeOnQuilt(std::move(initPolyPlacement)),
      picPattern(new BorderPreview(placement)) {
    layOut();
    btnEnv.on(&PictureButton::clicked, [this](int index) { chooseShape(storedText(btnEnv[index]->text())); });
    connect(lblSides, &PictureButton::clicked, this, &frmPolyPlace::askSides);
    connect(btnOnPoint, &PictureButton::clicked, this, [this] { toggle(&PolygonSettings::flatBaseFlag); });
    connect(btnInside, &PictureButton::clicked, this, [this] { toggle(&PolygonSettings::innerCircleFlag); });
    connect(btnOK, &PictureButton::clicked, this, &frmPolyPlace::accept);
}

void frmPolyPlace::layOut() {
    for (PictureButton* button : {btnEnv[0], btnEnv[1], btnEnv[2], btnOnPoint, btnInside}) {
        // The picture's name is the caption without slash and spaces: "Inner/Outer" asks for
        // InnerOuter.
        ImageLoader::loadPic(*button, R"(Polygon\)" + storedText(button->text().remove(u'/').remove(u' ')));
        button->setCheckable(button != btnInside);
    }
    lblSides->setObjectName(QStringLiteral("lblSides"));
    lblSides->setCheckable(true);
    setLook(btnOK, "primary");
    picPattern->setMinimumSize(480, 480);

    auto* heading = new QLabel(displayText("Shape"));
    setLook(heading, "heading");
    auto* hint = new QLabel(displayText(placement.pattern().isEmpty()
                                            ? "Open a pattern first."
                                            : "Drag in the picture to fit the shape to the pattern."));
    hint->setWordWrap(true);
    setLook(hint, "hint");

    auto* tools = new QGridLayout;
    tools->setSpacing(8);
    tools->addWidget(heading, 0, 0, 1, 2);
    tools->addWidget(btnEnv[0], 1, 0, 1, 2);
    tools->addWidget(btnEnv[1], 2, 0);
    tools->addWidget(btnEnv[2], 2, 1);
    tools->addWidget(new QLabel(displayText("Sides:")), 3, 0, Qt::AlignRight);
    tools->addWidget(lblSides, 3, 1);
    tools->setRowMinimumHeight(4, 16);
    tools->addWidget(btnOnPoint, 5, 0);
    tools->addWidget(btnInside, 5, 1);
    tools->addWidget(hint, 6, 0, 1, 2);
    tools->setRowStretch(7, 1);
    tools->addLayout(answerRow({btnOK}), 8, 0, 1, 2);
    for (const int column : {0, 1})
        tools->setColumnMinimumWidth(column, 152);

    auto* columns = new QHBoxLayout;
    columns->setSpacing(24);
    columns->addWidget(picPattern, 1);
    columns->addLayout(tools);
    dialogPage(*this)->addLayout(columns);
    MonitorManager::growWithMonitor(*this, {1080, 728});
}

void frmPolyPlace::onLoad() {
    // With fewer than 3 sides there is no polygon to show, so the preferences supply one. Reading
    // them empties the borders, which the next check then catches.
    if (placement.borderSidesNum() < 3) placement.readPolyPlace(PolygonSettings::fileName);
    const auto& border = placement.baseBorder().baseBorder();
    // True for a border whose points all lie at 0,0 and also for an empty one, where 0 matches
    // equal 0 points.
    if (std::ranges::count(border, MyPoint{}) == std::ssize(border)) placement.makeNewBorder();
    picPattern->resetTransform();
    showSettings();
    MonitorManager::placeForm(*this, "CENTER FIXED");
}

void frmPolyPlace::applySettings(const PolygonSettings& settings) {
    placement.setSettings(settings);
    // The new settings have emptied the borders, so one has to be built before the preview
    // transforms it.
    placement.makeNewBorder();
    picPattern->resetTransform();
    showSettings();
}

void frmPolyPlace::chooseShape(std::string_view shape) {
    PolygonSettings settings = placement.settings();
    settings.borderSides = shape;
    applySettings(settings);
}

void frmPolyPlace::toggle(bool PolygonSettings::*flag) {
    PolygonSettings settings = placement.settings();
    settings.*flag = !(settings.*flag);
    applySettings(settings);
}

void frmPolyPlace::askSides() {
    const std::string sides = Utils::showKeypadInput("Enter Number of Sides", "", "integer", "16", "3");
    // The click has already switched the checkable button, so an empty answer has to restore its
    // look.
    if (sides.empty()) return showSettings();
    chooseShape(sides);
}

void frmPolyPlace::showSettings() {
    const QString shape = displayText(placement.borderSides());
    bool hasButton = false;
    for (PictureButton* button : btnEnv) {
        button->setChecked(button->text().compare(shape, Qt::CaseInsensitive) == 0);
        hasButton = hasButton || button->isChecked();
    }
    // A shape without a button of its own, such as "16" or "star", is named here; for "Box" the
    // text is just dots.
    lblSides->setText(hasButton ? displayText("...") : shape);
    lblSides->setChecked(!hasButton);
    btnOnPoint->setChecked(!placement.settings().flatBaseFlag);
}

void frmPolyPlace::accept() {
    // Saving comes first: on failure the dialog stays open and the shared placement is untouched.
    if (!placement.savePolyPlace(PolygonSettings::fileName)) {
        TsUtilities::tsMessageBox("Polygon Shape", "The shape could not be saved.\n" + platform::fileError(),
                                  "OK");
        return;
    }
    placement.finalizeBorderPoints();
    // The ratios refer to the base border, so they are computed once it is final. The copy comes
    // after them and before the callback, which works on the shared placement.
    placement.ratioizePattern();
    polygonPlacement::shared = placement;
    placeOnQuilt();
    unload();
}
