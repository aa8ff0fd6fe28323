/*
 * Lets the user load or paste a picture, drag a rectangle across it and save that piece as a
 * bitmap. Each way of loading ends in setSource, and each way of choosing a piece ends in
 * setCropped, so "source" and "cropped" are the two images the rest works from. Small tagged text
 * files carry state between openings: the last source, the number of the last paste, the caller's
 * wishes and the answer to the caller. The caller's wishes are read once on loading and then
 * deleted.
 */
#include "help/authoring/frmPicCropper.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "core/text/numbers.h"
#include "help/documents/helpFolders.h"
#include "help/documents/helpPictures.h"
#include "help/panel/helpControls.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/messages/questions.h"
#include "ui/panel/Panel.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QBoxLayout>
#include <QCheckBox>
#include <QClipboard>
#include <QGuiApplication>
#include <QLabel>
#include <QLineEdit>
#include <QMouseEvent>
#include <QRubberBand>

using helpControls::button;
using helpFolders::workingCopy;
using TsUtilities::tsMessageBox;
using xmiUtils::getTag;
using xmiUtils::makeTag;

namespace {

// The state files share one folder below the working copy, so they go wherever the working copy
// goes.
std::string stateFile(std::string_view name) {
    return workingCopy() + R"(devcodes\)" + std::string(name);
}

std::string embeddedFolder() {
    return ImageLoader::basePath() + R"(Embedded\)";
}

// Called after a source was opened or pasted, so that loadLastSource finds it, also when the
// window is opened again.
void rememberSource(const std::string& path) {
    helpFolders::saveOrTell(stateFile("lastSource.txt"), makeTag(path, "LASTFILE"));
}

}  // namespace

frmPicCropper::frmPicCropper() : Form("frmPicCropper", "Picture Cropper"), fraOriginal(new QFrame) {
    resize(1264, 760);
    setLook(fraOriginal, "bar");
    // The picture is moved about behind this window onto it.
    picOriginal = new QLabel(fraOriginal);
    picOriginal->setObjectName(QStringLiteral("picOriginal"));
    // Positions in the filtered events count from the label's own corner. As the label is as large
    // as the picture, they are picture pixels, wherever the label has been moved.
    picOriginal->installEventFilter(this);
    // As a child of the label the band uses the same coordinates as the picture and moves along
    // with it.
    selection = new QRubberBand(QRubberBand::Rectangle, picOriginal);

    auto* sources = new QHBoxLayout;
    sources->addWidget(button("Open Source", "open", [this] { openSource(); }));
    sources->addWidget(button("Paste", "paste-file", [this] { paste(); }));
    sources->addWidget(button("Resize Image", {}, [this] { resizeSource(); }));
    sources->addWidget(button("Entire Image", {}, [this] { setCropped(source); }));
    sources->addWidget(button("Reset Position", {}, [this] { centreSource(); }));
    auto* left = new QVBoxLayout;
    left->addLayout(sources);
    left->addWidget(fraOriginal, 1);
    auto* page = new QHBoxLayout(this);
    page->setSpacing(16);
    page->addLayout(left, 1);
    page->addWidget(makeTools());
}

// Also fills the fields that onLoad, setCropped and saveInto use, so it has to run before any of
// them.
QWidget* frmPicCropper::makeTools() {
    auto* tools = new Panel;
    tools->setFixedWidth(392);
    const auto addArea = [tools](std::string_view words, int height) {
        auto* area = tools->add(new QLabel(displayText(words)));
        area->setAlignment(Qt::AlignCenter);
        area->setFixedHeight(height);
        setLook(area, "empty");
        return area;
    };
    fraScrollPad = addArea("Scroll Pad", 128);
    // The pad shares the event filter with the picture, but a drag on it moves the picture instead
    // of choosing a piece.
    fraScrollPad->installEventFilter(this);
    picCropped = addArea("Drag across the picture to crop it.", 192);
    tools->addNote("Cropped Filename");
    txtFileName = tools->add(new QLineEdit);
    txtFileName->setObjectName(QStringLiteral("txtFileName"));
    chkExitOnSave = tools->add(new QCheckBox(displayText("Exit on Save")));
    const auto explore = [] {
        // Created first, so that there is a folder to open even before anything was saved in it.
        fileManager::createFolder(embeddedFolder());
        Utils::shellOpen(embeddedFolder());
    };
    tools->addRow({button("Save in Embedded", {}, [this] { saveInto(embeddedFolder()); }),
                   button("Windows Explorer", {}, explore)});
    PictureButton* const btnSaveCropped = button("Save Cropped", "toolbar-save", [this] { saveCropped(); });
    setLook(btnSaveCropped, "primary");
    tools->addRow({button("Close", R"(MsgBoxImages\Close)", [this] { unload(); }), btnSaveCropped});
    return tools;
}

