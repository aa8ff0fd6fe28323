/*
 * Builds the page of the marking tool and connects it to the canvas. The level line belongs to the
 * canvas; from here it is just shown, hidden and moved to the needle.
 */
#include "sewing/screen/MarkingTool.h"

#include "carriage/control/motors.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "regions/marking/screen/MarkingPanel.h"
#include "sewing/screen/SewingCanvas.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/input/frmShowText.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QBoxLayout>
#include <QLabel>

// The canvas is held by reference in the handler of Place Line, so it must outlive this page.
MarkingTool::MarkingTool(SewingCanvas& canvas) {
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Expanding);
    QLabel* const lblMarkingToolTitle = add(new QLabel(displayText("Marking Tool")));
    setLook(lblMarkingToolTitle, "heading");
    lblMarkingToolTitle->setFixedHeight(40);
    fraDrawingControls = add(new MarkingPanel);

    auto* chkLevel = new Switch("Level Line");
    auto* btnPlaceLine = new PictureButton("Place Line");
    addRow({chkLevel, btnPlaceLine});
    connect(chkLevel, &Switch::toggled, &canvas, &SewingCanvas::showLevelLine);
    connect(btnPlaceLine, &PictureButton::clicked, this, [&canvas, chkLevel] {
        const auto needle = rvControlPanelProcs::locateNeedle();
        // Without a needle position both the line and the switch stay as they are.
        if (!needle) return;
        // The line is moved before the switch goes on, so that it does not appear at its former
        // height first.
        canvas.placeLevelLine(needle->y);
        chkLevel->setChecked(true);
    });

    auto* btnHelpDrawing = new PictureButton("How To");
    auto* btnDrawClose = new PictureButton("Done");
    // The cast is not checked: it relies on Panel having a box layout.
    auto* page = static_cast<QBoxLayout*>(layout());
    page->addStretch();
    page->addLayout(answerRow({btnHelpDrawing, btnDrawClose}));
    connect(btnHelpDrawing, &PictureButton::clicked, this, [] {
        frmShowText help("Marking Tool");
        help.loadText(fileManager::readTextFile(Defines::installed(R"(Plugins\Borders\HelpFiles\DRAW.txt)")));
        help.showModal();
    });
    connect(btnDrawClose, &PictureButton::clicked, this, &MarkingTool::closed);
}
