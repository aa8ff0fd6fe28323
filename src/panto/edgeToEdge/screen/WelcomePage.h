// What the edge-to-edge wizard shows first: what it is for, and the way to the video course if there is one.
#pragma once

#include <QWidget>

class PictureButton;

class WelcomePage : public QWidget {
  public:
    WelcomePage();

    PictureButton* btnWelcomeNext;
};
