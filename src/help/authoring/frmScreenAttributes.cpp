/*
 * Shows a sample help page built from buttons and lets the user change its fonts, colours, borders
 * and pictures. The buttons change "theme", and showTheme then redraws the whole preview from it,
 * so the widgets hold no settings of their own. A click on one of the four sample labels makes it
 * the selected one, to which the label tools apply. Themes are read and written as text, and
 * "Cancel" applies the text kept in themeText.
 */
#include "help/authoring/frmScreenAttributes.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "help/documents/helpFolders.h"
#include "help/panel/helpControls.h"
#include "platform/paths.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/panel/Panel.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QBoxLayout>
#include <QColorDialog>
#include <QFileDialog>
#include <QFontDialog>
#include <QGridLayout>
#include <QLabel>

using helpFolders::workingCopy;
using TsUtilities::tsMessageBox;

namespace {

// Indexed by the label roles of HelpTheme, so the order has to follow title, text1, text2 and
// link.
constexpr std::string_view captions[] = {"Help Screen Title", "Text Box 1 Text", "Text Box 2 Text", "Link"};

std::string themesFolder() {
    return workingCopy() + R"(themes\)";
}

/// Of the system's colours only its ground and its text are told apart.
QColor toColour(int colour, Qt::GlobalColor ofTheSystem = Qt::white) {
    // Red lies in the lowest byte, then green, then blue: 255 is pure red and 0xFF0000 pure blue.
    // A negative number stands for a colour of the system and gives the fallback, white for
    // grounds and black for text.
    return colour < 0 ? QColor(ofTheSystem) : QColor(colour & 0xFF, colour >> 8 & 0xFF, colour >> 16 & 0xFF);
}

QFont fontOf(const HelpTheme::Label& label) {
    return {displayText(label.fontName), label.fontSize, label.isBold ? QFont::Bold : QFont::Normal,
            label.isItalic};
}

QString styleOf(const HelpTheme::Label& label) {
    // The place in this list is the stored alignment, which is why the "L", "C" and "R" buttons
    // set 0, 2 and 1.
    constexpr const char* alignments[] = {"left", "right", "center"};
    return QStringLiteral(
               "color: %1; background: %2; text-align: %3; border: %4px solid black; border-radius: 0px;")
        .arg(toColour(label.foreColor, Qt::black).name(),
             label.isOpaque ? toColour(label.backColor).name() : QStringLiteral("transparent"),
             QLatin1String(alignments[label.alignment]), QString::number(label.hasBorder ? 1 : 0));
}

}  // namespace

frmScreenAttributes::frmScreenAttributes() : Form("frmScreenAttributes", "Screen Attributes") {
    auto* body = new QHBoxLayout;
    body->setSpacing(24);
    body->addWidget(makePreview());
    body->addWidget(makeTools());
    // Shared by "Open" and "Cancel", which differ only in where the theme's text comes from.
    const auto apply = [this](std::string_view text) {
        theme.applyThemeText(text);
        showTheme();
    };
    const auto openTheme = [this, apply] {
        apply(fileManager::readTextFile(helpControls::chooseFile(*this, themesFolder())));
    };
    QVBoxLayout* const page = dialogPage(*this);
    page->addLayout(body);
    page->addLayout(answerRow({helpControls::button("Open", {}, openTheme),
                               helpControls::button("Save", {}, [this] { save(); }),
                               helpControls::button("Cancel", {}, [this, apply] { apply(themeText); }),
                               helpControls::button("Exit", {}, [this] { unload(); })}));
    // Comes after both halves are built, since it writes to the preview and to the caption among
    // the tools.
    showTheme();
}

QWidget* frmScreenAttributes::makePreview() {
    fraMain = new QFrame;
    fraMain->setObjectName(QStringLiteral("fraMain"));
    fraMain->setFixedSize(600, 440);
    // Lies outside the grid and is made before the labels, so it fills the frame behind them.
    imgMain = new HelpPicture(HelpPicture::Fit::stretched, fraMain);
    imgMain->resize(fraMain->size());
    for (int role = HelpTheme::title; role <= HelpTheme::link; ++role) {
        lblAttr[role] = new QPushButton(displayText(captions[role]));
        // The width a label would like is ignored, so that a large font does not push the columns
        // out of proportion.
        lblAttr[role]->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
        connect(lblAttr[role], &QPushButton::clicked, this, [this, role] {
            // Redrawing after the selection brings the tools' caption up to date.
            selectedLabel = role;
            showTheme();
        });
    }
    lblImageFrame = new QLabel(displayText("Image"));
    lblImageFrame->setAlignment(Qt::AlignCenter);
    auto* grid = new QGridLayout(fraMain);
    grid->addWidget(lblAttr[HelpTheme::title], 0, 0, 1, 2);
    grid->addWidget(lblAttr[HelpTheme::text1], 1, 0);
    grid->addWidget(lblImageFrame, 1, 1);
    grid->addWidget(lblAttr[HelpTheme::text2], 2, 0, 1, 2);
    grid->addWidget(lblAttr[HelpTheme::link], 3, 0, 1, 2);
    // The two text rows get twice the height of the title and link rows.
    for (const int row : {0, 1, 2, 3})
        grid->setRowStretch(row, row == 1 || row == 2 ? 2 : 1);
    grid->setColumnStretch(0, 2);
    grid->setColumnStretch(1, 1);
    return fraMain;
}

