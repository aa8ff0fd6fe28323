#include "ui/messages/frmEditMe.h"

#include "core/asking/messageBox.h"
#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/records/ListModule.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "platform/paths.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/messages/labelTexts.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QCheckBox>
#include <QComboBox>
#include <QFileDialog>
#include <QFormLayout>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QPlainTextEdit>

#include <algorithm>
#include <utility>

namespace {

const char* const colours[] = {"BLACK", "RED", "BLUE", "GREEN", "YELLOW", "WHITE"};
const char* const fonts[] = {"Microsoft Sans Serif", "Courier New"};
const char* const sizes[] = {"8", "9", "10", "11", "12", "14", "16", "18", "20", "22", "24"};
// The position in this list is what is stored as JUSTIFY, 0 to 2, so another order would change
// the meaning of files already written.
const char* const alignments[] = {"Left", "Right", "Center"};
// Proposals only: what is saved comes from txtButtons, which takes other captions too.
const char* const captions[] = {"OK",     "Yes",   "No",    "Cancel",   "Do Not Show Again",
                                "Abort",  "All",   "Close", "Continue", "Defaults",
                                "Delete", "Do No", "Done",  "Exit",     "Ignore",
                                "Insert", "Next",  "Paste", "Previous", "Reset"};

template <typename Texts>
QComboBox* makeBox(const Texts& texts) {
    auto* box = new QComboBox;
    for (const char* text : texts)
        box->addItem(displayText(text));
    return box;
}

/// The first one stands for whatever is not in the list.
void choose(QComboBox& box, const std::string& text) {
    // MatchFixedString ignores case, so "red" finds RED. A miss gives -1, which max turns into row
    // 0.
    const int index = box.findText(displayText(text), Qt::MatchFixedString);
    box.setCurrentIndex(std::max(index, 0));
}

/// A label's file with its text and font in place of the old ones. Whatever else it holds stays.
std::string labelFileWith(const DialogText& label, std::string file) {
    // The pairs refer to the strings in label and do not copy them. Their order is also the order
    // in which missing elements are appended.
    const std::pair<const char*, const std::string&> elements[] = {{"TEXT", label.message},
                                                                   {"FONTNAME", label.fontName},
                                                                   {"FONTSIZE", label.fontSize},
                                                                   {"JUSTIFY", label.justify}};
    for (const auto& [name, value] : elements) {
        // An empty result is taken to mean that the file lacks this element, which is then
        // appended. Each turn works on the file that the last one left, so an empty file ends up
        // with all four elements.
        const std::string replaced = xmiUtils::replaceTagValue(file, value, name);
        // An empty file needs no line end before its first element, and one that already ends with
        // a line end gets no second.
        const std::string separator(file.empty() || file.ends_with(text::lineEnd) ? "" : text::lineEnd);
        file = replaced.empty() ? file + separator + xmiUtils::makeTag(value, name) : replaced;
    }
    // All line ends at the tail go, including those that the old file had.
    while (file.ends_with(text::lineEnd))
        file.resize(file.size() - text::lineEnd.size());
    return file;
}

// The form is the context of the connection, so Qt drops the handler when the form is destroyed.
// That is why handlers may capture the form's this.
PictureButton* makeButton(std::string_view caption, const Form* form, auto handler) {
    auto* button = new PictureButton(caption);
    QObject::connect(button, &PictureButton::clicked, form, handler);
    return button;
}

}  // namespace

// The make functions run while the members are still being initialised, and they set pointers that
// are declared further down. A default initialiser such as "= nullptr" on one of those would wipe
// out what was just set. They must not use image either, which is constructed last; their handlers
// may, as these run later.
frmEditMe::frmEditMe()
    : Form("frmEditMe", "edit Me"), fraFiles(makeFiles()), texts(makeTexts()), looks(makeLooks()) {
    auto* page = new QVBoxLayout(this);
    auto* columns = new QHBoxLayout;
    columns->addWidget(fraFiles, 2);
    columns->addLayout(texts, 4);
    columns->addLayout(looks, 3);
    page->addLayout(columns, 1);
    auto* bottom = new QHBoxLayout;
    bottom->addStretch();
    auto* btnOK = makeButton("OK", this, [this] { accept(); });
    setLook(btnOK, "primary");
    bottom->addWidget(btnOK);
    bottom->addWidget(makeButton("Cancel", this, [this] { unload(); }));
    page->addLayout(bottom);
    setWindowState(Qt::WindowMaximized);
}

