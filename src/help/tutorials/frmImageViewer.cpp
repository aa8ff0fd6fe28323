/*
 * Shows a tutorial file in a window, slide by slide or as a timed show. The constructor builds the
 * widgets and then calls open(), which reads a file into the tutorial member; showSlide() draws
 * one slide of it. Menu, buttons and timer all end in these two methods. Whether the timer is
 * running decides which buttons showSlide() offers, so the timer has to be started or stopped
 * before it is called.
 */
#include "help/tutorials/frmImageViewer.h"

#include "core/files/fileManager.h"
#include "core/program/runMode.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "help/documents/helpFolders.h"
#include "help/panel/helpControls.h"
#include "help/tutorials/teachMode.h"
#include "help/tutorials/TutorialEditor.h"
#include "pattern/files/Encryption.h"
#include "platform/paths.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/MonitorManager.h"
#include "ui/panel/Panel.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QBoxLayout>
#include <QListWidget>
#include <QTextEdit>

using helpControls::button;

frmImageViewer::frmImageViewer(Slides configs)
    : Form("frmImageViewer", "Tutorial"),
      slides(std::move(configs)),
      body(new QHBoxLayout),
      lblTitle(new FittedLabel("title")),
      picPic(new HelpPicture) {
    // The folder needs its final backslash because makeMenu() appends the name of the index file
    // directly.
    slides.fileFolder = fileManager::addBackslash(slides.fileFolder);
    needsNoTitle(*this);
    MonitorManager::growWithMonitor(*this, {1120, 640});
    // The title comes from a file and is shown as it stands, even if it looks like markup.
    lblTitle->setTextFormat(Qt::PlainText);
    picPic->setObjectName(QStringLiteral("picPic"));
    body->setSpacing(24);
    body->addWidget(picPic, 1);
    body->addWidget(makeTextPanel(), 1);
    body->addWidget(makeMenu());

    PictureButton* const btnSlide = button("Tutorial Menu", R"(TavroLevel1\hamburger)",
                                           [this] { fraMenu->setVisible(fraMenu->isHidden()); });
    auto* bar = new QHBoxLayout;
    bar->addWidget(lblTitle, 1);
    bar->addWidget(btnSlide);
    bar->addWidget(button("Exit", R"(TavroLevel1\exit)", [this] { unload(); }));
    QVBoxLayout* const page = dialogPage(*this);
    page->addLayout(bar);
    page->addLayout(body, 1);
    page->addLayout(makeControls());
    // makeMenu() has filled menuFiles by now; without entries there is no button for the menu.
    btnSlide->setHidden(menuFiles.empty());
    fraMenu->hide();
    showTeachMode();
    // This must stay last, since it fills widgets that the make methods above have created.
    open(slides.fileName);
}

QWidget* frmImageViewer::makeTextPanel() {
    auto* card = new QFrame;
    setLook(card, "card");
    txtText = helpControls::readingText();
    txtText->setStyleSheet(txtText->styleSheet() + QStringLiteral("QTextEdit { font-size: 20px; }"));
    imgQRcode = new HelpPicture;
    imgQRcode->setFixedSize(112, 112);
    btnLink = button({}, {}, [this] { Utils::openWebLink(linkAddress); });
    setLook(btnLink, "plain");
    auto* link = new QHBoxLayout;
    link->addWidget(imgQRcode);
    link->addWidget(btnLink, 1);
    auto* column = new QVBoxLayout(card);
    column->addWidget(txtText, 1);
    column->addLayout(link);
    return fraTextBack = card;
}

