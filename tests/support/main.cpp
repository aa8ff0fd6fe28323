// The main function of every test program: screens work, but nothing appears on the desktop.
#include "support/ModalWindow.h"

#include <QApplication>

#include <gmock/gmock.h>

int main(int argc, char* argv[]) {
    if (qEnvironmentVariableIsEmpty("QT_QPA_PLATFORM")) qputenv("QT_QPA_PLATFORM", "offscreen");
    QApplication application(argc, argv);
    testing::InitGoogleMock(&argc, argv);
    closeForgottenWindows();
    return RUN_ALL_TESTS();
}