QWidget* frmEditMe::makeFiles() {
    auto* frame = new QWidget;
    auto* column = new QVBoxLayout(frame);
    column->setContentsMargins(0, 0, 0, 0);
    lstDialogs = new QListWidget;
    lstDialogs->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    connect(lstDialogs, &QListWidget::itemClicked, this,
            [this](const QListWidgetItem* item) { openDialog(item->text()); });
    txtFileName = new QLineEdit;
    txtFileName->setPlaceholderText(displayText("File Name"));
    column->addWidget(lstDialogs);
    column->addWidget(txtFileName);
    auto* buttons = new QHBoxLayout;
    buttons->addWidget(makeButton("Save", this, [this] { save(); }));
    buttons->addWidget(makeButton("Preview", this, [this] { preview(); }));
    column->addLayout(buttons);
    return frame;
}

QFormLayout* frmEditMe::makeTexts() {
    auto* fields = new QFormLayout;
    fields->addRow(displayText("Title"), txtTitle = new QLineEdit);
    fields->addRow(QString(), chkShowTitle = new QCheckBox(displayText("Show title")));
    fields->addRow(displayText("Message"), txtEdit = new QPlainTextEdit);
    // With the width hint ignored, the stretch factors of the columns decide how wide the message
    // field is.
    txtEdit->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Expanding);
    fields->addRow(displayText("Buttons"), txtButtons = new QLineEdit);
    lstButtons = new QListWidget;
    lstButtons->setFixedHeight(104);
    lstButtons->setSelectionMode(QAbstractItemView::MultiSelection);
    for (const char* caption : captions)
        lstButtons->addItem(displayText(caption));
    // Each click writes the field anew from all marked rows, in the order of the list and not of
    // the clicks: Cancel, then OK gives "OK,Cancel". Captions typed by hand are replaced by this.
    connect(lstButtons, &QListWidget::itemClicked, this, [this] {
        QStringList marked;
        for (int row = 0; row < lstButtons->count(); ++row)
            if (lstButtons->item(row)->isSelected()) marked += lstButtons->item(row)->text();
        txtButtons->setText(marked.join(u','));
    });
    fields->addRow(makeButton("Clear All", this,
                              [this] {
                                  // Clearing the selection in code is no click, so the handler
                                  // above does not run and the field has to be emptied separately.
                                  lstButtons->clearSelection();
                                  txtButtons->clear();
                              }),
                   lstButtons);
    fields->addRow(displayText("Prompt"), txtPrompt = new QLineEdit);
    fields->addRow(displayText("Replace"), txtReplace = new QLineEdit);
    return fields;
}

QFormLayout* frmEditMe::makeLooks() {
    auto* fields = new QFormLayout;
    fields->addRow(displayText("Title color"), cmbTitleColor = makeBox(colours));
    fields->addRow(displayText("Title background"), cmbTitleBackground = makeBox(colours));
    fields->addRow(displayText("Text color"), cmbTextColor = makeBox(colours));
    fields->addRow(displayText("Font"), cmbFont = makeBox(fonts));
    fields->addRow(displayText("Size"), cmbSize = makeBox(sizes));
    // Other sizes may be typed, which is why showText sets this box by its text and not through
    // choose.
    cmbSize->setEditable(true);
    fields->addRow(displayText("Justify"), cmbJustify = makeBox(alignments));
    fields->addRow(displayText("Link text"), txtLinkText = new QLineEdit);
    fields->addRow(displayText("Link address"), txtLinkURL = new QLineEdit);
    imgPic = new QLabel;
    auto* buttons = new QHBoxLayout;
    buttons->addWidget(makeButton("Choose", this, [this] { chooseImage(); }));
    buttons->addWidget(makeButton("Remove", this, [this] { showImage({}); }));
    // The function must have been filled in by the time of the click, since calling an empty
    // std::function throws.
    buttons->addWidget(makeButton("Picture Cropper", this, [] { Utils::screens.pictureCropper(); }));
    fields->addRow(displayText("Image"), buttons);
    fields->addRow(QString(), imgPic);
    return fields;
}

