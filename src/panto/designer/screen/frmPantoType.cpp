/*
 * Offers two buttons, each of which stores its answer and closes the dialog.
 */
#include "panto/designer/screen/frmPantoType.h"

#include "ui/dialogLayout.h"
#include "ui/panel/ButtonGrid.h"

#include <QLabel>
#include <QVBoxLayout>

frmPantoType::frmPantoType() : Form("frmPantoType", "File Type") {
    // Makes the handler of a button. The answer is stored before unload, so the caller can read it
    // once showModal returns.
    const auto answering = [this](const char* answer) {
        return [this, answer] {
            pantoFileTypeAnswer = answer;
            unload();
        };
    };
    auto* btnPantoFileType = new ButtonGrid(2);
    btnPantoFileType->add("Pattern", "pattern", answering("pattern"));
    btnPantoFileType->add("Pantograph (default)", "pantograph", answering("panto"));
    QVBoxLayout* page = dialogPage(*this);
    page->addWidget(new QLabel(
        QStringLiteral("Select whether to open this file as a Pattern,\nor as an editable Pantograph.")));
    page->addWidget(btnPantoFileType);
    btnPantoFileType->setMinimumWidth(480);
}
