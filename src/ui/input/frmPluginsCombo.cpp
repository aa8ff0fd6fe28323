/*
 * Lists tools as buttons with pictures and keeps the name of the one clicked in comboChoice.
 * setNames() looks each name up in a fixed table for its caption and picture, makes the button and
 * stores the name in its tag, from which the click takes it. Cancel leaves comboChoice empty.
 */
#include "ui/input/frmPluginsCombo.h"

#include "core/text/text.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QVBoxLayout>

namespace {

struct Tool {
    std::string_view name, caption, picture;
};

constexpr Tool tools[] = {{"import", "Import", "import"},
                          {"export", "Export", "export"},
                          {"fonts", "Fonts", R"(inZircal\fonts)"},
                          {"markingtool", "Marking Tool", R"(combos\drawing tool)"},
                          {"cornermaker", "Corner Maker", R"(inZircal\CornerMaker)"},
                          {"pantopreview", "Pantograph Preview", "pantoPrev"}};

// Capitals do not matter, and the table's spelling wins: "Fonts" comes back as "fonts". An unknown
// name serves as its own caption, has no picture, and still points into the caller's text.
Tool toolNamed(std::string_view name) {
    for (const Tool& tool : tools)
        if (text::equalIgnoringCase(tool.name, name)) return tool;
    return {name, name, {}};
}

}  // namespace

frmPluginsCombo::frmPluginsCombo() : Form("frmPluginsCombo", "More Tools") {}

void frmPluginsCombo::setNames(std::string_view names) {
    // A widget takes a single layout, so this may be called once for each form.
    auto* page = new QVBoxLayout(this);
    auto* lblTitle = new QLabel(windowTitle());
    setLook(lblTitle, "heading");
    page->addWidget(lblTitle);
    text::forEachPiece(names, ",", [this, page](std::string_view piece) {
        const Tool tool = toolNamed(text::trim(piece));
        auto* button = new PictureButton(tool.caption);
        button->tag = tool.name;
        ImageLoader::loadPic(*button, tool.picture);
        button->setFixedHeight(56);
        button->setMinimumWidth(280);
        button->isListed = true;
        connect(button, &PictureButton::clicked, this, [this, button] {
            comboChoice = button->tag;
            unload();
        });
        page->addWidget(button);
    });
    auto* btnExit = new PictureButton("Cancel");
    connect(btnExit, &PictureButton::clicked, this, &frmPluginsCombo::unload);
    page->addSpacing(8);
    page->addLayout(answerRow({btnExit}));
}