void frmEditMe::init(std::string_view fileName, std::string_view content, std::string_view fontParms) {
    // Only a path with "dialogfiles" in it, in upper or lower case, is a dialog's; any other name
    // is taken for a label and turned into a path by labelFile.
    isLabel = text::lowerCase(fileName).find("dialogfiles") == std::string::npos;
    editPath = isLabel ? Utils::labelFile(fileName) : std::string(fileName);
    if (!isLabel) {
        defaults = DialogText::fromFile(content);
        return;
    }
    // For a label the content is the bare text, not a tagged file. Font parameters such as
    // "Courier New,14,2" give that font in size 14, centred.
    defaults.message = content;
    defaults.fontName = ListModule::getItem(fontParms, 0, ",");
    defaults.fontSize = ListModule::getItem(fontParms, 1, ",");
    defaults.justify = ListModule::getItem(fontParms, 2, ",");
}

void frmEditMe::onLoad() {
    // An empty text counts as a file that does not exist yet, and the defaults from init take its
    // place.
    const std::string file = fileManager::readTextFile(editPath);
    if (!isLabel) {
        txtFileName->setText(displayText(fileManager::getFileName(editPath)));
        showText(file.empty() ? defaults : DialogText::fromFile(file));
        return listDialogFiles();
    }
    // A label has a text and a font, nothing else.
    fraFiles->hide();
    for (QFormLayout* fields : {texts, looks}) {
        for (int row = 0; row < fields->rowCount(); ++row) {
            // The row with the image buttons holds a layout, for which widget() is null. It
            // matches none of the four fields below and is hidden with the others.
            const QWidget* field = fields->itemAt(row, QFormLayout::FieldRole)->widget();
            fields->setRowVisible(
                row, field == txtEdit || field == cmbFont || field == cmbSize || field == cmbJustify);
        }
    }
    DialogText label = file.empty() ? defaults : DialogText::fromFile(file);
    // A label keeps its words under TEXT, whereas fromFile looks for MESSAGE. The font tags are
    // the same in both formats.
    if (!file.empty()) label.message = xmiUtils::getTag(file, "TEXT");
    showText(label);
}

void frmEditMe::showText(const DialogText& dialog) {
    txtTitle->setText(displayText(dialog.title));
    chkShowTitle->setChecked(dialog.showTitle);
    choose(*cmbTitleColor, dialog.titleColour);
    choose(*cmbTitleBackground, dialog.titleGround);
    txtEdit->setPlainText(displayText(dialog.message));
    choose(*cmbTextColor, dialog.textColour);
    txtButtons->setText(displayText(dialog.buttons));
    txtPrompt->setText(displayText(dialog.prompt));
    txtReplace->setText(displayText(dialog.placeholder));
    choose(*cmbFont, dialog.fontName);
    // The box is editable, so a size outside the list, such as 13, is kept as it is.
    cmbSize->setCurrentText(displayText(dialog.fontSize.empty() ? "12" : dialog.fontSize));
    // Clamping keeps the index valid whatever number the file holds: 7 becomes 2, centred.
    cmbJustify->setCurrentIndex(std::clamp(numbers::toInt(dialog.justify), 0, 2));
    txtLinkText->setText(displayText(dialog.linkCaption));
    txtLinkURL->setText(displayText(dialog.linkAddress));
    showImage(dialog.picture);
}

// The reverse of showText: a new field has to be added to both, or saving would drop it from a
// dialog's file.
DialogText frmEditMe::buildText() const {
    DialogText dialog;
    dialog.title = storedText(txtTitle->text());
    dialog.showTitle = chkShowTitle->isChecked();
    dialog.titleColour = storedText(cmbTitleColor->currentText());
    dialog.titleGround = storedText(cmbTitleBackground->currentText());
    // Qt separates the lines of its plain text with "\n", while the files use text::lineEnd.
    dialog.message = text::replaceAll(storedText(txtEdit->toPlainText()), "\n", text::lineEnd);
    dialog.textColour = storedText(cmbTextColor->currentText());
    dialog.buttons = storedText(txtButtons->text());
    dialog.prompt = storedText(txtPrompt->text());
    dialog.placeholder = storedText(txtReplace->text());
    dialog.fontName = storedText(cmbFont->currentText());
    dialog.fontSize = storedText(cmbSize->currentText());
    dialog.justify = numbers::toText(cmbJustify->currentIndex());
    dialog.linkCaption = storedText(txtLinkText->text());
    dialog.linkAddress = storedText(txtLinkURL->text());
    dialog.picture = image;
    return dialog;
}

