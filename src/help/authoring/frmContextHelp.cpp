/*
 * Fits a help panel opened for "ALL" into a plain window. "Show" sends the panel LOADNEWDOC and
 * "Exit" unloads the form; the panel is initialised last, once layout and buttons stand.
 */
#include "help/authoring/frmContextHelp.h"

#include "help/panel/helpControls.h"
#include "help/panel/HelpPanel.h"
#include "ui/dialogLayout.h"
#include "ui/PictureButton.h"

#include <QBoxLayout>

frmContextHelp::frmContextHelp() : Form("frmContextHelp", "In Context Help Container") {
    resize(1264, 760);
    auto* panel = new HelpPanel(this, "ALL");
    QVBoxLayout* const page = dialogPage(*this);
    page->addStretch();
    page->addLayout(
        answerRow({helpControls::button("Show", {}, [panel] { panel->sendHelpCommand("LOADNEWDOC"); }),
                   helpControls::button("Exit", {}, [this] { unload(); })}));
    panel->init("ALL");
}
