// Shows the notices that came over the network, one at a time, the newest first.
#pragma once

#include "ui/Form.h"
#include "ui/PictureButton.h"

#include <string>
#include <string_view>
#include <vector>

class QLabel;

class frmNotifications : public Form {
  public:
    frmNotifications();

  private:
    /// Of the notices, counted from 0.
    void showNotice(int index);

    std::vector<std::string> notices;
    int current = 0;
    std::string link;

    QLabel* lblTitle;
    QLabel* lblMessage1;
    QLabel* lblCount;
    PictureButton* lblLink = new PictureButton({}, this);
    PictureButton* btnPrev = new PictureButton("Prev", this);
    PictureButton* btnNext = new PictureButton("Next", this);
    PictureButton* btnClose = new PictureButton("Close", this);
};
