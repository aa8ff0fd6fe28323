// The help as it ships, in a folder of the test's own, with nothing remembered from the test before.
#pragma once

#include "core/program/KeyUtils.h"
#include "core/program/sysLinks.h"
#include "help/browser/Telluxproperties.h"
#include "help/documents/TelluxHandlerNew.h"
#include "help/panel/ContextHelpManager.h"
#include "help/panel/HelpPanel.h"
#include "support/house.h"
#include "support/installFolder.h"

#include <filesystem>
#include <gmock/gmock.h>

class HelpTest : public testing::Test {
  protected:
    HelpTest() { HelpPanel::manager = ContextHelpManager::doGUIcmd; }
    ~HelpTest() override {
        HelpPanel::manager = {};
        ContextHelpManager::state = {};
        ContextHelpManager::windows = {};
        TelluxHandlerNew::state = {};
        Telluxproperties::state = {};
        KeyUtils::state = {};
        Defines::sysLinks.clear();
    }

    /// What of the shipped files the help needs.
    void layOut() const {
        for (const char* part : {"/Plugins/Tellux", "/supt/auxfiles/showmore", "/supt/resources"}) {
            const QString to = platform::realPath(folder.path()) + QLatin1String(part);
            QDir().mkpath(to);
            std::filesystem::copy(
                QDir(house::sourceFolder() + QStringLiteral("/resources") + QLatin1String(part))
                    .filesystemPath(),
                QDir(to).filesystemPath(), std::filesystem::copy_options::recursive);
        }
    }

    /// With a page for each title.
    static HelpDocument documentOf(std::initializer_list<std::string_view> titles) {
        HelpDocument document;
        for (const std::string_view title : titles)
            document.pages.emplace_back().setNew(title);
        return document;
    }

    void addLocal(const std::string& name, const HelpDocument& document) const {
        folder.add(R"(Plugins\Tellux\local\)" + name + R"(\index.txt)",
                   document.sealed({"HOME", "", "ALL", "HELP"}));
    }

    static std::vector<std::string> listed(std::string_view type, std::string_view search = {}) {
        std::vector<std::string> names;
        for (const auto& document : TelluxHandlerNew::filterDisplayed(type, search))
            names.push_back(document.name);
        return names;
    }

    TemporaryInstallFolder folder;
};
