/*
 * Copies one file while a modal window shows both paths, and hands the caller the way it ended.
 * The static copy builds the window and shows it; the first activation does the whole copy, so the
 * work runs inside showModal and the ending is read after that returns. A request to close during
 * the copy is refused but raises wantsToStop, which makes the callback given to copyFileWhile
 * answer false.
 */
#include "online/updates/screen/frmBusy.h"

#include "platform/clock.h"
#include "platform/placeNames.h"
#include "platform/stoppableCopy.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/PictureButton.h"

#include <QFileInfo>
#include <QFormLayout>
#include <QLabel>
#include <QVBoxLayout>

#include <utility>

namespace {

QLabel* makePathLabel(const std::string& path) {
    constexpr int longest = 50;
    const QString shown = displayText(platform::withPlaceNames(path));
    // A text of up to 50 characters stays whole; a longer one keeps its last 51 behind "..", so 60
    // characters become 53 and the end of the path stays readable.
    auto* label =
        new QLabel(shown.size() > longest ? QStringLiteral("..") + shown.right(longest + 1) : shown);
    label->setTextFormat(Qt::PlainText);
    return label;
}

}  // namespace

frmBusy::Ending frmBusy::copy(const std::string& copySource, const std::string& copyTarget) {
    frmBusy window(copySource, copyTarget);
    window.showModal();
    return window.ending;
}

frmBusy::frmBusy(const std::string& copySource, const std::string& copyTarget)
    : Form("frmBusy", "Copying File.."), source(copySource), target(copyTarget) {
    auto* paths = new QFormLayout;
    paths->addRow(displayText("From:"), makePathLabel(source));
    paths->addRow(displayText("To:"), makePathLabel(target));
    auto* btnStop = new PictureButton("Stop");
    connect(btnStop, &PictureButton::clicked, this, &frmBusy::close);
    QVBoxLayout* const page = dialogPage(*this);
    page->addLayout(paths);
    page->addLayout(answerRow({btnStop}));
}

bool frmBusy::mayClose(Closer) {
    wantsToStop = true;
    return !isCopying;
}

void frmBusy::onActivate() {
    // Another activation during the copy finds the flag set and returns, so the copy isn't started
    // twice.
    if (std::exchange(isCopying, true)) return;
    repaint();
    const auto goOn = [this] {
        platform::sleep(0);
        return !wantsToStop;
    };
    const auto sizeOf = [](const std::string& path) { return QFileInfo(platform::realPath(path)).size(); };
    const bool isCopied = platform::copyFileWhile(source, target, goOn) && sizeOf(source) == sizeOf(target);
    // The order matters: a copy that was completed with equal sizes counts as copied, even if a
    // stop was asked for at the last moment.
    ending = isCopied ? Ending::copied : wantsToStop ? Ending::stopped : Ending::failed;
    isCopying = false;
    unload();
}
