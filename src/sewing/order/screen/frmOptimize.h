// The sewing-order editor: the sections of a pattern are turned, numbered and joined by touching them. It is
// opened through optimize.h.
#pragma once

#include "sewing/order/OrderEditor.h"
#include "ui/Form.h"

#include <functional>
#include <optional>

class DesignFrame;
class NumberField;
class Panel;
class PictureButton;
class StopCover;
class Switch;

namespace sewingOrder {
class OrderView;
}

class frmOptimize : public Form {
    Q_OBJECT

  public:
    struct Options {
        bool offersSave = false;
        bool offersHelp = true;
    };
    frmOptimize(std::vector<sewingOrder::Row> rows, Options options);

    /// Any way out but "Done" leaves it set.
    bool optCancelFlag = true;
    const sewingOrder::OrderTable& table() const { return editor.table; }

  private:
    void makeOrderPage(Panel& page);
    void makeShowPage(Panel& page);
    void onLoad() override;
    void onUnload() override;

    /// A handler that does something to the editor and shows the result.
    std::function<void()> change(std::function<void()> action);
    void showAll();
    void animateStitching();
    /// The breaks that the user wants closed. Nothing when he has stopped the walk.
    std::optional<std::vector<bool>> walkSections(const StopCover& cover);
    void saveAsPattern();
    void showTable() const;

    sewingOrder::OrderEditor editor;
    bool offersHelp;
    DesignFrame* frame;
    sewingOrder::OrderView* view;
    PictureButton* btnReset = nullptr;
    NumberField* lblSectNumber = nullptr;
    NumberField* lblAnimateSpeed = nullptr;
    Switch* chkTrimCheck = nullptr;
};
