// The bench on which a motor plate is tested and burnt in, and gets its data sheet. The home screen offers it
// while the developer switch "MASTERTOOLS" is on. While the carriage is at work, only STOP can be touched.
#pragma once

#include "service/production/ProductionRun.h"
#include "ui/Form.h"

#include <array>

class Panel;
class PictureBox;
class PictureButton;
class QLabel;
class QListWidget;
class TextBox;

class frmProductionTest : public Form, private production::TestBench {
  public:
    frmProductionTest();

  private:
    Panel* makeTestList();
    Panel* makeTools();
    void onLoad() override;
    void onResize() override { setupPathPicture({}); }
    bool mayClose(Closer closer) override;

    void work(const std::function<void()>& what);
    void runTests();
    void chooseOperator();
    void askSpeedFactor(PictureButton& lblSpeedFactor);
    void showDebugState();

    void clearBox(Box box) override;
    void addLine(Box box, std::string_view line) override;
    void highlightTest(int index) override;
    void setStatusText(std::string_view text) override;
    void setupPathPicture(std::span<const PlotLine> pattern) override;
    void drawMove(MyPoint from, MyPoint to) override;
    std::string chooseFirmwareFile() override;
    void runFirmwareLoader() override;

    production::ProductionRun run{*this};
    const std::vector<std::string> testNames = production::loadTestList();
    std::string operatorName, motorPlate;
    bool isAtWork = false;

    std::vector<QWidget*> idleControls;
    QListWidget* lstTestList;
    std::array<TextBox*, 2> boxes;
    PictureBox* picPath;
    QLabel* lblTestStatus;
    PictureButton *cmbOperator, *lblToggleDebug, *btnStop;
};
