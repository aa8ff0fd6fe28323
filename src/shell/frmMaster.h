// The first screen, open for as long as the program runs.
#pragma once

#include <QWidget>

class frmMaster : public QWidget {
  public:
    frmMaster();
};
