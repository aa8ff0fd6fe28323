// Shows how far a design has got on its way into the holder. It is opened by designTransfer::run().
#pragma once

#include "ui/Form.h"
#include "zones/holder/designTransfer.h"

#include <array>

class QLabel;
class QProgressBar;

class frmDesignTransfer : public Form, private designTransfer::View {
  public:
    /// Runs the loader as soon as it is on show, and closes after it.
    explicit frmDesignTransfer(designTransfer::Loader work);

  private:
    void onActivate() override;
    bool mayClose(Closer closer) override { return closer == Closer::program; }
    void showStage(std::string_view message) override;
    void showFraction(designTransfer::Bar bar, double fraction) override;

    struct Gauge {
        QLabel* caption;
        QProgressBar* bar;
        QLabel* percentage;

        void setVisible(bool isVisible) const;
    };

    designTransfer::Loader loader;
    QLabel* lblTransferProgress;
    std::array<Gauge, 2> gauges{};
};