QWidget* frmScreenAttributes::makeTools() {
    // Makes a button that carries out its action and then redraws the preview, so the actions
    // themselves need not. The action is copied into the button's handler because it runs long
    // after this call has ended.
    const auto change = [this](std::string_view caption, const std::function<void()>& what) {
        return helpControls::button(caption, {}, [this, what] {
            what();
            showTheme();
        });
    };
    // The inner function copies "how", as the button is clicked when this method's variables are
    // gone.
    const auto align = [&](std::string_view caption, int how) {
        return change(caption, [this, how] { selected().alignment = how; });
    };
    auto* tools = new Panel;
    tools->setFixedWidth(456);
    lblSelected = tools->add(new QLabel);
    setLook(lblSelected, "group title");
    tools->addRow({change("Font", [this] { pickFont(); }),
                   change("Text Color", [this] { pickColour(selected().foreColor); })});
    tools->addRow({change("Border", [this] { selected().hasBorder = !selected().hasBorder; }),
                   change("Background", [this] { pickBackground(); }),
                   change("Transparent", [this] { switchTransparency(); })});
    tools->addRow({align("L", 0), align("C", 2), align("R", 1)});
    // Copies the whole label, with font, colours, alignment and border, not just its text style.
    tools->add(
        change("Clone 1 to 2", [this] { theme.labels[HelpTheme::text2] = theme.labels[HelpTheme::text1]; }));
    // Picking a main colour switches the main image off, which would otherwise cover it. If the
    // colour dialog is cancelled, pickColour returns false and the image stays as it was.
    tools->addGroup("Borders")->addRow(
        {change("Main Color", [this] { theme.showsMainImage &= !pickColour(theme.mainColor); }),
         change("Main Image", [this] { pickMainImage(); }),
         change("Image Border", [this] { pickColour(theme.imageFrameColor); })});
    return tools;
}

// The one place where the theme becomes visible. It sets everything anew, so it can be called
// after any change.
void frmScreenAttributes::showTheme() {
    // The selector names the frame, so that the background is not passed on to the labels inside
    // it.
    fraMain->setStyleSheet(
        QStringLiteral("#fraMain { background: %1; }").arg(toColour(theme.mainColor).name()));
    lblImageFrame->setStyleSheet(
        QStringLiteral("background: %1;").arg(toColour(theme.imageFrameColor).name()));
    // A label's button and its settings share the same index, the role.
    for (std::size_t role = 0; role < lblAttr.size(); ++role) {
        lblAttr[role]->setStyleSheet(styleOf(theme.labels[role]));
        lblAttr[role]->setFont(fontOf(theme.labels[role]));
    }
    // The picture may lie beside the themes or in the working copy. Both are tried, and if both
    // have it, the working copy's is loaded last and stays.
    for (const std::string& folder : {themesFolder(), workingCopy()})
        if (const std::string path = helpFolders::fileIn(folder, theme.mainImage);
            fileManager::fileExists(path))
            imgMain->load(path);
    // Whether the image shows is a setting of its own, so a theme can keep the image's name while
    // its plain colour is seen.
    imgMain->setVisible(theme.showsMainImage);
    lblSelected->setText(displayText(captions[selectedLabel]));
}

// Changes the colour only when the dialog was confirmed, and returns whether it was.
bool frmScreenAttributes::pickColour(int& colour) {
    const QColor picked = QColorDialog::getColor(toColour(colour), this);
    // The reverse of toColour: 255, 128 and 0 for red, green and blue give 255 + 128 * 256 =
    // 33023. A picked colour is thus not negative and no longer one of the system's.
    if (picked.isValid()) colour = picked.red() | picked.green() << 8 | picked.blue() << 16;
    return picked.isValid();
}

void frmScreenAttributes::pickBackground() {
    // The dialog has to come first in the condition. The hint appears only if a colour was picked
    // for a label that lets the ground show through.
    if (pickColour(selected().backColor) && !selected().isOpaque)
        tsMessageBox("", "Hint: Transparency is ON, the background color will not show.", "OK");
}

void frmScreenAttributes::switchTransparency() {
    // Not every role may be transparent; HelpTheme decides which.
    if (HelpTheme::canBeTransparent(selectedLabel)) {
        selected().isOpaque = !selected().isOpaque;
    } else {
        tsMessageBox("", "This does not apply to this text box.", "OK");
    }
}

void frmScreenAttributes::pickFont() {
    bool isPicked = false;
    const QFont font = QFontDialog::getFont(&isPicked, fontOf(selected()), this);
    if (!isPicked) return;
    selected().fontName = storedText(font.family());
    // A font whose size is set in pixels reports -1 points, so the size is kept at 1 or more.
    selected().fontSize = std::max(font.pointSize(), 1);
    selected().isBold = font.bold();
    selected().isItalic = font.italic();
}

void frmScreenAttributes::pickMainImage() {
    const std::string path = helpControls::chooseFile(*this, workingCopy());
    if (path.empty()) return;
    // The theme stores the bare name, so the picture has to be in a folder where showTheme looks
    // for it.
    const std::string name = helpFolders::lastPart(path);
    fileManager::createFolder(workingCopy());
    // On failure the theme is left untouched and does not name a picture that is not there.
    if (!fileManager::copyFileIfMissing(path, workingCopy() + name))
        return helpFolders::tellNotSaved(workingCopy() + name);
    theme.mainImage = name;
    theme.showsMainImage = true;
}

void frmScreenAttributes::save() {
    themeText = theme.buildThemeText();
    // The dialog works with real paths and the rest of the program with its own, so the path is
    // converted on the way in and back again before writing.
    const QString file = QFileDialog::getSaveFileName(this, {}, platform::realPath(themesFolder()));
    // An empty name means that the dialog was cancelled, and no file is written.
    if (!file.isEmpty()) helpFolders::saveOrTell(platform::programPath(file), themeText);
}
