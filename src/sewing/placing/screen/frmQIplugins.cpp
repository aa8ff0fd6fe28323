#include "sewing/placing/screen/frmQIplugins.h"

#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QGridLayout>
#include <QLabel>
#include <QVBoxLayout>

namespace {

struct Tool {
    std::string_view word, picture, caption, purpose;
};

constexpr Tool tools[] = {
    {"markingtool", "MarkingTool", "Marking Tool", "Trace seams and shapes of the quilt with the needle."},
    {"fabriccomp", "fabricCompensation", "Fabric Compensation",
     "Bend the pattern to edges that are not straight."},
    {"patternnocten", "patternNocten", "Pattern Nocten", "Keep the stitches inside or outside of a shape."},
    {"endpointadjust", "AdjustEndPoints", "Adjust End Points", "Move starts and ends to meet what is sewn."},
    {"afterplacementreset", "Reset", "Reset", "Take these changes back. The placement stays."}};

}  // namespace

frmQIplugins::frmQIplugins() : Form("frmQIplugins", "After-Placement Utilities") {
    auto* entries = new QGridLayout;
    entries->setHorizontalSpacing(16);
    entries->setVerticalSpacing(8);
    int row = 0;
    for (const Tool& tool : tools) {
        auto* btnCombo = new PictureButton(tool.caption);
        ImageLoader::loadPic(*btnCombo, R"(inZircal\)" + std::string(tool.picture));
        btnCombo->isListed = true;
        btnCombo->setFixedHeight(56);
        btnCombo->setMinimumWidth(280);
        connect(btnCombo, &PictureButton::clicked, this, [this, word = tool.word] {
            pluginChoice = word;
            unload();
        });
        auto* purpose = new QLabel(displayText(tool.purpose));
        setLook(purpose, "hint");
        entries->addWidget(btnCombo, row, 0);
        entries->addWidget(purpose, row++, 1);
    }
    auto* btnExit = new PictureButton("Close");
    connect(btnExit, &PictureButton::clicked, this, &frmQIplugins::unload);

    QVBoxLayout* const page = dialogPage(*this);
    page->addLayout(entries);
    page->addLayout(answerRow({btnExit}));
}
