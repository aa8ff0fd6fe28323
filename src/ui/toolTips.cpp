#include "ui/toolTips.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "platform/paths.h"
#include "ui/displayText.h"
#include "ui/launchers.h"

#include <QWidget>

#include <algorithm>

using toolTips::shared;

namespace Utils {

bool getToolTipsOn() {
    if (shared.flag.empty()) {
        const std::string file = platform::installFolder() + R"(supt\auxfiles\AddToolTipFlag.txt)";
        shared.flag = xmiUtils::getTag(fileManager::readTextFile(file), "FLAG");
        // A file to edit, for whoever wants to switch them off.
        if (shared.flag.empty()) fileManager::writeTextFile(file, "<FLAG>null</FLAG>");
    }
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
