#include "ui/input/frmPluginsCombo.h"

#include "core/text.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QVBoxLayout>

namespace {

struct Tool {
    std::string_view name, caption;
};

constexpr Tool tools[] = {{"import", "Import"},
                          {"export", "Export"},
                          {"fonts", "Fonts"},
                          {"markingtool", "Marking Tool"},
                          {"cornermaker", "Corner Maker"},
                          {"pantopreview", "Pantograph Preview"}};

std::string_view captionOf(std::string_view name) {
    for (const Tool& tool : tools)
        if (text::equalIgnoringCase(tool.name, name)) return tool.caption;
    return name;
}

}  // namespace

frmPluginsCombo::frmPluginsCombo() : Form("frmPluginsCombo", "More Tools") {}

void frmPluginsCombo::setNames(std::string_view names) {
    auto* page = new QVBoxLayout(this);
    auto* lblTitle = new QLabel(windowTitle());
    setLook(lblTitle, "heading");
    page->addWidget(lblTitle);
    text::forEachPiece(names, ",", [this, page](std::string_view piece) {
        const std::string name(text::trim(piece));
        auto* button = new PictureButton(captionOf(name));
        button->tag = name;
        button->setMinimumSize(240, 56);
        ImageLoader::loadPic(*button, R"(plugins\)" + name);
        connect(button, &PictureButton::clicked, this, [this, button] {
            comboChoice = button->tag;
            unload();
        });
        page->addWidget(button);
    });
    auto* btnExit = new PictureButton("Cancel");
    connect(btnExit, &PictureButton::clicked, this, &frmPluginsCombo::unload);
    page->addSpacing(8);
    page->addWidget(btnExit, 0, Qt::AlignRight);
}
