/*
 * Shows a path as a row of buttons in a fixed number of slots, filled from the right so that the
 * last slot is always the innermost folder. showFolder splits the path and assigns the slots, then
 * fit decides by the width which of them are seen, as it does again after each change of size.
 */
#include "files/dialog/PathBar.h"

#include "core/text/text.h"
#include "platform/placeNames.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QHBoxLayout>
#include <QLabel>

namespace {

constexpr int mostFolders = 15;
constexpr int longestName = 40;

}  // namespace

PathBar::PathBar(QWidget* parent)
    : QWidget(parent), lblPath(mostFolders, this), separators(mostFolders, this), folders(mostFolders) {
    // The bar takes the room there is, whatever the names need.
    setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    auto* row = new QHBoxLayout(this);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(0);
    for (int i = 0; i < mostFolders; ++i) {
        separators[i]->setText(QStringLiteral("›"));
        setLook(separators[i], "hint");
        setLook(lblPath[i], "plain");
        row->addWidget(separators[i]);
        row->addWidget(lblPath[i]);
    }
    row->addStretch();
    lblPath.on(&PictureButton::clicked, [this](int index) { Q_EMIT chosen(folders[index]); });
}

void PathBar::showFolder(std::string_view folder) {
    std::vector<platform::Place> way{platform::placeOf(folder, platform::drives())};
    // The place stands for its whole folder as the first button. With "C:\" as the place,
    // "C:\A\B\" leaves "A\B\" and gives "C:\", "C:\A\" and "C:\A\B\" in slots 12 to 14.
    folder.remove_prefix(std::min(folder.size(), way.front().folder.size()));
    for (const std::string_view name : text::split(folder, "\\"))
        if (!name.empty()) way.push_back({way.back().folder + std::string(name) + '\\', std::string(name)});
    for (int i = mostFolders - 1; i >= 0; --i) {
        folders[i].clear();
        if (way.empty()) continue;
        folders[i] = way.back().folder;
        // Only the label is cut short; the folder that the button opens keeps its full name.
        lblPath[i]->setText(displayText(way.back().name).left(longestName));
        way.pop_back();
    }
    fit();
}

void PathBar::fit() {
    int left = width();
    bool fits = true;
    for (int i = mostFolders - 1; i >= 0; --i) {
        left -= lblPath[i]->sizeHint().width() + separators[i]->sizeHint().width();
        // Once one does not fit, none further out may show, or the path would have a gap. At a
        // width of 300 and 110 for each, 190 and 80 are left, then -30: two are seen.
        fits = fits && left >= 0 && !folders[i].empty();
        lblPath[i]->setVisible(fits);
        // Depends on whether there is a folder before it, not on whether that one is seen, so a
        // leading separator hints at more.
        separators[i]->setVisible(fits && i > 0 && !folders[i - 1].empty());
    }
}

void PathBar::resizeEvent(QResizeEvent* event) {
    QWidget::resizeEvent(event);
    fit();
}
