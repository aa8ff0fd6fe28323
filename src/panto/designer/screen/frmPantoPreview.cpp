/*
 * Shows a pattern in repeated rows, with controls for stagger, spacing and size. Stagger and size
 * are written into preview by their handlers, while drawPreview fetches the row spacing from its
 * field before it has preview draw on the canvas. The pattern is read once, when the form is made,
 * and OK only closes the form.
 */
#include "panto/designer/screen/frmPantoPreview.h"

#include "pattern/files/OlvendPattern.h"
#include "pattern/files/PatternFiler.h"
#include "ui/dialogLayout.h"
#include "ui/MonitorManager.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Panel.h"
#include "ui/panel/Switch.h"
#include "ui/pictureBox.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QBoxLayout>
#include <QLabel>

frmPantoPreview::frmPantoPreview()
    : Form("frmPantoPreview", "Panto Preview"),
      preview(OlvendPattern::readKPFtoPoints(PatternFiler::previewPatternFile())),
      picCanv(new PictureBox),
      rowSpacing(new NumberField("Row Spacing",
                                 {.lower = -95, .upper = 95, .step = 5, .decimals = 0, .unit = "%"})) {
    picCanv->picture().isSmooth = true;

    auto* controls = new Panel;
    controls->setFixedWidth(336);
    auto* lblContinuous = controls->add(
        new QLabel(preview.isContinuous() ? QStringLiteral("Continuous") : QStringLiteral("NOT Continuous")));
    setLook(lblContinuous, "heading");
    lblContinuous->setProperty("ink",
                               preview.isContinuous() ? QStringLiteral("GREEN") : QStringLiteral("RED"));
    controls->addNote("Each repeat starts in a ring and ends in a square.");
    auto* chkStagger = controls->add(new Switch("Stagger"));
    connect(chkStagger, &Switch::clicked, this, [this](bool isOn) {
        preview.isStaggered = isOn;
        drawPreview();
    });
    connect(controls->add(rowSpacing), &NumberField::changed, this, [this] { drawPreview(); });
    auto* buttons = controls->add(new ButtonGrid(2));
    buttons->add("Reset", "toolbar-reset", [this] {
        // The drawing is asked for below as well, so it does not depend on setValue sending
        // changed.
        rowSpacing->setValue(0);
        drawPreview();
    });
    buttons->add("Size", "size-sm", [this] {
        // Steps by two and wraps at six, so a start of 0 gives 2, 4 and 0 again, and an odd start
        // keeps to 1, 3 and 5.
        preview.sizeIndex = (preview.sizeIndex + 2) % 6;
        drawPreview();
    });
    auto* btnOK = new PictureButton("OK");
    connect(btnOK, &PictureButton::clicked, this, [this] { unload(); });

    auto* side = new QVBoxLayout;
    side->addWidget(controls);
    side->addStretch();
    side->addLayout(answerRow({btnOK}));
    auto* columns = new QHBoxLayout;
    columns->setSpacing(24);
    // The stretch gives the canvas the width that the controls, fixed at 336, leave over.
    columns->addWidget(picCanv, 1);
    columns->addLayout(side);
    dialogPage(*this)->addLayout(columns);
    MonitorManager::growWithMonitor(*this, {1064, 656});
}

void frmPantoPreview::onLoad() {
    MonitorManager::placeForm(*this, "CENTER FIXED");
}

void frmPantoPreview::drawPreview() {
    // The field holds percent and preview a fraction: -95 becomes -0.95.
    preview.rowSpacing = rowSpacing->value() / 100;
    preview.drawPreview(picCanv->picture());
}
