/*
 * Edits the corners of a border, one side in view at a time, by ready-made fits or by numbers.
 * Controls write to editing straight away, its changed signal calls showDesign, and that fills the
 * controls and the picture from the border. OK therefore merely closes the form; there is nothing
 * left to apply and no way here to cancel.
 */
#include "designers/borders/frmCornerEditor.h"

#include "borders/design/borderDrawing.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Panel.h"
#include "ui/panel/Switch.h"
#include "ui/pictureBox.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QBoxLayout>
#include <QLabel>

using borders::CornerFit;

frmCornerEditor::frmCornerEditor(BorderEditing& itsEditing)
    : Form("frmCornerEditor", "Corner Editor"), editing(itsEditing) {
    QVBoxLayout* const page = dialogPage(*this);
    auto* columns = new QHBoxLayout;
    columns->setSpacing(24);
    columns->addWidget(makeView());
    columns->addWidget(makeControls());
    page->addLayout(columns);

    auto* btnOK = new PictureButton("OK");
    setLook(btnOK, "primary");
    connect(btnOK, &PictureButton::clicked, this, &Form::unload);
    page->addLayout(answerRow({btnOK}));
    connect(&editing, &BorderEditing::changed, this, &frmCornerEditor::showDesign);
}

Panel* frmCornerEditor::makeView() {
    auto* view = new Panel;
    btnSide = view->add(new ChoiceGrid(2, {{"Left Corner", {}}, {"Right Corner", {}}}));
    connect(btnSide, &ChoiceGrid::chose, this, [this](int index) {
        side = bothSides[index];
        // Choosing a side changes what is shown but not the design, so no changed signal follows
        // and the redraw is called directly.
        showDesign();
    });
    picCorner = view->add(new PictureBox);
    picCorner->setFixedSize(480, 400);
    lblNote = view->addNote({});
    lblNote->setFixedSize(480, 56);
    return view;
}

Panel* frmCornerEditor::makeControls() {
    auto* controls = new Panel;
    controls->setFixedWidth(400);
    btnFit = controls->addGroup("Fit it")->add(new ChoiceGrid(3, {{"Outside", R"(borders\fit-outer)"},
                                                                  {"Inside", R"(borders\fit-inner)"},
                                                                  {"Joined", R"(borders\join-ends)"}}));
    connect(btnFit, &ChoiceGrid::chose, this,
            [this](int index) { editing.fitCorners(static_cast<CornerFit>(index)); });

    Panel* const byHand = controls->addGroup("By hand, in percent of the border's width");
    // In the order of CornerParms::all(), because the same index picks the caption and the member
    // to edit. The first two are offsets and may be negative; the four leg sizes start at 5
    // percent.
    constexpr const char* captions[] = {"From the end",  "From the edge",   "Top leg length",
                                        "Top leg width", "Side leg length", "Side leg width"};
    for (std::size_t i = 0; i < numParm.size(); ++i) {
        const bool isOffset = i < 2;
        numParm[i] = byHand->add(new NumberField(
            captions[i],
            {.lower = isOffset ? -200 : 5, .upper = isOffset ? 200 : 1000, .step = 2.5, .decimals = 1}));
        connect(numParm[i], &NumberField::changed, this, [this, i](double percent) {
            // The design holds fractions of the border's width: 12.5 in the field is stored as
            // 0.125, and showDesign multiplies by 100 again. The side is read when the value
            // changes, so the fields serve whichever corner is in view.
            editing.setCornerParm(side, CornerParms::all()[i], static_cast<float>(percent / 100));
        });
    }
    chkLock = byHand->add(new Switch("Both corners alike"));
    connect(chkLock, &Switch::clicked, this, [this](bool isOn) {
        editing.change([isOn](BorderDesign& design) { design.cornerLock = isOn; });
    });
    return controls;
}

void frmCornerEditor::showDesign() {
    const BorderObj& border = editing.border();
    const auto fit = border.cornerFit();
    btnSide->setChosen(side == BorderSide::left ? 0 : 1);
    // Fits that come after joinedOuter in the enum light the same button as it does. If the corner
    // matches no fit, as can happen after editing by hand, -1 leaves the choice without a mark.
    btnFit->setChosen(fit ? static_cast<int>(std::min(*fit, CornerFit::joinedOuter)) : -1);
    // Joining needs more than two parts, that is, something besides two corners, and a border
    // whose corners may be joined by their ends.
    btnFit->button(2)->setEnabled(border.parts().letters.size() > 2 &&
                                  border.mayJoinByEnds(BorderDesign::CornerToBorder));
    chkLock->setChecked(border.design.cornerLock);
    for (std::size_t i = 0; i < numParm.size(); ++i)
        numParm[i]->setValue(100.0 * (border.design.cornerParms[side].*CornerParms::all()[i]));

    const bool isMisfit = editing.areCornersMisfit();
    lblNote->setText(displayText(isMisfit
                                     ? "These patterns do not join well."
                                     : "The corner begins at the green ring and ends at the red square."));
    setLook(lblNote, isMisfit ? "warning" : "hint");
    // Cleared first, or the corner drawn before would stay beneath the new one.
    picCorner->picture().cls();
    borderDrawing::plotCornerEditPattern(picCorner->picture(), border, side);
}
