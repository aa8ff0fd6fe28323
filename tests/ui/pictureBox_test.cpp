#include "ui/pictureBox.h"

#include "ui/pictureMarks.h"

#include <QTest>

#include <gtest/gtest.h>

TEST(scratch, touch) {
    PictureBox box;
    box.resize(200, 100);
    box.show();
    auto* device = QTest::createTouchDevice();
    QObject::connect(&box, &PictureBox::pressed, [](const PictureBox::Pointer& p) {
        qDebug() << "pressed" << p.x << p.y << p.pixel << p.buttons;
    });
    QObject::connect(&box, &PictureBox::moved,
                     [](const PictureBox::Pointer& p) { qDebug() << "moved" << p.x << p.y << p.buttons; });
    QObject::connect(&box, &PictureBox::released,
                     [](const PictureBox::Pointer& p) { qDebug() << "released" << p.x << p.y << p.buttons; });
    QObject::connect(&box, &PictureBox::doubleTapped,
                     [](const PictureBox::Pointer& p) { qDebug() << "double" << p.x << p.y; });
    QTest::touchEvent(&box, device).press(1, {20, 30});
    QTest::touchEvent(&box, device).move(1, {40, 30});
    QTest::touchEvent(&box, device).release(1, {40, 30});
    qDebug() << "--";
    for (int i = 0; i < 2; ++i) {
        QTest::touchEvent(&box, device).press(1, {20, 30});
        QTest::touchEvent(&box, device).release(1, {20, 30});
    }
}
