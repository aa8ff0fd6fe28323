// The screen on which a full border is built from a top and a side border design, looked at and saved. The
// borders designer opens it, with its own design for both.
#pragma once

#include "borders/fullBorder/fullBorder.h"
#include "ui/Form.h"

class DesignFrame;
class QLabel;
class ZoomView;

class frmFullBorder : public Form {
  public:
    frmFullBorder();

  private:
    struct Source {
        std::optional<fullBorder::Piece> piece;
        std::string name;
        bool couldJoinByEnds = false;  // and does not yet
        QLabel* label = nullptr;
    };

    void onLoad() override;
    void chooseTopBorder();
    void chooseSideBorder();
    void readBorder(const std::string& path, std::initializer_list<Source*> sources);
    void makeFullBorder();
    void openFullBorder();
    void saveFullBorder();
    void showBorder();
    std::string warning() const;
    void drawFullBorder();

    DesignFrame* frame;
    ZoomView* picZoom;
    QLabel* lblHowToSew;
    Source top, side;
    std::optional<fullBorder> border;
    std::string openedName;  // while the border on show is not built from the two
};
