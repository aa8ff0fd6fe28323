#include "shell/frmMaster.h"
#include "ui/touchStyle.h"

#include <QApplication>

int main(int argc, char* argv[]) {
    QApplication application(argc, argv);
    applyTouchStyle(application);
    frmMaster master;
    master.show();
    return QApplication::exec();
}
