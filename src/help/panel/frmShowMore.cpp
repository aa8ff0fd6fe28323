/*
 * Shows numbered pages of text with one picture each, and lets an author edit them in place.
 * loadPages() reads the file into pages, and showPage() takes the current page out of it. Both the
 * Save button and the buttons that move the picture go through save(), which writes the file and
 * loads it again, so the window shows what was stored. Places are counted in twips of a larger
 * window, and backDrop converts them to the page.
 */
#include "help/panel/frmShowMore.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/developerSwitches.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "help/documents/helpFolders.h"
#include "help/documents/TelluxHandlerNew.h"
#include "help/panel/helpControls.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/panel/Panel.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"
#include "ui/twips.h"

#include <QBoxLayout>
#include <QLabel>
#include <QRadioButton>
#include <QTextEdit>

using helpControls::button;
using xmiUtils::getTag;
using xmiUtils::makeTag;

namespace {

/// In twips of the window in which the places of the pictures are counted.
constexpr QRect backDrop(120, 600, 9615, 6375);

std::string pagesFolder() {
    return Defines::installed(R"(supt\auxfiles\showMore\)");
}

std::string picturesFolder() {
    return ImageLoader::basePath() + R"(ShowMore\)";
}

// LEFT is x and TOP is y, counted from the corner of the larger window, not of the page.
QPoint placeOf(std::string_view page) {
    return {numbers::toInt16(numbers::toDouble(getTag(page, "LEFT"))),
            numbers::toInt16(numbers::toDouble(getTag(page, "TOP")))};
}

}  // namespace

frmShowMore::frmShowMore(const std::string& title)
    : Form("frmShowMore", "Show More"),
      path(pagesFolder() + title + ".txt"),
      fraPage(new QWidget),
      lblPage(new QLabel) {
    auto* lblTitle = new QLabel(displayText(title));
    setLook(lblTitle, "title");
    setLook(lblPage, "hint");
    fraPage->setFixedSize(backDrop.size() / twipsPerPixel);
    lblText = helpControls::readingText(fraPage);
    lblText->resize(fraPage->size());
    // Made after the text and with the same parent, so the picture lies on top of it.
    imgPic = new HelpPicture(HelpPicture::Fit::natural, fraPage);
    btnPrev = button("Prev", R"(borders\prevArrow)", [this] { showPage(currentPage - 1); });
    btnNext = button("Next", R"(borders\nextArrow)", [this] { showPage(currentPage + 1); });
    PictureButton* const btnClose = button("Close", R"(MsgBoxImages\Close)", [this] { unload(); });
    setLook(btnClose, "primary");

    auto* middle = new QHBoxLayout;
    middle->addWidget(fraPage);
    // Without the switch txtContent stays null, which loadPages() checks. The moving and saving
    // buttons exist only together with it.
    if (EnableHandler::getTrap("EDITFORMS")) middle->addWidget(makeEditor());
    auto* foot = new QHBoxLayout;
    foot->addWidget(btnPrev);
    foot->addWidget(btnNext);
    foot->addWidget(lblPage, 1);
    foot->addWidget(btnClose, 0, Qt::AlignRight);
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(lblTitle);
    page->addLayout(middle);
    page->addLayout(foot);
    // Last, because showing a page needs the labels, both arrows and the editor's text to exist.
    loadPages();
}

QWidget* frmShowMore::makeEditor() {
    auto* editor = new Panel;
    editor->setFixedWidth(520);
    txtContent = editor->add(helpControls::typingText());
    const auto step = [this](int twips) {
        auto* radMove = new QRadioButton(QString::number(twips));
        radMove->setChecked(twips == moveStep);
        connect(radMove, &QRadioButton::clicked, this, [this, twips] { moveStep = twips; });
        return radMove;
    };
    // The direction is a unit step that movePicture() multiplies by moveStep: with 10 chosen, ">"
    // adds 10 twips to LEFT. The empty point of "c" stands for the middle.
    const auto move = [this](std::string_view caption, QPoint direction) {
        return button(caption, {}, [this, direction] { movePicture(direction); });
    };
    editor->addRow({step(1), step(10), step(100)});
    editor->addRow(
        {move("<", {-1, 0}), move("^", {0, -1}), move("c", {}), move("v", {0, 1}), move(">", {1, 0})});
    editor->addRow({button("Picture Cropper", {}, [] { Utils::screens.pictureCropper(); }),
                    button("Windows Explorer", {}, [] { Utils::shellOpen(picturesFolder()); })});
    editor->add(button("Save / Refresh", {}, [this] { save(helpControls::textOf(*txtContent)); }));
    return editor;
}

