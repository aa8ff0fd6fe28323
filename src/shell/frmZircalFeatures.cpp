#include "shell/frmZircalFeatures.h"

#include "core/text.h"
#include "files/Analytics.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QGridLayout>
#include <QLabel>
#include <QVBoxLayout>

namespace {

constexpr std::string_view features[] = {
    "Advanced Panto",  "Borders and Corners",     "Corner Maker",     "Fonts",
    "Zircal Patterns", "Multi-Pattern Placement", "Template Designer"};
constexpr std::string_view hints[] = {"Fabric Compensation", "Pattern Nocten", "Vudaraz Uruzize"};

std::string keyOf(std::string_view feature) {
    return text::replaceAll(text::replaceAll(feature, " ", ""), "-", "");
}

std::string tutorialOf(std::string_view feature) {
    return feature == "Advanced Panto" ? "Panto Advanced" : std::string(feature);
}

/// For what is used from within other screens.
QLabel* makeHint(std::string_view name) {
    auto* label = new QLabel(displayText(name));
    setLook(label, "hint");
    label->setWordWrap(true);
    return label;
}

}  // namespace

frmZircalFeatures::frmZircalFeatures(const HasTutorial& hasTutorial)
    : Form("frmZircalFeatures", "Zircal Feature Selection Menu") {
    constexpr int inRow = 4;
    auto* page = new QGridLayout;
    page->setSpacing(16);
    dialogPage(*this)->addLayout(page);
    for (int i = 0; i < static_cast<int>(std::size(features)); ++i)
        addEntry(*page, i / inRow, i % inRow, makeFeature(features[i]), features[i], hasTutorial);
    auto* heading = new QLabel(displayText("Used from within other screens"));
    setLook(heading, "heading");
    page->addWidget(heading, 2, 0, 1, inRow);
    for (int i = 0; i < static_cast<int>(std::size(hints)); ++i)
        addEntry(*page, 3, i, makeHint(hints[i]), hints[i], hasTutorial);
}

PictureButton* frmZircalFeatures::makeFeature(std::string_view name) {
    auto* button = new PictureButton(name, this);
    const std::string key = keyOf(name);
    ImageLoader::loadPic(*button, R"(inZircal\)" + key);
    button->setMinimumSize(200, 120);
    connect(button, &PictureButton::clicked, this, [this, key] {
        Analytics::add("ZIRCALRUN:" + key);
        advancedFeatureChoice = key;
        unload();
    });
    return button;
}

void frmZircalFeatures::addEntry(QGridLayout& page, int row, int column, QWidget* feature,
                                 std::string_view name, const HasTutorial& hasTutorial) {
    const std::string tutorial = tutorialOf(name);
    auto* entry = new QGridLayout;
    entry->addWidget(feature, 0, 0, 2, 1);
    if (Utils::screens.moreInfo) {
        auto* btnInfo = new PictureButton("Info", this);
        ImageLoader::loadPic(*btnInfo, R"(inZircal\info)");
        connect(btnInfo, &PictureButton::clicked, this, [tutorial] {
            Analytics::add("ZIRCALINFO:" + tutorial);
            Utils::showMoreInfo(tutorial);
        });
        entry->addWidget(btnInfo, 0, 1);
    }
    if (hasTutorial && hasTutorial(name)) {
        auto* btnShowMe = new PictureButton("Tutorial", this);
        ImageLoader::loadPic(*btnShowMe, R"(inZircal\tutorial)");
        connect(btnShowMe, &PictureButton::clicked, this, [this, tutorial] {
            Analytics::add("ZIRCALSHOW:" + tutorial);
            advancedFeatureTutorial = tutorial;
            unload();
        });
        entry->addWidget(btnShowMe, 1, 1);
    }
    page.addLayout(entry, row, column);
}