// Builds the list from index.txt, where the tag named by the filter holds the file names without
// extension, as in "first|second".
QWidget* frmImageViewer::makeMenu() {
    auto* menu = new Panel;
    menu->setFixedWidth(336);
    lstMenu = menu->add(new QListWidget);
    const std::string names =
        xmiUtils::getTag(fileManager::readTextFile(slides.fileFolder + "index.txt"), slides.filter);
    for (const std::string_view name : text::split(names, "|")) {
        const std::string file = std::string(name) + ".txt",
                          path = helpFolders::fileIn(slides.fileFolder, file);
        // A name without a file is skipped in both lists, so that row n of the list always belongs
        // to menuFiles[n].
        if (path.empty()) continue;
        menuFiles.push_back(file);
        lstMenu->addItem(displayText(xmiUtils::getTag(fileManager::readTextFile(path), "TITLE")));
    }
    // With the focus a list would select its first entry, and so open it.
    lstMenu->setFocusPolicy(Qt::NoFocus);
    // Connected after the list has been filled, so filling it opens nothing. A row of -1 means
    // that no entry is selected.
    connect(lstMenu, &QListWidget::currentRowChanged, this, [this](int row) {
        if (row >= 0) open(menuFiles.at(static_cast<std::size_t>(row)));
    });
    // Changing the row is enough, as the signal above opens the file. With nothing selected the
    // row is -1, so Down goes to 0 and Up does nothing.
    const auto step = [this](int by) {
        const int row = lstMenu->currentRow() + by;
        if (row >= 0 && row < lstMenu->count()) lstMenu->setCurrentRow(row);
    };
    menu->addRow({button("Up", R"(TavroLevel1\up)", [step] { step(-1); }),
                  button("Down", R"(TavroLevel1\down)", [step] { step(1); })});
    return fraMenu = menu;
}

QLayout* frmImageViewer::makeControls() {
    lblPages = new QLabel;
    setLook(lblPages, "hint");
    btnTeachMode = button({}, {}, [this] {
        teachMode::set(!teachMode::isOn());
        showTeachMode();
    });
    setLook(btnTeachMode, "tool");
    // Neither this button nor the next checks for the ends; showSlide() ignores a number outside
    // the slides.
    btnPrev = button("Prev", R"(TavroLevel1\Back)", [this] { showSlide(currentSlide - 1); });
    btnNext = button("Next", R"(TavroLevel1\Next)", [this] { showSlide(currentSlide + 1); });
    btnPlay = button("Play", R"(TavroLevel1\Play)", [this] { startShow(); });
    btnClose = button("Close", R"(TavroLevel1\close)", [this] { unload(); });
    btnStop = button("Stop", R"(TavroLevel1\stop)", [this] {
        // Stopped first, so that showSlide() finds no show running and brings back the slide's own
        // buttons.
        tmrSlides.stop();
        showSlide(currentSlide);
    });
    auto* row = new QHBoxLayout;
    row->setSpacing(16);
    row->addWidget(btnTeachMode);
    row->addStretch();
    row->addWidget(lblPages);
    for (PictureButton* control : {btnPrev, btnPlay, btnStop, btnClose, btnNext}) {
        control->setMinimumWidth(144);
        row->addWidget(control);
    }
    setLook(btnNext, "primary");
    setLook(btnClose, "primary");
    return row;
}

void frmImageViewer::mousePressEvent(QMouseEvent*) {
    if (Encryption::state.operatingMode != runMode::debug) return;
    // The panel is built at the first press and afterwards just hidden or shown, so its text
    // stays.
    if (fraEditor) return fraEditor->setVisible(fraEditor->isHidden());
    // After saving, the file is opened anew by its bare name, which open() looks up in the file
    // folder. The viewer then starts again at the first slide.
    fraEditor =
        new TutorialEditor(*picPic, slides.folder, [this] { open(fileManager::getFileName(slideFile)); });
    fraEditor->open(slideFile);
    body->addWidget(fraEditor);
}

void frmImageViewer::open(const std::string& fileName) {
    // A running show belongs to the old playlist, whose slide numbers need not exist in the new
    // file.
    tmrSlides.stop();
    slideFile = helpFolders::fileIn(slides.fileFolder, fileName);
    tutorial = Tutorial::fromText(fileManager::readTextFile(slideFile));
    lblTitle->setText(displayText(tutorial.title));
    if (fraEditor) fraEditor->open(slideFile);
    // fromText() gives at least one slide, so there is a slide 0 to show.
    showSlide(0);
}

