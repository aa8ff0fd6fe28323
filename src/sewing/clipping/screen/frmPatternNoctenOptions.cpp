/*
 * Builds two dialogs as columns of buttons, each button carrying the word it stands for. A click
 * writes that word into the shared noctenSession::state and unloads the form, so the answer
 * outlives the form and is read from there.
 */
#include "sewing/clipping/screen/frmPatternNoctenOptions.h"

#include "sewing/clipping/noctenSession.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/PictureButton.h"

#include <QLabel>
#include <QVBoxLayout>

namespace {

// An empty mode makes a button that only closes, which is how Cancel leaves the earlier answer
// standing. The lambda keeps its own copy of mode, as the parameter is gone by the time of the
// click.
PictureButton* makeAnswer(Form& dialog, std::string_view caption, const std::string& mode = {}) {
    auto* button = new PictureButton(caption);
    button->setMinimumHeight(flatButton);
    QObject::connect(button, &PictureButton::clicked, &dialog, [&dialog, mode] {
        if (!mode.empty()) noctenSession::state.noctenMode = mode;
        dialog.unload();
    });
    return button;
}

}  // namespace

frmPatternNoctenOptions::frmPatternNoctenOptions()
    : Form("frmPatternNoctenOptions", "Pattern Nocten Options") {
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(new QLabel(displayText("Select how you wish to continue this Nocten session.")));
    page->addWidget(makeAnswer(*this, "Continue Where I Left Off", "CONTINUE"));
    page->addWidget(makeAnswer(*this, "Set as the NEW BACKGROUND.  Remove the Applies", "RESET"));
    page->addWidget(makeAnswer(*this, "Set as the NEW BACKGROUND, REMOVE Nocten Regions", "NEW"));
    page->addWidget(makeAnswer(*this, "Terminate this Nocten Session", "QUIT"));
    // OK gives the same answer as the first choice, CONTINUE.
    page->addLayout(answerRow({makeAnswer(*this, "Cancel"), makeAnswer(*this, "OK", "CONTINUE")}));
}

frmUsePatternAs::frmUsePatternAs() : Form("frmUsePatternAs", "Use Pattern As..") {
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(new QLabel(displayText("Select how you will use this pattern in Pattern Nocten.")));
    page->addWidget(makeAnswer(*this, "Background", "BACKGROUND"));
    page->addWidget(makeAnswer(*this, "Nocten Region", "REGION"));
    page->addLayout(answerRow({makeAnswer(*this, "Cancel")}));
}
