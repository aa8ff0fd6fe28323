/*
 * Keeps a window with a bar and a count up to date from inside a busy loop, which calls goOn()
 * between its pieces. The window appears once `patience` has passed and is then renewed no more
 * often than every `betweenLooks`. Stop closes it, mayClose() notes that a person did so, and the
 * next goOn() of unfinished work returns false.
 */
#include "ui/messages/frmProgress.h"

#include "core/text/numbers.h"
#include "platform/clock.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/pictureBox.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QVBoxLayout>

namespace {

constexpr int patience = 700;
constexpr int betweenLooks = 100;

}  // namespace

frmProgress::frmProgress(std::string_view work)
    : Form("frmProgress", work),
      lblWork(new QLabel(displayText(work))),
      picProgress(new PictureBox),
      nextLook(platform::now() + patience) {
    setLook(lblWork, "heading");
    picProgress->setFixedSize(480, 16);
    bar.init(*picProgress);
    auto* btnStop = new PictureButton("Stop");
    connect(btnStop, &PictureButton::clicked, this, &frmProgress::close);

    auto* page = dialogPage(*this, 24);
    page->addWidget(lblWork);
    page->addWidget(picProgress);
    page->addLayout(answerRow({btnStop}));
}

bool frmProgress::goOn(int done, int all) {
    // Work without any pieces, goOn(0, 0), ends here too, before the division by `all`.
    if (done == all) return unload();
    // This stands before show(), so a window that the person has closed does not come back.
    if (isStopped || platform::now() < nextLook) return !isStopped;
    if (!isLoaded()) {
        setWindowModality(Qt::ApplicationModal);
        show();
    }
    // Built from the title each time, since the label already holds the last count.
    lblWork->setText(windowTitle() +
                     displayText(": " + numbers::toText(done) + " of " + numbers::toText(all)));
    bar.setValue(100.0 * done / all);
    platform::sleep(0);
    nextLook = platform::now() + betweenLooks;
    return !isStopped;
}

bool frmProgress::mayClose(Closer closer) {
    isStopped = closer == Closer::person;
    return true;
}
