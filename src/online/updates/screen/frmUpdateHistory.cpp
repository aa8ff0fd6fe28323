/*
 * Shows the version history in one text box, whose contents follow from three choices. Views 0 and
 * 1 ask getVersionHistory for the latest entry or the history, with the same list of fields; view
 * 2 reads the log file as it stands. The text is fetched anew at each choice.
 */
#include "online/updates/screen/frmUpdateHistory.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/versionHistory.h"
#include "ui/dialogLayout.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/PictureButton.h"
#include "ui/TextBox.h"

#include <QVBoxLayout>

frmUpdateHistory::frmUpdateHistory() : Form("frmUpdateHistory", "Update History") {
    auto* txtLog = new TextBox;
    txtLog->setMinimumSize(880, 360);
    auto* views = new ChoiceGrid(3, {{"Latest", "latest"}, {"All", "time-lines"}, {"Log", "log"}});
    const auto showView = [txtLog](int view) {
        txtLog->setBytes(
            view == 2 ? fileManager::readTextFile(Defines::installed(R"(Version\VersionLog.xml)"))
                      : Utils::getVersionHistory(view == 0 ? "LATEST" : "HISTORY",
                                                 "BUILDNAME,VERSION,WORKING,SETUPNAME,HELPFILES,PATTERNS"));
    };
    connect(views, &ChoiceGrid::chose, this, showView);
    // The first text comes from the direct call of showView; later ones come through the chose
    // signal.
    views->setChosen(0);
    showView(0);

    auto* btnOK = new PictureButton("OK");
    connect(btnOK, &PictureButton::clicked, this, &Form::unload);
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(views);
    page->addWidget(txtLog);
    page->addLayout(answerRow({btnOK}));
}
