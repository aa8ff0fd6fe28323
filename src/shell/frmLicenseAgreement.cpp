/*
 * Shows the licence text and stores the user's choice. Both buttons go through answer(), which
 * passes "TRUE" or "FALSE" to setAgreementResponse() and then closes the window. The form itself
 * keeps no result.
 */
#include "shell/frmLicenseAgreement.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/smallSettings.h"
#include "platform/files.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QTextEdit>
#include <QVBoxLayout>

frmLicenseAgreement::frmLicenseAgreement() : Form("frmLicenseAgreement", "Licence Agreement") {
    auto* heading = new QLabel(displayText("Welcome to Morvane"));
    setLook(heading, "title");
    auto* hint = new QLabel(displayText("Please read this agreement. You are asked only once."));
    setLook(hint, "hint");
    auto* agreement = new QTextEdit;
    agreement->setReadOnly(true);
    agreement->setMinimumSize(720, 360);
    // Set as plain text, so that signs such as < in the file appear as they are and are not taken
    // for markup.
    agreement->setPlainText(displayText(fileManager::readTextFile(
        Defines::installed(R"(supt\resources\EmbeddedText\LicenseAgreement.txt)"))));
    setLook(btnOK, "primary");

    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(heading);
    page->addWidget(hint);
    page->addWidget(agreement);
    page->addLayout(answerRow({btnCancel, btnOK}));

    connect(btnOK, &PictureButton::clicked, this, [this] { answer("TRUE"); });
    connect(btnCancel, &PictureButton::clicked, this, [this] { answer("FALSE"); });
}

void frmLicenseAgreement::answer(const char* response) {
    // When the response cannot be stored, the user is told why, and the window closes all the
    // same.
    if (!Utils::setAgreementResponse(response))
        TsUtilities::tsMessageBox("", "Morvane cannot write into its folder:\r\n" + platform::fileError(),
                                  "OK");
    unload();
}
