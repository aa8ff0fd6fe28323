/*
 * Matches buttons with tips, builds the tips of the turning buttons, and decides whether tips are
 * on at all. The flag and the names of the cleared forms live in the shared state for the whole
 * run: getToolTipsOn reads the flag file into it on demand, clearToolTips asks that and notes the
 * form it strips, and showClearedForms lists the names.
 */
#include "ui/toolTips.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "platform/paths.h"
#include "ui/displayText.h"
#include "ui/launchers.h"

#include <QAbstractButton>

#include <algorithm>

using toolTips::shared;

namespace toolTips {

void explain(QWidget& parent, const Tips& tips) {
    for (QAbstractButton* const button : parent.findChildren<QAbstractButton*>()) {
        auto tip = tips.find(storedText(button->accessibleName()));
        // A caption "Angle: 5" is looked up as "Angle".
        if (tip == tips.end()) tip = tips.find(storedText(button->text().section(u':', 0, 0)));
        if (tip != tips.end() && button->toolTip().isEmpty()) button->setToolTip(displayText(tip->second));
    }
}

void explainAll(QWidget& parent, const std::string& tip) {
    for (QAbstractButton* const button : parent.findChildren<QAbstractButton*>())
        button->setToolTip(displayText(tip));
}

// With plus as clockwise, "+5°" gets the sentence for "5 degrees" and "clockwise", "−5°" the one
// for "counter-clockwise". Tips already under these keys are replaced. The minus is the sign
// U+2212, not a hyphen, and has to equal the one in the caption.
Tips withTurns(Tips tips, Turn plus,
               const std::function<std::string(const std::string& angle, const std::string& way)>& sentence) {
    for (const int degrees : {1, 5, 15, 45}) {
        const std::string number = numbers::toText(degrees);
        const std::string angle = number + (degrees == 1 ? " degree" : " degrees");
        for (const Turn turn : {Turn::clockwise, Turn::counterClockwise}) {
            const std::string tip =
                sentence(angle, turn == Turn::clockwise ? "clockwise" : "counter-clockwise");
            if (turn == plus)
                tips["+" + number + "°"] = tip;
            else
                tips["−" + number + "°"] = tip;
        }
    }
    return tips;
}

}  // namespace toolTips

namespace Utils {

bool getToolTipsOn() {
    // Empty means not read yet. A file without a flag is written with "null", which the next call
    // reads and which does not switch the tips off.
    if (shared.flag.empty()) {
        const std::string file = platform::installFolder() + R"(supt\auxfiles\AddToolTipFlag.txt)";
        shared.flag = xmiUtils::getTag(fileManager::readTextFile(file), "FLAG");
        // A file to edit, for whoever wants to switch them off.
        if (shared.flag.empty()) fileManager::writeTextFile(file, "<FLAG>null</FLAG>");
    }
    // Until isSimulation is set, tips are off; calling an empty std::function would throw.
    return shared.flag != "false" && shared.isSimulation && shared.isSimulation();
}

void clearToolTips(QWidget& form) {
    if (getToolTipsOn()) return;
    const std::string name = storedText(form.objectName());
    if (std::ranges::find(shared.clearedForms, name) == shared.clearedForms.end())
        shared.clearedForms.push_back(name);
    for (QWidget* control : form.findChildren<QWidget*>())
        control->setToolTip({});
}

void showClearedForms() {
    showQuickText(text::join(shared.clearedForms, text::lineEnd));
}

}  // namespace Utils
