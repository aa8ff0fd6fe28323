/*
 * Lets three linked lengths be typed or measured, and shows them afresh after each change because
 * setting one moves another. A touched field goes to dimensions.ask, its ruler button to
 * measureWithRuler, and both end in showValues. OK is refused while dimensions has an objection.
 * After closing, wasAccepted tells whether dimensions holds an agreed size, as Cancel leaves it
 * false.
 */
#include "designers/borders/frmBorderDimensions.h"

#include "core/asking/messageBox.h"
#include "pattern/activeJob.h"
#include "sewing/frontPanel/Ruler.h"
#include "sewing/zones/ZoneManagement.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/panel/NumberField.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QBoxLayout>
#include <QLabel>
#include <QScopedValueRollback>

using enum BorderDimensions::Value;

namespace {

/// The quilter may have turned the ruler to another mode.
float shownLength(const Ruler& ruler, BorderDimensions::Value value) {
    // The tape measure gives one length whichever value is wanted. A block has two, so the
    // border's width is taken from its height and an edge from its width; in other modes the width
    // serves.
    if (ruler.measurementMode == "tapemeasure") return ruler.getLength();
    return ruler.measurementMode == "block" && value == borderWidth ? ruler.getHeight() : ruler.getWidth();
}

}  // namespace

frmBorderDimensions::frmBorderDimensions(double outerLength, double width)
    : Form("frmBorderDimensions", "Border Dimensions"), dimensions(outerLength, width) {
    QVBoxLayout* const page = dialogPage(*this);
    constexpr const char* captions[] = {"Outer Edge Length:", "Inner Edge Length:", "Border Width:"};
    // The enum values serve as indexes into captions, lblBullet and numValue, so their order must
    // stay the same as that of the captions.
    for (const auto value : {outerEdge, innerEdge, borderWidth}) {
        lblBullet[value] = new QLabel;
        lblBullet[value]->setFixedWidth(20);
        numValue[value] = new NumberField(captions[value], {.unit = "in"});
        numValue[value]->onTouch = [this, value] {
            dimensions.ask(value);
            showValues();
        };
        auto* btnRuler = new PictureButton("Measure");
        ImageLoader::loadPic(*btnRuler, "toolbar-ruler");
        btnRuler->setFixedHeight(flatButton);
        connect(btnRuler, &PictureButton::clicked, this, [this, value] { measureWithRuler(value); });
        auto* row = new QHBoxLayout;
        row->addWidget(lblBullet[value]);
        row->addWidget(numValue[value], 1);
        row->addWidget(btnRuler);
        page->addLayout(row);
    }

    auto* lblMsg = new QLabel(displayText(
        "The edge with the dot keeps its length when the width changes.\n\n"
        "NOTE: This tool is primarily for designing borders. Any placements of border points on the "
        "fabric will be lost, unless you cancel out."));
    lblMsg->setWordWrap(true);
    lblMsg->setFixedWidth(580);
    setLook(lblMsg, "hint");
    page->addWidget(lblMsg);

    auto *btnCancel = new PictureButton("Cancel"), *btnOK = new PictureButton("OK");
    setLook(btnOK, "primary");
    connect(btnCancel, &PictureButton::clicked, this, &Form::unload);
    connect(btnOK, &PictureButton::clicked, this, &frmBorderDimensions::accept);
    page->addLayout(answerRow({btnCancel, btnOK}));
    showValues();
}

void frmBorderDimensions::showValues() {
    for (const auto value : {outerEdge, innerEdge, borderWidth}) {
        numValue[value]->setValue(dimensions.get(value));
        lblBullet[value]->setText(displayText(value == dimensions.reference() ? "●" : ""));
    }
}

void frmBorderDimensions::measureWithRuler(BorderDimensions::Value value) {
    Ruler& ruler = Ruler::shared();
    // Both rollbacks put the ruler's former caller and flag back on return, since the ruler is
    // shared. The measurement mode is not restored.
    const QScopedValueRollback<std::string> caller(ruler.measurementCaller, "FROMBORDERDIMS");
    const QScopedValueRollback forDesigner(ruler.designerRulerFlag, true);
    ruler.measurementMode = "tapemeasure";
    // Cleared before the ruler opens, or a measurement left from earlier would be taken as the new
    // one when the quilter measures nothing.
    ruler.validMeasurement = false;
    activeJob::state.activeJobType = activeJob::ruler;
    ZoneManagement::invokeRovanta(false, true);
    // Unlike typing, measuring an edge does not make it the reference: the dot stays where it was,
    // though the other edge is recomputed. Without a valid measurement the size stays as it is.
    if (ruler.validMeasurement) dimensions.set(value, shownLength(ruler, value));
    showValues();
}

void frmBorderDimensions::accept() {
    if (const std::string objection = dimensions.objection(); !objection.empty()) {
        TsUtilities::tsMessageBox("", objection, "OK");
        return;
    }
    wasAccepted = true;
    unload();
}
