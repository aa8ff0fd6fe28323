// What the tests of pattern dialogs start from: an empty install folder, an empty designer, and a file dialog
// in which one name after another is chosen.
#pragma once

#include "core/asking/fileDialog.h"
#include "core/files/fileManager.h"
#include "core/files/pathsFile.h"
#include "pattern/files/designs.h"
#include "support/installFolder.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"

#include <deque>
#include <gmock/gmock.h>
#include <utility>

class DesignerTest : public testing::Test, protected ArrayHandler::DesignView {
  protected:
    DesignerTest() {
        fileDialog::state = {};
        fileDialog::windows.fileAccess = [this] {
            modes.push_back(fileDialog::state.fileDialogMode);
            if (names.empty()) return;
            if (!names.front().empty()) fileDialog::state.fileDialogResult = install.path(names.front());
            names.pop_front();
        };
        ArrayHandler::state.view = this;
    }
    ~DesignerTest() override {
        fileDialog::state = {};
        fileDialog::windows = {};
    }

    void choose(std::deque<std::string> chosen) { names = std::move(chosen); }

    void redrawPattern() override {}
    void refreshBackground() override {}
    void endBoxMode() override {}
    void forgetFileName() override {}
    void showFileName(const std::string& path) override { shownName = fileManager::getFileName(path); }
    void forgetTemplate() override {}

    TemporaryInstallFolder install;
    designs::EmptyDesigner designer;
    ScriptedAnswers answers;
    std::vector<int> modes;  // in which the file dialog was opened
    std::string shownName;

  private:
    std::deque<std::string> names;
};