void frmEditMe::showImage(const std::string& name) {
    // The label shows only the picture, so its name is kept here for buildText. An empty name
    // stands for no picture.
    image = name;
    ImageLoader::loadPic(*imgPic, name, 96);
}

void frmEditMe::chooseImage() {
    const QString folder = platform::realPath(ImageLoader::basePath() + "Embedded");
    const QString file = QFileDialog::getOpenFileName(this, QString(), folder);
    if (file.isEmpty()) return;
    // Of the path, only the last folder and the bare name are kept: "Embedded\rose.png" becomes
    // "Embedded\rose".
    const std::string path = fileManager::stripExtension(platform::programPath(file));
    showImage(fileManager::getLastFolderName(fileManager::getFolderNoSlash(path)) + "\\" +
              fileManager::getFileName(path));
}

void frmEditMe::listDialogFiles() {
    lstDialogs->clear();
    const std::string files = fileManager::getFilesByExtension(DialogText::folder(), "txt");
    text::forEachPiece(files, fileManager::listSeparator, [this](std::string_view path) {
        // The list shows names without their folder, which openDialog puts in front again.
        lstDialogs->addItem(displayText(fileManager::getFileName(path)));
    });
}

void frmEditMe::openDialog(const QString& fileName) {
    // From here on, OK writes to the file that was picked, no longer to the one from init.
    editPath = DialogText::folder() + storedText(fileName);
    txtFileName->setText(fileName);
    showText(DialogText::fromFile(fileManager::readTextFile(editPath)));
}

void frmEditMe::save() {
    const std::string name = storedText(txtFileName->text());
    if (name.empty()) return;
    // The name is typed freely, so it must first yield a path through confinedPath; without one,
    // nothing is written. After a failed write the list stays as it was.
    const auto path = platform::confinedPath(DialogText::folder(), name);
    if (!path || !write(*path)) return;
    listDialogFiles();
    // Refilling the list lost its mark. Setting the current item does not count as a click, so the
    // fields are not loaded again.
    for (QListWidgetItem* item : lstDialogs->findItems(txtFileName->text(), Qt::MatchFixedString))
        lstDialogs->setCurrentItem(item);
}

void frmEditMe::preview() {
    const std::string name = fileManager::stripExtension(storedText(txtFileName->text()));
    // The message box reads the file by its name, so the preview shows what was last saved and not
    // what stands in the fields now.
    if (!name.empty()) TsUtilities::tsMessageBox("FILE:" + name, "", "OK");
}

bool frmEditMe::write(const std::string& path) const {
    const DialogText dialog = buildText();
    // A label's file is read again just before writing, so that its other elements are carried
    // over as they are at that moment.
    const std::string file =
        isLabel ? labelFileWith(dialog, fileManager::readTextFile(path)) : dialog.toFile();
    if (fileManager::writeTextFile(path, file)) return true;
    TsUtilities::tsMessageBox("", "This could not be saved.");
    return false;
}

void frmEditMe::accept() {
    const DialogText dialog = buildText();
    // Of several placeholders joined by "," only the first is looked for, and only in the message.
    // When it is empty, find returns 0 and no question is asked.
    const std::string placeholder = ListModule::getItem(dialog.placeholder, 0, ",");
    const bool isInPlace = dialog.message.find(placeholder) != std::string::npos;
    const std::string question = "Is the replace field '" + placeholder + "' in place?";
    if (!isInPlace && TsUtilities::tsMessageBox("", question, "Yes,No") != "Yes") return;
    // Without a path there is nothing to write and the form just closes. After a failed write it
    // stays open, so the text is not lost.
    if (editPath.empty() || write(editPath)) unload();
}
