// Asks for the kind of quilting frame. Cannot be closed before there is one.
#pragma once

#include "ui/Form.h"
#include "ui/PictureButton.h"

#include <string_view>

class QLayout;

class frmSelectFrame : public Form {
  public:
    frmSelectFrame();

    /// Otherwise it was closed, and the frame is the one it was.
    bool wasChosen = false;

  private:
    bool mayClose(Closer closer) override;
    QLayout* makeChoice(PictureButton* button, std::string_view type, std::string_view picture,
                        std::string_view note);
    void choose(std::string_view type);

    PictureButton* btnScrollFrame = new PictureButton("Fabric Scrolling Frame", this);
    PictureButton* btnHoopFrame = new PictureButton("Hoop Frame", this);
    PictureButton* btnCancel = new PictureButton("Cancel", this);
};
