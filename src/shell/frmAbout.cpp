/*
 * Builds the window with the title of the program and a table of facts about it. The facts are
 * gathered once, in the constructor, so an open window does not follow later changes, such as a
 * carriage that is connected meanwhile.
 */
#include "shell/frmAbout.h"

#include "carriage/control/CarriageLink.h"
#include "carriage/link/linkState.h"
#include "core/program/product.h"
#include "core/program/versionHistory.h"
#include "machines/quiltingFrame.h"
#include "machines/SewModelHolder.h"
#include "online/updates/screen/frmUpdateHistory.h"
#include "pattern/files/Encryption.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/touchStyle.h"

#include <QFormLayout>
#include <QLabel>
#include <QVBoxLayout>

frmAbout::frmAbout() : Form("frmAbout", "About") {
    auto* title = new QLabel(displayText(product::names.title));
    setLook(title, "title");

    auto* facts = new QFormLayout;
    facts->setHorizontalSpacing(24);
    const auto add = [&](std::string_view name, std::string_view value) {
        auto* label = new QLabel(displayText(name));
        setLook(label, "hint");
        if (!value.empty()) facts->addRow(label, new QLabel(displayText(value)));
    };
    add("Version", Encryption::state.versionText);
    add("Sewing machine", SewModelHolder::machineName());
    add("Quilting frame", Utils::getFrameTypeName());
    // The order matters: the link is asked for its report only after isOpen() has said yes, and
    // simulation is looked at only when it has said no.
    add("Carriage", carriageLink::isOpen()    ? carriageLink::state.link->controllerReport()
                    : usbLink::isSimulation() ? "Simulated: no carriage is connected"
                                              : "Not connected");

    auto* btnHistory = new PictureButton("Update History");
    // The history is built at the click and shown as a modal window over this one, which stays
    // open behind it.
    connect(btnHistory, &PictureButton::clicked, this, [] { frmUpdateHistory().showModal(); });

    QVBoxLayout* const page = dialogPage(*this, 24);
    page->addWidget(title);
    page->addLayout(facts);
    page->addLayout(answerRow({btnHistory, btnClose}));
    connect(btnClose, &PictureButton::clicked, this, &frmAbout::unload);
}
