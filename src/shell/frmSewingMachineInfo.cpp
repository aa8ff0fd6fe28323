/*
 * Lets the user choose a sewing machine by brand and then by model, and stores the choice. Picking
 * a brand refills the model list, and each model row carries its index in the catalogue, by which
 * accept() gets back to the SewModel. Once a different model has been stored, the machine scripts
 * are loaded and MasterConfig::toObject() runs before the window closes. While no machine is
 * selected and the catalogue has entries, the user cannot leave without choosing.
 */
#include "shell/frmSewingMachineInfo.h"

#include "core/asking/messageBox.h"
#include "machines/loadMachineScripts.h"
#include "machines/SewModelHolder.h"
#include "platform/files.h"
#include "shell/MasterConfig.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/pictureFile.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QListWidget>
#include <QVBoxLayout>

#include <algorithm>

namespace {

constexpr QSize pictureSize(120, 56);
constexpr int rowHeight = 72;

/// Models without a picture of their own go by their names alone.
QIcon pictureOf(const SewModel& model, const QListWidget& list) {
    const QIcon drawing =
        sharedIcon(pictureFile(ImageLoader::basePath() + R"(SewModels\)" + model.folderExtension()));
    const QPixmap picture = drawing.pixmap(pictureSize, list.devicePixelRatioF());
    QIcon icon(picture);
    // A selected row is drawn on the highlight colour, so its picture is recoloured to match the
    // highlighted text and stay visible.
    icon.addPixmap(inColour(picture, list.palette().color(QPalette::HighlightedText)), QIcon::Selected);
    return icon;
}

}  // namespace

frmSewingMachineInfo::frmSewingMachineInfo()
    : Form("frmSewingMachineInfo", "Sewing Machine"), lstBrands(new QListWidget), lstModels(new QListWidget) {
    const SewModel& selected = SewModelHolder::model();
    auto* heading = new QLabel(displayText("Which sewing machine is on your carriage?"));
    setLook(heading, "heading");
    setLook(btnOK, "primary");
    // Cancel is hidden while a choice is still owed; mayClose() holds the same rule against other
    // ways of closing.
    btnCancel->setVisible(mayStay());

    for (const SewModel& model : models) {
        const QString brand = displayText(model.brandName);
        // Several models can share a brand, so one that is already listed is skipped; brands keep
        // the order in which they first come up.
        if (!lstBrands->findItems(brand, Qt::MatchExactly).isEmpty()) continue;
        lstBrands->addItem(brand);
        if (model.brandName == selected.brandName) lstBrands->setCurrentRow(lstBrands->count() - 1);
    }
    // Reached when the selected machine's brand is not in the catalogue. With an empty list there
    // is still no current row afterwards.
    if (lstBrands->currentRow() < 0) lstBrands->setCurrentRow(0);
    lstBrands->setVisible(lstBrands->count() > 1);
    // Called directly because the signals are connected only further down, so setting the brand's
    // row above has not filled the models.
    showModels();

    auto* lists = new QHBoxLayout;
    for (QListWidget* list : {lstBrands, lstModels}) {
        list->setMinimumSize(400, 280);
        list->setWordWrap(true);
        lists->addWidget(list);
    }
    lstModels->setIconSize(pictureSize);
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(heading);
    page->addLayout(lists);
    page->addLayout(answerRow({btnCancel, btnOK}));

    connect(lstBrands, &QListWidget::currentRowChanged, this, [this] { showModels(); });
    connect(lstModels, &QListWidget::currentRowChanged, this,
            [this](int row) { btnOK->setEnabled(row >= 0); });
    connect(btnOK, &PictureButton::clicked, this, &frmSewingMachineInfo::accept);
    connect(btnCancel, &PictureButton::clicked, this, &frmSewingMachineInfo::unload);
    lstModels->setFocus();
}

void frmSewingMachineInfo::showModels() {
    lstModels->clear();
    const auto* brand = lstBrands->currentItem();
    // Without a current brand the loop does not run, which leaves the list empty and OK disabled.
    for (std::size_t i = 0; brand && i < models.size(); ++i) {
        if (displayText(models[i].brandName) != brand->text()) continue;
        auto* item = new QListWidgetItem(displayText(models[i].machineName), lstModels);
        // Row and index differ once other brands are skipped: the first row shown may stand for
        // models[5].
        item->setData(Qt::UserRole, static_cast<int>(i));
        item->setIcon(pictureOf(models[i], *lstModels));
        item->setSizeHint({0, rowHeight});
        if (models[i] == SewModelHolder::model()) lstModels->setCurrentItem(item);
    }
    if (lstModels->currentRow() < 0) lstModels->setCurrentRow(0);
    btnOK->setEnabled(lstModels->currentRow() >= 0);
}

void frmSewingMachineInfo::accept() {
    const auto* chosen = lstModels->currentItem();
    if (!chosen) return;
    const SewModel& model = models[chosen->data(Qt::UserRole).toUInt()];
    if (model != SewModelHolder::model()) {
        if (!SewModelHolder::saveSelectedSewingMachine(model)) {
            TsUtilities::tsMessageBox(
                "", "The sewing machine could not be stored:\r\n" + platform::fileError(), "OK");
            // After a failed save the window stays open, so the user can try again or pick another
            // model.
            return;
        }
        MachineUniqueHandler::loadMachineScripts();
        MasterConfig::toObject();
    }
    unload();
}

/// Whether it can be left as it is. Without a catalogue nobody could choose one.
bool frmSewingMachineInfo::mayStay() const {
    return SewModelHolder::model() != SewModel{} || models.empty();
}

bool frmSewingMachineInfo::mayClose(Closer closer) {
    if (closer == Closer::program || mayStay()) return true;
    TsUtilities::tsMessageBox("", "You must select a sewing machine.", "OK");
    return false;
}