void frmPicCropper::onLoad() {
    const std::string configuration = fileManager::readTextFile(stateFile("picconfigs.txt"));
    // The extension is dropped because saveInto puts ".bmp" behind whatever stands here.
    txtFileName->setText(displayText(fileManager::stripExtension(getTag(configuration, "CROPFILENAME"))));
    chkExitOnSave->setChecked(Utils::isOn(getTag(configuration, "IMMEDIATEUNLOAD")));
    loadLastSource();
    // The wishes hold for one opening. The old answer goes too, so that closing without "Save
    // Cropped" leaves none behind that could be taken for a new one.
    fileManager::deleteFile(stateFile("picconfigs.txt"));
    fileManager::deleteFile(stateFile("piccropresponse.txt"));
}

// The source

void frmPicCropper::loadLastSource() {
    const std::string last = getTag(fileManager::readTextFile(stateFile("lastSource.txt")), "LASTFILE");
    // A bare file name is looked up in the working copy; anything else is used as the path it is.
    const std::string path = helpFolders::isBareName(last) ? helpFolders::fileIn(workingCopy(), last) : last;
    const QImage picture = helpPictures::read(path);
    // Without a readable picture the window silently keeps what it has, since this also runs on
    // opening, when there may be no last source.
    if (picture.isNull()) return;
    sourcePath = path;
    setSource(picture);
}

void frmPicCropper::openSource() {
    const std::string path = helpControls::chooseFile(*this, sourcePath.empty() ? workingCopy() : sourcePath,
                                                      "Image Files (*.bmp *.jpg *.gif *.png);;All Files (*)");
    if (path.empty()) return;
    // Read before any field changes, so a file that cannot be read leaves the present source and
    // its path in place.
    const QImage picture = helpPictures::read(path);
    if (picture.isNull()) {
        tsMessageBox("File Select Error",
                     "Error opening file " + path + ".\r\nIt is no picture that can be read.", "OK");
        return;
    }
    sourcePath = path;
    rememberSource(path);
    setSource(picture);
}

void frmPicCropper::paste() {
    if (const QImage picture = QGuiApplication::clipboard()->image(); !picture.isNull()) {
        // The two paste files take turns: after "1" comes "2", and after anything else, also a
        // missing number, comes "1". The paste before the last one thus stays on disk.
        const std::string number =
            getTag(fileManager::readTextFile(stateFile("pastenum.txt")), "PASTENUM") == "1" ? "2" : "1";
        const std::string path = workingCopy() + "paste" + number + ".bmp";
        fileManager::createFolder(workingCopy());
        // Leaving here keeps the number and the last source as they were, so neither points to a
        // file that was not written.
        if (!helpPictures::write(picture, path)) return helpFolders::tellNotSaved(path);
        helpFolders::saveOrTell(stateFile("pastenum.txt"), makeTag(number, "PASTENUM"));
        rememberSource(path);
    }
    // The pasted picture is loaded by way of the file just remembered, which also sets sourcePath.
    // With no picture on the clipboard this brings back the last source.
    loadLastSource();
}

void frmPicCropper::resizeSource() {
    // Read from the file again rather than taken from "source", so that scales do not add up: 0.5
    // entered twice gives half the size, not a quarter, and 1 restores the original.
    const QImage original = helpPictures::read(sourcePath);
    if (original.isNull()) {
        tsMessageBox("", "You must first load a picture.", "OK");
        return;
    }
    const double scale = numbers::toDouble(
        Utils::showKeypadInput("ENTER SCALE", "", "decimal", "2", ".01", "Enter the scale factor"));
    // Each side keeps at least one pixel, as an empty size would give a null image: 40 x 3 at 0.1
    // comes to 4 x 0 and is made 4 x 1.
    if (scale > 0)
        setSource(original.scaled((original.size() * scale).expandedTo({1, 1}), Qt::IgnoreAspectRatio,
                                  Qt::SmoothTransformation));
}

// The image is kept beside the label's pixmap because pieces are cut from it.
void frmPicCropper::setSource(const QImage& picture) {
    source = picture;
    picOriginal->setPixmap(QPixmap::fromImage(source));
    centreSource();
}

