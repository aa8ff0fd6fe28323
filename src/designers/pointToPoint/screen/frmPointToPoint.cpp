/*
 * Joins the design, its drawing and the three pages into one screen. An edited() from a page or
 * from the drawing leads to showDesign(), which brings pages, buttons, drawing and texts in line
 * with the design. Loading clears the data file and reads the last session. sew() writes the
 * points, sets wantsSewing and closes, and the opener looks at that flag afterwards.
 */
#include "designers/pointToPoint/screen/frmPointToPoint.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileNames.h"
#include "core/program/programEnd.h"
#include "core/text/numbers.h"
#include "designers/pointToPoint/dataFile.h"
#include "designers/pointToPoint/screen/CopiesPanel.h"
#include "designers/pointToPoint/screen/PathPanel.h"
#include "designers/pointToPoint/screen/PathView.h"
#include "designers/pointToPoint/screen/PatternPanel.h"
#include "help/panel/screenHelp.h"
#include "pattern/files/nativeText.h"
#include "platform/files.h"
#include "ui/DesignFrame.h"
#include "ui/panel/PanelPages.h"
#include "ui/PictureButton.h"

using namespace pointToPoint;

// The view and the panels keep references to the design, so it has to stay declared before them in
// the class.
frmPointToPoint::frmPointToPoint(float width, float height)
    : Form("frmPointToPoint", "Point to Point Placement and Stitching"),
      design(width, height),
      frame(new DesignFrame(*this, "Point to Point")),
      view(new PathView(design)),
      pathPanel(new PathPanel(design)),
      patternPanel(new PatternPanel(design)),
      pathPage(frame->addPage("Path", "line-spline")),
      patternPage(frame->addPage("Pattern", "toolbar-select-pattern")),
      copiesPage(frame->addPage("Copies", "alternate")) {
    const std::array<DesignPanel*, 3> panels{pathPage->add(pathPanel), patternPage->add(patternPanel),
                                             copiesPage->add(new CopiesPanel(design))};
    for (DesignPanel* panel : panels)
        connect(panel, &DesignPanel::edited, this, &frmPointToPoint::showDesign);
    connect(view, &PathView::edited, this, &frmPointToPoint::showDesign);
    connect(&frame->pages(), &PanelPages::turnedTo, this, [this] {
        // The Stop button is on the path page, so a drawing by hand must not go on behind another
        // page.
        design.stopCapture();
        showDesign();
    });
    frame->showBackAsCancel();
    frame->on(DesignFrame::sew, [this] { sew(); });
    frame->setDrawing(view);
    addScreenHelp(*frame, "POINTTOPOINT");
}

void frmPointToPoint::onLoad() {
    clearDataFile();
    design.readSession();
    showDesign();
}

bool frmPointToPoint::mayClose(Closer closer) {
    // When the computer ends the program, an unsewn path is kept in the session instead of asking.
    // The question comes only if saving fails.
    if (programEnd::state.isToldByComputer && design.hasUnsewnPath()) {
        design.stopCapture();
        return design.saveSession() || pathPanel->mayLosePath();
    }
    // A close by the program itself passes without a question.
    return closer == Closer::program || pathPanel->mayLosePath();
}

void frmPointToPoint::showDesign() {
    const Copies& copies = design.copies;
    const bool laysCopies = design.kind() != Kind::connections;
    frame->pages().setOffered(patternPage, laysCopies);
    frame->pages().setOffered(copiesPage, laysCopies && copies.hasPattern());
    // Handles and taps belong to the path page; on the others the finger only pans.
    view->isEditing = frame->pages().current() == pathPage;
    pathPanel->showDesign();
    if (frame->pages().current() == patternPage) patternPanel->showDesign();
    // The drawing needs isEditing from above and finds out what leavesTheArea() reports below, so
    // it has its place between the two.
    view->redraw();

    frame->setSubtitle(
        laysCopies ? fileManager::removeExtension(fileManager::getFileName(copies.patternName()), "kpf")
                   : "");
    frame->setReadout(copies.count() == 0   ? ""
                      : copies.count() == 1 ? "1 copy"
                                            : numbers::toText(copies.count()) + " copies");
    frame->button(DesignFrame::sew)->setEnabled(design.hasOutput());
    // The warning takes the place of the hint, which is not set in that case.
    if (view->leavesTheArea()) return frame->setWarning("Part of the design lies outside the safe area.");
    frame->setHint(hint());
}

std::string frmPointToPoint::hint() const {
    if (view->isEditing) return pathPanel->hint();
    if (!design.copies.hasPattern()) return "Choose a pattern to lay along the path, or sew the path itself.";
    if (design.copies.count() == 0) return "Make a path for the pattern to follow.";
    // Blue is the colour in which PathView draws the selected copies.
    return frame->pages().current() == copiesPage ? "The blue copies are selected, and will be changed."
                                                  : "One copy lies between each two dots.";
}

// Ends a drawing by hand first, so that the output is built from a path that no longer grows. Too
// many points or a failed write returns before wantsSewing is set, and the screen stays open with
// the design as it was.
void frmPointToPoint::sew() {
    design.stopCapture();
    showDesign();
    const Path points = design.buildOutput();
    if (std::ssize(points) > nativeText::mostSegments) {
        TsUtilities::tsMessageBox("Pattern Size Over Limit",
                                  "This design has too many lines to be sewn. Use fewer copies.", "OK");
        return;
    }
    if (!writeDataFile(points)) {
        TsUtilities::tsMessageBox("",
                                  "This file was not saved:\r\n" + Defines::getPointToPointFile() +
                                      "\r\n\r\n" + platform::fileError(),
                                  "OK");
        return;
    }
    // The points are already in the data file here, so a session that cannot be kept is reported
    // but does not stop the sewing.
    if (!design.saveSession())
        TsUtilities::tsMessageBox(
            "",
            "This design can be sewn, but could not be kept for the next time.\r\n\r\n" +
                platform::fileError(),
            "OK");
    wantsSewing = true;
    unload();
}