void frmShowMore::loadPages() {
    pages = getTag(fileManager::readTextFile(path), "FILE");
    // A title without pages starts from the template. Saving still writes to the title's own path,
    // so the template is unchanged.
    if (pages.empty()) pages = getTag(fileManager::readTextFile(pagesFolder() + "template.txt"), "FILE");
    if (txtContent) helpControls::setText(*txtContent, pages);
    // The page number outlives a reload, and showPage() brings it back into range if pages were
    // removed.
    showPage(currentPage);
}

void frmShowMore::showPage(int number) {
    const auto all = TelluxHandlerNew::numberedEntries(pages);
    const int last = static_cast<int>(all.size()) - 1;
    // With three pages, a request for page 3 gives 2. Without any, last is -1 and the outer max()
    // still gives 0, which is why it has to be the outer one.
    currentPage = std::max(0, std::min(number, last));
    const std::string_view page =
        all.empty() ? std::string_view() : all[static_cast<std::size_t>(currentPage)];
    helpControls::setText(*lblText, getTag(page, "TEXT"));
    imgPic->load(helpFolders::fileIn(picturesFolder(), getTag(page, "PICNAME")));
    // The picture must be loaded first, as its size becomes that of the widget. A LEFT of 1620
    // lies 1500 twips inside the page, since the backdrop starts at 120.
    imgPic->setGeometry({(placeOf(page) - backDrop.topLeft()) / twipsPerPixel, imgPic->pictureSize()});
    lblPage->setText(last > 0 ? QStringLiteral("  %1 / %2").arg(currentPage + 1).arg(last + 1) : QString());
    for (PictureButton* turn : {btnPrev, btnNext})
        turn->setVisible(last > 0);
    btnPrev->setEnabled(currentPage > 0);
    btnNext->setEnabled(currentPage < last);
}

// After a failure nothing is loaded again, so what the author typed stays in the editor.
void frmShowMore::save(const std::string& edited) {
    if (helpFolders::saveOrTell(path, makeTag(edited, "FILE"))) loadPages();
}

/// Without a direction, to the middle.
void frmShowMore::movePicture(QPoint direction) {
    // Starts from the text in the editor, not the stored one, so a move also saves what has been
    // typed so far.
    const std::string edited = helpControls::textOf(*txtContent), page = getTag(edited, currentPage);
    if (page.empty()) return;
    const QSize spare = backDrop.size() - imgPic->pictureSize() * twipsPerPixel;
    // Half of the spare room goes before the picture. One of 3615 by 2375 twips leaves 6000 by
    // 4000, and so gets LEFT 3120 and TOP 2600.
    const QPoint place = direction.isNull() ? backDrop.topLeft() + QPoint(spare.width(), spare.height()) / 2
                                            : placeOf(page) + direction * moveStep;
    // The page is put together from these four elements alone; a new kind of element has to be
    // added here to outlast a move.
    const std::vector<std::string> lines{
        xmiUtils::getTagElement(page, "TEXT"), xmiUtils::getTagElement(page, "PICNAME"),
        makeTag(numbers::toText(place.y()), "TOP"), makeTag(numbers::toText(place.x()), "LEFT")};
    save(xmiUtils::replaceTagValue(edited, text::join(lines, text::lineEnd), numbers::toText(currentPage),
                                   true));
}

// The temporary window lives until showModal() returns. An empty title opens nothing.
void Utils::showMoreInfo(std::string_view title) {
    if (!title.empty()) frmShowMore(std::string(title)).showModal();
}
