/*
 * Builds a fixed window with a single message and an OK button that unloads it; it looks nothing
 * up and returns no result.
 */
#include "online/updates/screen/frmUpdater.h"

#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/PictureButton.h"

#include <QLabel>
#include <QVBoxLayout>

frmUpdater::frmUpdater() : Form("frmUpdater", "Updater") {
    auto* btnOK = new PictureButton("OK");
    connect(btnOK, &PictureButton::clicked, this, &Form::unload);
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(new QLabel(displayText("There are no update files.")));
    page->addLayout(answerRow({btnOK}));
}