void frmImageViewer::showSlide(int number) {
    if (number < 0 || number >= std::ssize(tutorial.slides)) return;
    currentSlide = number;
    const Tutorial::Slide& slide = tutorial.slides[static_cast<std::size_t>(number)];
    lblPages->setText(QStringLiteral("%1 / %2").arg(number + 1).arg(tutorial.slides.size()));
    // When there is no path within the folder an empty one is loaded, and the picture is hidden
    // below if it holds nothing.
    picPic->load(platform::confinedPath(slides.folder, slide.image).value_or(std::string()));
    // A drawing would be enlarged beyond reason.
    picPic->setMaximumHeight(slide.image.ends_with(".svg") ? 320 : QWIDGETSIZE_MAX);
    picPic->setHidden(picPic->isEmpty());
    helpControls::setText(*txtText, slide.text);
    showLinkPanel(slide);
    // showLinkPanel() has to come first, because it sets linkAddress for this slide. The card
    // disappears only without text and without address.
    fraTextBack->setHidden(slide.text.empty() && linkAddress.empty());

    const bool isPlaying = tmrSlides.isRunning();
    const auto offers = [&](std::string_view word) {
        // During a show none of the slide's own buttons is offered, just Stop. Otherwise a word
        // counts wherever it stands in the events, as NEXT does in "BACK,NEXT".
        return !isPlaying && slide.events.find(word) != std::string::npos;
    };
    btnPrev->setVisible(offers("BACK"));
    btnNext->setVisible(offers("NEXT"));
    btnPlay->setVisible(offers("PLAY") && !tutorial.playlist.empty());
    btnClose->setVisible(offers("CLOSE"));
    btnStop->setVisible(isPlaying);
}

void frmImageViewer::showLinkPanel(const Tutorial::Slide& slide) {
    // A slide without a link gets an empty one, which also clears the address left by the slide
    // before.
    const Tutorial::Link link = Tutorial::getSlideLink(slide).value_or(Tutorial::Link());
    linkAddress = link.address;
    imgQRcode->load(link.qrPicture);
    imgQRcode->setHidden(imgQRcode->isEmpty());
    // A button takes a single "&" as the mark of a shortcut key; "Cut && Sew" appears as "Cut &
    // Sew".
    btnLink->setText(displayText(text::replaceAll(link.caption, "&", "&&")));
    btnLink->setHidden(link.caption.empty() || link.address.empty());
}

void frmImageViewer::showTeachMode() {
    const bool isOn = teachMode::isOn();
    btnTeachMode->setText(displayText(isOn ? "Auto Open On" : "Auto Open Off"));
    ImageLoader::loadPic(*btnTeachMode, isOn ? R"(TavroLevel1\ON)" : R"(TavroLevel1\OFF)");
}

void frmImageViewer::startShow() {
    playPosition = 0;
    playOn();
}

// Shows one entry of the playlist and sets the timer for the next call. It is called once by
// startShow() and then by the timer; with two entries the third call ends the show and returns to
// the first slide.
void frmImageViewer::playOn() {
    if (playPosition >= tutorial.playlist.size()) {
        tmrSlides.stop();
        return showSlide(0);
    }
    const Tutorial::Showing next = tutorial.playlist[playPosition++];
    // Started anew for each entry, since each has its own time: 4 ticks are 2000 ms. It comes
    // before showSlide(), which then offers Stop.
    tmrSlides.start(next.ticks * Tutorial::tick);
    showSlide(next.slide);
}

void Utils::showImageViewer(std::string_view folder, std::string_view fileFolder, std::string_view fileName,
                            std::string_view parentRect, std::string_view filter) {
    // Outlives the call, so that a later call with an empty filter gets the menu of the last one
    // that named a filter.
    static std::string lastFilter;
    if (!filter.empty()) lastFilter = filter;
    frmImageViewer viewer({std::string(folder), std::string(fileFolder), std::string(fileName),
                           std::string(parentRect), lastFilter});
    viewer.showModal();
}
