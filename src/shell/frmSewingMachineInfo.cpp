#include "shell/frmSewingMachineInfo.h"

#include "core/messageBox.h"
#include "machine/loadMachineScripts.h"
#include "machine/SewModelHolder.h"
#include "platform/files.h"
#include "shell/MasterConfig.h"
#include "ui/displayText.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QListWidget>
#include <QVBoxLayout>

#include <algorithm>

frmSewingMachineInfo::frmSewingMachineInfo()
    : Form("frmSewingMachineInfo", "Sewing Machine"), lstBrands(new QListWidget), lstModels(new QListWidget) {
    const SewModel& selected = SewModelHolder::model();
    auto* heading = new QLabel(displayText("Which sewing machine is on your carriage?"));
    setLook(heading, "heading");
    setLook(btnOK, "primary");
    btnCancel->setVisible(selected != SewModel{});

    for (const SewModel& model : models) {
        const QString brand = displayText(model.brandName);
        if (!lstBrands->findItems(brand, Qt::MatchExactly).isEmpty()) continue;
        lstBrands->addItem(brand);
        if (model.brandName == selected.brandName) lstBrands->setCurrentRow(lstBrands->count() - 1);
    }
    if (lstBrands->currentRow() < 0) lstBrands->setCurrentRow(0);
    lstBrands->setVisible(lstBrands->count() > 1);
    showModels();

    auto* lists = new QHBoxLayout;
    for (QListWidget* list : {lstBrands, lstModels}) {
        list->setMinimumSize(320, 280);
        lists->addWidget(list);
    }
    auto* buttons = new QHBoxLayout;
    buttons->addStretch();
    buttons->addWidget(btnCancel);
    buttons->addWidget(btnOK);
    auto* page = new QVBoxLayout(this);
    page->setContentsMargins(32, 24, 32, 24);
    page->setSpacing(16);
    page->addWidget(heading);
    page->addLayout(lists);
    page->addLayout(buttons);

    connect(lstBrands, &QListWidget::currentRowChanged, this, [this] { showModels(); });
    connect(lstModels, &QListWidget::currentRowChanged, this,
            [this](int row) { btnOK->setEnabled(row >= 0); });
    connect(btnOK, &PictureButton::clicked, this, &frmSewingMachineInfo::accept);
    connect(btnCancel, &PictureButton::clicked, this, &frmSewingMachineInfo::unload);
}

void frmSewingMachineInfo::showModels() {
    lstModels->clear();
    const auto* brand = lstBrands->currentItem();
    for (std::size_t i = 0; brand && i < models.size(); ++i) {
        if (displayText(models[i].brandName) != brand->text()) continue;
        auto* item = new QListWidgetItem(displayText(models[i].machineName), lstModels);
        item->setData(Qt::UserRole, static_cast<int>(i));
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
            return;
        }
        MachineUniqueHandler::loadMachineScripts();
        MasterConfig::toObject();
    }
    unload();
}

bool frmSewingMachineInfo::mayClose(Closer closer) {
    if (closer == Closer::program || SewModelHolder::model() != SewModel{}) return true;
    TsUtilities::tsMessageBox("", "You must select a sewing machine.", "OK");
    return false;
}
