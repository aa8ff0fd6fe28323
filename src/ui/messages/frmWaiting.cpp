/*
 * Opens a modal window with a Stop button for the length of a wait. Whoever waits holds it as a
 * shared_ptr<void>, which still destroys it as a frmWaiting when the last copy goes.
 */
#include "ui/messages/frmWaiting.h"

#include "ui/dialogLayout.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QVBoxLayout>

#include <utility>

std::shared_ptr<void> frmWaiting::open(std::function<void()> stop) {
    auto window = std::make_shared<frmWaiting>(std::move(stop));
    window->setWindowModality(Qt::ApplicationModal);
    window->show();
    return window;
}

frmWaiting::frmWaiting(std::function<void()> stop)
    : Form("frmWaiting", "Waiting for the server.."), onStop(std::move(stop)) {
    auto* lblWaiting = new QLabel(windowTitle());
    setLook(lblWaiting, "heading");
    auto* btnStop = new PictureButton("Stop");
    connect(btnStop, &PictureButton::clicked, this, &frmWaiting::close);

    QVBoxLayout* const page = dialogPage(*this, 24);
    page->addWidget(lblWaiting);
    page->addLayout(answerRow({btnStop}));
}

/// It goes with the wait.
bool frmWaiting::mayClose(Closer closer) {
    // A person's close is passed on to `onStop` but refused below, so the window stays until its
    // holder lets it go.
    if (closer == Closer::person) onStop();
    return closer == Closer::program;
}
