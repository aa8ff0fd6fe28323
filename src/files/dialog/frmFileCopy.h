// The copy tool: takes files or whole folders from one place to another, say from a memory stick to the
// patterns. The file dialog opens it.
#pragma once

#include "ui/Form.h"

#include <vector>

class ChoiceGrid;
class FolderPane;
class PictureButton;
class QLabel;
class Switch;

class frmFileCopy : public Form {
  public:
    frmFileCopy();

  private:
    bool copiesFolders() const;
    void updateListVisibility();
    bool mayCopy() const;
    void setCopying(bool isOn);
    /// While it copies, closing it stops that.
    bool mayClose(Closer closer) override;
    void copy();
    void makeNewFolder();

    FolderPane *fraSource, *fraDestination;
    ChoiceGrid* radFilFol;
    Switch* chkOverWrite;
    QLabel* lblStatus;
    PictureButton* btnStop;
    std::vector<QWidget*> idleButtons;
    bool isCopying = false, wantsToStop = false;
};
