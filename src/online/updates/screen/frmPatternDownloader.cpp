/*
 * Lists the pattern sets of a server and downloads the selected ones, one after another. The first
 * activation fills the list, or tells why it can't and unloads the form; selectNewest then marks
 * the sets that are not present yet. downloadSelected walks through the rows, while its status
 * callback shows the progress and answers whether to go on. isDownloading and isStopped link that
 * loop with mayClose, which refuses to close during a download but makes the loop end.
 */
#include "online/updates/screen/frmPatternDownloader.h"

#include "core/asking/messageBox.h"
#include "core/program/sysLinks.h"
#include "online/updates/patternSets.h"
#include "platform/clock.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/launchers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Panel.h"
#include "ui/PictureButton.h"

#include <QListWidget>
#include <QVBoxLayout>

namespace {

void tell(const std::string& message) {
    TsUtilities::tsMessageBox("", message, "OK");
}

}  // namespace

frmPatternDownloader::frmPatternDownloader()
    : Form("frmPatternDownloader", "Pattern Library Downloader"), lstPatternList(new QListWidget) {
    lstPatternList->setSelectionMode(QAbstractItemView::MultiSelection);
    lstPatternList->setMinimumSize(400, 440);
    auto* sets = new Panel("Pattern Sets");
    sets->add(lstPatternList);

    auto* controls = new Panel;
    controls->setFixedWidth(400);
    Panel* const select = controls->addGroup("Select");
    select->addNote("You may select any or all pattern sets you wish to download.");
    auto* choices = select->add(new ButtonGrid(2));
    choices->add("Newest", R"(MsgBoxImages\Newest)", [this] { selectNewest(); });
    // Clears the selection if every row is selected, and otherwise selects all: with 3 of 10 rows
    // selected, the first click selects 10 and the second none.
    choices->add("All / None", R"(MsgBoxImages\allNone)", [this] {
        lstPatternList->selectedItems().size() == lstPatternList->count() ? lstPatternList->clearSelection()
                                                                          : lstPatternList->selectAll();
    });
    Panel* const download = controls->addGroup("DownLoad");
    download->addNote("Click 'Download' to get the selected pattern sets.");
    download->add(new ButtonGrid(1))->add("Download", R"(MsgBoxImages\Download)", [this] {
        downloadSelected();
    });
    for (QLabel** label : {&lblSet, &lblPattern, &lblStatus})
        *label = download->add(new FittedLabel);
    // Help and Cancel stand outside this panel, so they stay enabled while downloadSelected has it
    // disabled.
    fraControls = controls;

    auto* btnHelp = new PictureButton("Help");
    auto* btnCancel = new PictureButton("Cancel");
    connect(btnHelp, &PictureButton::clicked, this,
            [] { Utils::showHelp("Pattern Library Downloader", "", ""); });
    connect(btnCancel, &PictureButton::clicked, this, &Form::unload);
    auto* sides = new QHBoxLayout;
    sides->setSpacing(24);
    sides->addWidget(sets);
    sides->addWidget(controls);
    QVBoxLayout* const page = dialogPage(*this);
    page->addLayout(sides);
    page->addLayout(answerRow({btnHelp, btnCancel}));
}

void frmPatternDownloader::onActivate() {
    if (!std::exchange(firstActivation, false)) return;
    const bool hasServer = !Defines::getSysLink("PATTERNFILES").empty();
    // Without a configured server nothing is fetched, and names stays empty as it does when
    // loading fails; hasServer then picks the message that fits.
    const auto names = hasServer ? patternSets::loadSetLists() : std::nullopt;
    if (!names) {
        tell(hasServer ? "The pattern server cannot be reached."
                       : "No pattern server is set up for this installation.");
        unload();
        return;
    }
    for (const std::string& name : *names) {
        auto* item = new QListWidgetItem(displayText(name), lstPatternList);
        // The raw bytes of the name are kept beside the shown text, because displayText may change
        // it and patternSets has to get the name as the server gave it.
        item->setData(Qt::UserRole, QByteArray::fromStdString(name));
    }
    selectNewest();
}

bool frmPatternDownloader::mayClose(Closer) {
    // This is set even when no download runs, which is why downloadSelected resets it before it
    // starts.
    isStopped = true;
    return !isDownloading;
}

void frmPatternDownloader::selectNewest() {
    for (int row = 0; row < lstPatternList->count(); ++row) {
        QListWidgetItem* const item = lstPatternList->item(row);
        // Sets the state of every row, so a selection made by hand is replaced: rows already
        // present lose their mark.
        item->setSelected(!patternSets::isPresent(item->data(Qt::UserRole).toByteArray().toStdString()));
    }
    tell(lstPatternList->selectedItems().isEmpty()
             ? "You have the latest pattern sets."
             : "You may obtain the new (highlighted)\r\npattern set(s) by clicking 'Download");
}

void frmPatternDownloader::downloadSelected() {
    // Disabling the controls also disables the Download button, so a second run can't be started
    // from it while the first one is going on.
    const auto setBusy = [this](bool isBusy) {
        isDownloading = isBusy;
        lstPatternList->setEnabled(!isBusy);
        fraControls->setEnabled(!isBusy);
    };
    // Handed to downloadSet as its progress callback; the answer false tells it that a stop was
    // asked for.
    const auto setStatus = [this](std::string_view pattern, std::string_view status) {
        lblPattern->setText(displayText("Pattern: " + std::string(pattern)));
        lblStatus->setText(displayText(status));
        platform::sleep(0);
        return !isStopped;
    };
    isStopped = false;
    setBusy(true);
    std::string failed;
    for (int row = 0; row < lstPatternList->count() && !isStopped; ++row) {
        QListWidgetItem* const item = lstPatternList->item(row);
        if (!item->isSelected()) continue;
        const std::string name = item->data(Qt::UserRole).toByteArray().toStdString();
        lblSet->setText(displayText("Set: " + name));
        // A finished set loses its selection, so what stays selected is what failed or was not
        // reached, and another click tries just those. If A, B and C are selected and B fails, B
        // alone stays selected and is named in the message. A set that was broken off by a stop
        // does not count as failed.
        if (patternSets::downloadSet(name, setStatus))
            item->setSelected(false);
        else if (!isStopped)
            failed += "\r\n" + name;
    }
    setBusy(false);
    lblSet->clear();
    lblPattern->clear();
    // After failures without a stop the label stays empty, since the message box names the sets.
    // After a stop it says so, and sets that had failed earlier are still listed.
    lblStatus->setText(displayText(isStopped ? "Stopped" : failed.empty() ? "Done" : ""));
    if (!failed.empty()) tell("These sets could not be downloaded:" + failed);
}
