// An install folder as a machine has it that has never seen the program, or has been set up, and all that the
// program remembers of its settings forgotten.
#pragma once

#include "core/program/globalParmHolder.h"
#include "core/program/product.h"
#include "core/program/programEnd.h"
#include "core/program/settingsAction.h"
#include "machines/quiltingFrame.h"
#include "machines/SewModelHolder.h"
#include "pattern/plot/preferences.h"
#include "shell/MasterConfig.h"
#include "support/firstAnswers.h"
#include "support/house.h"
#include "support/installFolder.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/ZoneSettings.h"

#include <stdexcept>

inline void forgetSettings() {
    globalParmHolder::store.clear();
    product::names = {};
    programEnd::state = {};
    settingsAction::state = {};
    quiltingFrame::state = {};
    SewModelHolder::state = {};
    preferences::state = {};
    MasterConfig::state = {};
    ZoneMargins::state = {};
    ZoneSettings::state = {};
}

class StartFolder : public TemporaryInstallFolder {
  public:
    explicit StartFolder(const QString& nameTemplate = QDir::tempPath() + QStringLiteral("/start-XXXXXX"))
        : TemporaryInstallFolder(nameTemplate) {
        forgetSettings();
        const QString failure = house::layOut(platform::realPath(path()));
        if (!failure.isEmpty()) throw std::runtime_error(failure.toStdString());
    }
    ~StartFolder() { forgetSettings(); }

    void answerFirstQuestions() const { ::answerFirstQuestions(*this); }
};
