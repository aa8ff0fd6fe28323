// Tells how far some work has come that keeps the program busy, and lets the user stop it:
//
//     frmProgress progress("Copying");
//     for (int i = 0; progress.goOn(i, count) && i < count; ++i)
//         copyFile(i);
//
// It appears only when the work takes a while, and closes when all is done.
#pragma once

#include "ui/Form.h"
#include "ui/progressBars.h"

class PictureBox;
class QLabel;

class frmProgress : public Form {
  public:
    explicit frmProgress(std::string_view work);

    /// Asked before each piece of the work and behind the last. False when the user has stopped it.
    bool goOn(int done, int all);

  private:
    /// Closing it stops the work.
    bool mayClose(Closer closer) override;

    QLabel* lblWork;
    PictureBox* picProgress;
    MyProgressBar bar;
    qint64 nextLook;
    bool isStopped = false;
};
