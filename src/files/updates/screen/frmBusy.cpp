/*
 * Copies one file while a modal window shows both paths. The static copy opens the window,
 * onActivate does the work and unloads it, and the result is read from the window afterwards.
 */
#include "files/updates/screen/frmBusy.h"

#include "platform/files.h"
#include "platform/placeNames.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"

#include <QFileInfo>
#include <QFormLayout>
#include <QLabel>

namespace {

QLabel* makePathLabel(const std::string& path) {
    constexpr int longest = 50;
    const QString shown = displayText(platform::withPlaceNames(path));
    // The tail is kept because it holds the file name: of 80 characters the last 51 follow the
    // dots.
    auto* label =
        new QLabel(shown.size() > longest ? QStringLiteral("..") + shown.right(longest + 1) : shown);
    // Otherwise Qt could take a path with tags in it for rich text.
    label->setTextFormat(Qt::PlainText);
    return label;
}

}  // namespace

bool frmBusy::copy(const std::string& copySource, const std::string& copyTarget) {
    frmBusy window(copySource, copyTarget);
    window.showModal();
    return window.isCopied;
}

frmBusy::frmBusy(const std::string& copySource, const std::string& copyTarget)
    : Form("frmBusy", "Copying File.."), source(copySource), target(copyTarget) {
    auto* paths = new QFormLayout;
    paths->addRow(displayText("From:"), makePathLabel(source));
    paths->addRow(displayText("To:"), makePathLabel(target));
    dialogPage(*this)->addLayout(paths);
}

void frmBusy::onActivate() {
    // Paints at once, since the copying below blocks the event loop.
    repaint();
    const auto sizeOf = [](const std::string& path) { return QFileInfo(platform::realPath(path)).size(); };
    // Equal sizes are required too, so a shortened copy counts as failed.
    isCopied = platform::copyFile(source, target) && sizeOf(source) == sizeOf(target);
    unload();
}
