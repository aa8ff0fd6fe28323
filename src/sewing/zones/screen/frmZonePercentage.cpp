/*
 * Lets the zone size be set as a share of the safe area and previews it. Each change in the size
 * panel is passed to ZoneMargins for storing, after which drawPreview() reads the fractions back
 * from there. The preview shows the safe area as a red box and the zone as a dashed band inside
 * it, and is drawn again on each resize.
 */
#include "sewing/zones/screen/frmZonePercentage.h"

#include "core/asking/messageBox.h"
#include "pattern/plot/plotDisplay.h"
#include "platform/files.h"
#include "sewing/zones/screen/ZoneSizePanel.h"
#include "ui/dialogLayout.h"
#include "ui/messages/labelTexts.h"
#include "ui/MyColors.h"
#include "ui/pictureBox.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"
#include "zones/model/ZoneMargins.h"

#include <QBoxLayout>
#include <QLabel>

#include <algorithm>

namespace {

/// Black and yellow in turns, along the inside of a box.
void drawDashedBand(platform::Picture& picture, const QRect& box, int dash) {
    constexpr int band = 4;
    const auto fill = [&](QRect piece, int index) {
        // The piece is cut to the box, so the last dash of a side may be shorter. With a width of
        // 50 and dashes of 18, pieces start at 0, 18 and 36, and the last is 14 wide.
        piece &= box;
        picture.fillBox(static_cast<float>(piece.left()), static_cast<float>(piece.top()),
                        static_cast<float>(piece.right()), static_cast<float>(piece.bottom()),
                        index % 2 == 0 ? MyColors::black() : MyColors::myRGB(255, 221, 0));
    };
    for (int i = 0; i * dash < box.width(); ++i) {
        fill({box.left() + i * dash, box.top(), dash, band}, i);
        // QRect::bottom() is the last row inside the box, hence the + 1: with bottom at 99 the
        // band fills rows 96 to 99.
        fill({box.left() + i * dash, box.bottom() - band + 1, dash, band}, i);
    }
    for (int i = 0; i * dash < box.height(); ++i) {
        // The index is shifted by one so that the sides start yellow where the top starts black.
        fill({box.left(), box.top() + i * dash, band, dash}, i + 1);
        fill({box.right() - band + 1, box.top() + i * dash, band, dash}, i + 1);
    }
}

}  // namespace

frmZonePercentage::frmZonePercentage()
    : Form("frmZonePercentage", "Zone Sizing"), picSafeArea(new PictureBox) {
    auto* lblInstructions = new QLabel;
    lblInstructions->setWordWrap(true);
    Utils::useLabelText(*lblInstructions, "Set Zone Size");
    picSafeArea->setFixedSize(520, 184);
    auto* sizes = new ZoneSizePanel({}, ZoneSizePanel::Rules::anyFrame, [this](MyPoint size) {
        // A failed store is reported, and the preview is drawn in either case.
        if (!ZoneMargins::setMyDefault(size.x, size.y))
            TsUtilities::tsMessageBox("", "The zone scale could not be stored:\r\n" + platform::fileError(),
                                      "OK");
        drawPreview();
    });
    auto* btnOK = new PictureButton("OK", this);
    setLook(btnOK, "primary");
    connect(btnOK, &PictureButton::clicked, this, [this] { unload(); });

    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(lblInstructions);
    page->addWidget(picSafeArea);
    page->addWidget(sizes);
    page->addLayout(answerRow({btnOK}));
}

void frmZonePercentage::drawPreview() {
    platform::Picture& picture = picSafeArea->picture();
    picture.setScaleToPixels();
    picture.cls();
    const int margin = picture.pixelHeight() / 25;
    const QRect area =
        QRect(0, 0, picture.pixelWidth(), picture.pixelHeight()).adjusted(margin, margin, -margin, -margin);
    picture.drawWidth = 2;
    picture.drawBox(static_cast<float>(area.left()), static_cast<float>(area.top()),
                    static_cast<float>(area.right()), static_cast<float>(area.bottom()), plotColours::red);
    picture.drawWidth = 1;
    // Half of the unused share goes to each side. With an area 400 wide and a fraction of 0.75,
    // that is 400 * 0.25 / 2 = 50, plus 1. The extra pixel keeps the band inside the area even at
    // a fraction of 1.
    const int dx = numbers::toInt32(area.width() * (1.0 - ZoneMargins::zCurrentH()) / 2) + 1;
    const int dy = numbers::toInt32(area.height() * (1.0 - ZoneMargins::zCurrentV()) / 2) + 1;
    // The minimum of 1 matters: with a dash of 0 the loops in drawDashedBand() would never reach
    // the end of a side.
    drawDashedBand(picture, area.adjusted(dx, dy, -dx, -dy), std::max(1, area.height() / 10));
}
