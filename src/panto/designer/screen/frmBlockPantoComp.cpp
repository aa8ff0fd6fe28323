/*
 * Shows the scale report of the shared BlockPantoComp and lets its offset and its use in stitching
 * be changed. The form works on that shared object directly: a new offset recalculates the scales
 * at once, while the switch counts only when OK is touched. OK then recalculates again, updates
 * the placement and closes.
 */
#include "panto/designer/screen/frmBlockPantoComp.h"

#include "panto/designer/BlockPantoComp.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/MonitorManager.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"

#include <QListWidget>
#include <QVBoxLayout>

frmBlockPantoComp::frmBlockPantoComp() : Form("frmBlockPantoComp", "Block Pattern Panto Compensation") {
    BlockPantoComp& scaling = BlockPantoComp::shared();
    auto* lstScaleReport = new QListWidget;
    lstScaleReport->setStyleSheet(QStringLiteral("font-family: monospace;"));
    lstScaleReport->setMinimumSize(680, 320);
    for (const std::string& line : scaling.getScaleReport())
        lstScaleReport->addItem(displayText(line));
    auto* chkShow = new Switch("Show in QI Stitching");
    chkShow->setChecked(scaling.scaleType() == "B");
    auto* lblOffset =
        new NumberField("X Offset", {.lower = -1, .upper = 1, .unit = "in", .title = "Enter Offset"});
    lblOffset->setValue(scaling.offset());
    // The captured reference is to the shared object and not to a local one, so it stays valid
    // after the constructor ends.
    connect(lblOffset, &NumberField::changed, this,
            [&scaling](double offset) { scaling.makeScales(static_cast<float>(offset)); });
    auto* btnOK = new PictureButton("OK");
    connect(btnOK, &PictureButton::clicked, this, [this, &scaling, chkShow] {
        // Stored before makeScales and updatePlacement, so that both run with the new choice.
        scaling.scaleStitches = chkShow->isChecked();
        scaling.makeScales(scaling.offset());
        rvQuiltTransformations::updatePlacement();
        unload();
    });

    QVBoxLayout* page = dialogPage(*this);
    page->addWidget(lstScaleReport);
    page->addWidget(chkShow);
    page->addWidget(lblOffset);
    page->addLayout(answerRow({btnOK}));
}

void frmBlockPantoComp::onLoad() {
    MonitorManager::placeForm(*this, "CENTER FIXED");
}
