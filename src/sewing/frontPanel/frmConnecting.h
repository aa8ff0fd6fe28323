// Stands on the screen while the sewing machine is got ready for the sewing screen.
#pragma once

#include "platform/clock.h"
#include "ui/Form.h"

class QLabel;

class frmConnecting final : public Form {
  public:
    /// Reads the sewing settings, and with `prepare` runs the start-up scripts of a machine that is
    /// connected; only then is there anything to see. False when the link is lost, or the
    /// machine says that it is not connected.
    static bool getReady(bool prepare);

    frmConnecting();

  private:
    void onActivate() override;
    bool mayClose(Closer closer) override { return closer == Closer::program; }

    QLabel* lblConnecting;
    platform::Timer tmrFlash;
    bool hasBegun = false;
    bool isAccepted = false;
};
