/*
 * Edits the quilt's two axes, each with a count, a block size and a quilt size that depend on one
 * another. An entry goes into its Side and then through change, which settles the other numbers,
 * shows them, and sets up the quilt behind the dialog or restores it. quiltChanged tells whether
 * that quilt now differs from the one at opening. accept clears it after making an undo step; if
 * it is still set in onUnload, the quilt is taken back.
 */
#include "quilt/layout/frmQuiltSetup.h"

#include "core/text/numbers.h"
#include "quilt/blocks/QuiltFiler.h"
#include "ui/dialogLayout.h"
#include "ui/launchers.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Panel.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QVBoxLayout>

#include <utility>

using numbers::toText;

// The quilt to compare with is made from the axes by makeQuilt, as the wanted one is later, so
// both pass through the same conversions. It relies on across and down being declared ahead of it.
frmQuiltSetup::frmQuiltSetup()
    : Form("frmQuiltSetup", "Quilt Setup"),
      across{{QuiltCtl::state.quilt.Columns, QuiltCtl::state.quilt.BlockWidth}},
      down{{QuiltCtl::state.quilt.rows, QuiltCtl::state.quilt.BlockHeight}},
      before(QuiltAxis::makeQuilt(across.axis, down.axis)) {
    auto* groups = new Panel;
    groups->setMinimumWidth(360);
    Panel* const counts = groups->addGroup("Number of Blocks");
    across.txtCount = counts->add(makeCount(across, "Across"));
    down.txtCount = counts->add(makeCount(down, "Down"));
    Panel* const blocks = groups->addGroup("Block Sizing");
    across.txtBlockSize = blocks->add(makeSize(across, "Block Width", &QuiltAxis::blockSize));
    down.txtBlockSize = blocks->add(makeSize(down, "Block Height", &QuiltAxis::blockSize));
    Panel* const quilt = groups->addGroup("Quilt Sizing");
    across.txtQuiltSize = quilt->add(makeSize(across, "Quilt Width", &QuiltAxis::quiltSize));
    down.txtQuiltSize = quilt->add(makeSize(down, "Quilt Height", &QuiltAxis::quiltSize));

    auto* btnBlockSetupOK = new PictureButton("OK");
    auto* btnBlockSetupCancel = new PictureButton("Cancel");
    setLook(btnBlockSetupOK, "primary");
    connect(btnBlockSetupOK, &PictureButton::clicked, this, &frmQuiltSetup::accept);
    connect(btnBlockSetupCancel, &PictureButton::clicked, this, &frmQuiltSetup::unload);
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(groups);
    page->addLayout(answerRow({btnBlockSetupCancel, btnBlockSetupOK}));
    showNumbers();
}

// The field's own steps and the keypad both end in setCount, which limits the count: 0 becomes 1.
// The lambdas keep a reference to side, so it must be one of the dialog's members.
NumberField* frmQuiltSetup::makeCount(Side& side, const std::string& caption) {
    auto* field =
        new NumberField(caption, {.lower = 1, .upper = Quilt::mostBlocks, .step = 1, .decimals = 0});
    const auto setCount = [this, &side](double count) {
        side.axis.count = std::clamp(numbers::toInt32(count), 1, Quilt::mostBlocks);
        change(side);
    };
    field->onTouch = [&side, caption, setCount] {
        const std::string answer =
            Utils::showKeypadInput("Blocks " + caption + " Quilt: " + toText(side.axis.count), {}, "integer",
                                   toText(Quilt::mostBlocks), "1");
        // An empty answer leaves the count as it was.
        if (!answer.empty()) setCount(numbers::toDouble(answer));
    };
    connect(field, &NumberField::changed, this, setCount);
    return field;
}

// The member pointer picks which of the two sizes the field edits.
NumberField* frmQuiltSetup::makeSize(Side& side, const std::string& caption, double QuiltAxis::*size) {
    auto* field = new NumberField(caption, {.unit = "in"});
    field->onTouch = [this, &side, caption, size] {
        const std::string answer =
            Utils::showKeypadInput(caption + ": " + toText(numbers::roundTo(side.axis.*size, 3)), {},
                                   "fraction", toText(QuiltAxis::QMAX), toText(QuiltAxis::QMIN));
        if (answer.empty()) return;
        side.axis.*size = numbers::toDouble(answer);
        // Notes which size was entered last, for keepConsistent: a quilt width sets it, a block
        // width clears it.
        side.axis.fromQuilt = size == &QuiltAxis::quiltSize;
        change(side);
    };
    return field;
}

void frmQuiltSetup::change(Side& side) {
    side.axis.keepConsistent();
    showNumbers();
    const Quilt wanted = QuiltAxis::makeQuilt(across.axis, down.axis);
    // Keeps the earlier answer while storing the new one. Going from 4 columns to 5 and back to 4
    // gives wasChanged true and quiltChanged false, and so takes the quilt back.
    const bool wasChanged = std::exchange(quiltChanged, wanted != before);
    if (quiltChanged) {
        // Starts from the original blocks each time, so going from 4 columns over 2 to 5 loses no
        // more than going straight to 5.
        QuiltCtl::state.cells = blocksBefore;  // the way to the numbers does not matter
        QuiltCtl::setupQuilt(wanted);
    } else if (wasChanged) {
        takeBack();
    }
}

// Must follow a change only: at() expects at least as many cells afterwards as there were at
// opening.
void frmQuiltSetup::takeBack() {
    QuiltFiler::takeBackChanges();
    // That brings back what was selected at the last step. The quilter may have tapped others since.
    for (std::size_t i = 0; i < blocksBefore.size(); ++i)
        QuiltCtl::state.cells.at(i).selected = blocksBefore.at(i).selected;
    QuiltCtl::state.current = currentBefore;
    QuiltCtl::redrawAllBlocks();
}

void frmQuiltSetup::showNumbers() {
    for (const Side* side : {&across, &down}) {
        side->txtCount->setValue(side->axis.count);
        side->txtBlockSize->setValue(side->axis.blockSize);
        side->txtQuiltSize->setValue(side->axis.quiltSize);
    }
}

void frmQuiltSetup::accept() {
    // Clears the flag before unload(), as onUnload would otherwise undo what was just accepted.
    // Without a change no undo step is made.
    if (std::exchange(quiltChanged, false)) QuiltFiler::pushQuiltUndo();
    unload();
}

void frmQuiltSetup::onUnload() {
    // Reached by Cancel and by closing the window alike.
    if (quiltChanged) takeBack();
}
