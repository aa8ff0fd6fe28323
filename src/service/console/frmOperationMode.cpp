/*
 * Builds one button for each run mode and a Cancel button. A press on a mode goes to choose(),
 * which asks runMode to accept it, requests a restart and closes the window; Cancel just closes
 * it.
 */
#include "service/console/frmOperationMode.h"

#include "core/program/programEnd.h"
#include "core/program/runMode.h"
#include "pattern/files/Encryption.h"
#include "ui/dialogLayout.h"
#include "ui/ImageLoader.h"
#include "ui/touchStyle.h"

#include <QGridLayout>
#include <QLabel>
#include <QVBoxLayout>

namespace {

struct Mode {
    const char *label, *caption;
};
constexpr Mode modes[] = {
    {"System (normal)", "SYSTEM (Normal)"}, {"Debug", "DEBUG"}, {"Simulation", "SIMULATION"}};

std::string caption() {
    // The cast turns a negative mode into a huge number, so the one comparison below covers both
    // ends: 2 gives SIMULATION, while 3 or -1 gives no name at all.
    const auto mode = static_cast<std::size_t>(Encryption::state.operatingMode);
    return std::string("Operation Mode: ") + (mode < std::size(modes) ? modes[mode].caption : "");
}

}  // namespace

frmOperationMode::frmOperationMode() : Form("frmOperationMode", caption()) {
    auto* title = new QLabel(displayText(caption()));
    setLook(title, "heading");
    auto* Label1 =
        new QLabel(displayText("Select the desired operation mode. The program will then terminate."));

    auto* page = new QGridLayout;
    dialogPage(*this)->addLayout(page);
    page->setHorizontalSpacing(24);
    page->setVerticalSpacing(16);
    page->setColumnStretch(1, 1);
    page->addWidget(title, 0, 0, 1, 2);
    page->addWidget(Label1, 1, 0, 1, 2);
    for (int mode = 0; mode < btnMode.size(); ++mode) {
        btnMode[mode]->setMinimumSize(96, 64);
        // The modes take rows 2 to 4 and Cancel row 5, so a fourth mode needs Cancel moved down.
        page->addWidget(btnMode[mode], 2 + mode, 0);
        page->addWidget(new QLabel(displayText(modes[mode].label)), 2 + mode, 1);
    }
    page->addWidget(btnCancel, 5, 0, 1, 2, Qt::AlignRight);

    ImageLoader::loadPic(*btnCancel, R"(MsgBoxImages\cancel)");
    btnMode.on(&PictureButton::clicked, [this](int mode) { choose(mode); });
    connect(btnCancel, &PictureButton::clicked, this, &frmOperationMode::unload);
}

void frmOperationMode::choose(int mode) {
    // If the mode is refused, the window stays open and no restart is requested.
    if (!runMode::choose(mode)) return;
    programEnd::state.restartRequest = "RESTART";
    unload();
}