void frmPicCropper::centreSource() {
    // Spare room below zero counts as none, so a picture larger than the window starts at its top
    // left corner. For 800 x 600 in a window of 700 x 700 the spare room is 0 x 100 and the
    // picture goes to (0, 50).
    const QSize spare = (fraOriginal->size() - source.size()).expandedTo({0, 0});
    picOriginal->setGeometry({QPoint(spare.width(), spare.height()) / 2, source.size()});
}

// Serves both the picture and the scroll pad. Mouse presses, moves and releases are consumed here;
// other events go on to the widget.
bool frmPicCropper::eventFilter(QObject* watched, QEvent* event) {
    const QEvent::Type type = event->type();
    if (type != QEvent::MouseButtonPress && type != QEvent::MouseMove && type != QEvent::MouseButtonRelease)
        return false;
    const QPoint at = static_cast<QMouseEvent*>(event)->position().toPoint();
    if (type == QEvent::MouseButtonPress) pressedAt = at;
    if (watched == fraScrollPad) {
        // Moves by the step since the last event and remembers the new point. Pressed at (10, 10),
        // then at (15, 12) and (16, 12), the picture shifts by (5, 2) and then by (1, 0). A press
        // itself shifts nothing, as both points are equal.
        picOriginal->move(picOriginal->pos() + at - std::exchange(pressedAt, at));
        return true;
    }
    // QRectF makes a plain click an empty rectangle, where QRect would count both corners and give
    // one pixel. Normalizing allows drags to the left or upwards, and the cut keeps to the
    // picture: from (120, 80) to (-10, 20) on 200 x 100 gives 120 x 60 at (0, 20).
    const QRect chosen = QRectF(pressedAt, at).normalized().toRect() & source.rect();
    selection->setGeometry(chosen);
    // The band shows during the drag and disappears on release, when the piece is taken.
    selection->setVisible(type == QEvent::MouseMove);
    if (type == QEvent::MouseButtonRelease && !chosen.isEmpty()) setCropped(source.copy(chosen));
    return true;
}

// The piece

void frmPicCropper::setCropped(const QImage& picture) {
    // "Entire Image" comes here with a null image while no source is loaded; the earlier piece
    // then stays.
    if (picture.isNull()) return;
    cropped = picture;
    // Limited to the piece's own size, so a small piece is shown as it is and not blown up. Only
    // the display is scaled; "cropped" keeps its full size for saving.
    const QSize room = picCropped->contentsRect().size().boundedTo(cropped.size());
    picCropped->setPixmap(
        QPixmap::fromImage(cropped.scaled(room, Qt::KeepAspectRatio, Qt::SmoothTransformation)));
}

std::string frmPicCropper::saveInto(const std::string& folder) {
    const std::string typed = storedText(txtFileName->text().trimmed());
    // Whatever extension was typed, the piece is a bitmap: "logo.png" becomes "logo.bmp".
    std::string name = fileManager::stripExtension(typed) + ".bmp";
    fileManager::createFolder(folder);
    const std::string path = helpFolders::fileIn(folder, name);
    // The first fault that applies is the one told. The typed text is tested itself, because the
    // name is at least ".bmp" and so cannot be empty.
    const char* const fault = typed.empty()      ? "You must enter a file name."
                              : path.empty()     ? "A file cannot have this name."
                              : cropped.isNull() ? "Drag across the picture first, or press 'Entire Image'."
                                                 : nullptr;
    if (fault) tsMessageBox("", fault, "OK");
    // The question about overwriting is asked only when there is no fault, as the path may be
    // empty otherwise.
    if (fault ||
        !TsUtilities::mayOverwrite(path, "", typed + " already exists.\r\nDo you wish to overwrite it?"))
        return {};
    if (helpPictures::write(cropped, path)) return name;
    helpFolders::tellNotSaved(path);
    return {};
}

void frmPicCropper::saveCropped() {
    const std::string name = saveInto(workingCopy());
    // With nothing saved there is no answer to write, and the window stays open for another try.
    if (name.empty()) return;
    const bool exits = chkExitOnSave->isChecked();
    const std::string response =
        makeTag(name, "CROPPEDFILENAME") + "\r\n" + makeTag(exits ? "1" : "0", "EXITONSAVE");
    // Closes only once the answer is written, since the caller learns the file's name from it.
    if (helpFolders::saveOrTell(stateFile("piccropresponse.txt"), response) && exits) unload();
}
