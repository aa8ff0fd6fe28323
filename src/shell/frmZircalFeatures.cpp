/*
 * Builds a menu with a grid of feature buttons and, below it, hints on things that are used
 * elsewhere and cannot be started here. One feature name yields the caption, the key, the picture
 * and the tutorial name, so the helpers below have to agree with whoever looks these up. A click
 * on a feature or its tutorial stores a string in a public member and then closes the window; the
 * caller reads it once showModal() has returned. Info opens its text without closing the menu.
 */
#include "shell/frmZircalFeatures.h"

#include "core/text/text.h"
#include "help/panel/frmShowMore.h"
#include "online/analytics/Analytics.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/PictureButton.h"
#include "ui/pictureFile.h"
#include "ui/touchStyle.h"

#include <QGridLayout>
#include <QLabel>
#include <QScreen>
#include <QVBoxLayout>

namespace {

constexpr std::string_view features[] = {
    "Advanced Panto",  "Borders and Corners",     "Corner Maker",     "Fonts",
    "Zircal Patterns", "Multi-Pattern Placement", "Template Designer"};
constexpr std::string_view hints[] = {"Fabric Compensation", "Pattern Nocten", "Vudaraz Uruzize"};

// Drops spaces and hyphens: "Multi-Pattern Placement" becomes "MultiPatternPlacement". The results
// must match the keys that isOffered knows and the caller looks up.
std::string keyOf(std::string_view feature) {
    return text::replaceAll(text::replaceAll(feature, " ", ""), "-", "");
}

// Tutorials go by the feature's caption, spaces included, except for this one, whose words are the
// other way round.
std::string tutorialOf(std::string_view feature) {
    return feature == "Advanced Panto" ? "Panto Advanced" : std::string(feature);
}

std::string pictureOf(std::string_view feature) {
    return R"(inZircal\)" + keyOf(feature);
}

/// For what is used from within other screens.
QWidget* makeHint(std::string_view name) {
    constexpr int pictureHeight = 44;
    auto* picture = new QLabel;
    ImageLoader::loadPic(*picture, pictureOf(name), pictureHeight);
    auto* label = new QLabel(displayText(name == "Vudaraz Uruzize" ? "Virtual Longarm" : name));
    setLook(label, "hint");
    auto* hint = new QWidget;
    auto* row = new QHBoxLayout(hint);
    row->setContentsMargins(0, 0, 0, 0);
    row->addWidget(picture);
    row->addWidget(label, 1);
    return hint;
}

}  // namespace

frmZircalFeatures::frmZircalFeatures(const HasTutorial& hasTutorial, const IsOffered& isOffered)
    : Form("frmZircalFeatures", "Zircal Feature Selection Menu") {
    constexpr int inRow = 4;
    auto* entries = new QGridLayout;
    entries->setSpacing(16);
    int place = 0;
    for (const std::string_view feature : features) {
        // A feature that is not offered does not advance place, so the ones after it move up and
        // leave no gap.
        if (isOffered && !isOffered(keyOf(feature))) continue;
        // With four in a row, place 5 lands in row 1, column 1.
        addEntry(*entries, place / inRow, place % inRow, makeFeature(feature), feature, hasTutorial);
        ++place;
    }
    auto* heading = new QLabel(displayText("Used from within other screens"));
    setLook(heading, "heading");
    // The heading's row is fixed at 2 because seven features fill rows 0 and 1 at most. There is
    // room for an eighth; a ninth would need this row and the hints' row moved down.
    entries->addWidget(heading, 2, 0, 1, inRow);
    for (int i = 0; i < static_cast<int>(std::size(hints)); ++i)
        addEntry(*entries, 3, i, makeHint(hints[i]), hints[i], hasTutorial);

    QVBoxLayout* const page = dialogPage(*this);
    constexpr int highScreen = 760;
    // On a lower screen the banner is left out to save height for the entries.
    if (screen()->availableSize().height() >= highScreen) {
        auto* picBanner = new QLabel;
        const QIcon banner =
            sharedIcon(pictureFile(ImageLoader::basePath() + R"(inZircal\zircal-features-header)"));
        picBanner->setPixmap(banner.pixmap({560, 56}, devicePixelRatioF()));
        page->addWidget(picBanner);
    }
    page->addLayout(entries);
    auto* btnClose = new PictureButton("Close");
    page->addLayout(answerRow({btnClose}));
    connect(btnClose, &PictureButton::clicked, this, &frmZircalFeatures::unload);
}

PictureButton* frmZircalFeatures::makeFeature(std::string_view name) {
    auto* button = new PictureButton(name, this);
    ImageLoader::loadPic(*button, pictureOf(name));
    button->setMinimumSize(216, 104);
    // The key is captured as a string of its own, since the click comes long after this method has
    // returned.
    connect(button, &PictureButton::clicked, this, [this, key = keyOf(name)] {
        Analytics::add("ZIRCALRUN:" + key);
        advancedFeatureChoice = key;
        unload();
    });
    return button;
}

void frmZircalFeatures::addEntry(QGridLayout& page, int row, int column, QWidget* feature,
                                 std::string_view name, const HasTutorial& hasTutorial) {
    const std::string tutorial = tutorialOf(name);
    auto* more = new QHBoxLayout;
    auto* btnInfo = new PictureButton("Info", this);
    // Neither this window nor a result is touched here, so the user comes back to the menu after
    // reading.
    connect(btnInfo, &PictureButton::clicked, this, [tutorial] {
        Analytics::add("ZIRCALINFO:" + tutorial);
        Utils::showMoreInfo(tutorial);
    });
    more->addWidget(btnInfo);
    // An empty hasTutorial counts as no tutorials, and calling it without the first test would
    // throw.
    if (hasTutorial && hasTutorial(tutorial)) {
        auto* btnShowMe = new PictureButton("Tutorial", this);
        connect(btnShowMe, &PictureButton::clicked, this, [this, tutorial] {
            Analytics::add("ZIRCALSHOW:" + tutorial);
            advancedFeatureTutorial = tutorial;
            unload();
        });
        more->addWidget(btnShowMe);
    }
    auto* entry = new QVBoxLayout;
    entry->setSpacing(8);
    entry->addWidget(feature);
    entry->addLayout(more);
    page.addLayout(entry, row, column);
}
