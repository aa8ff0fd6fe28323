#include "shell/frmMaster.h"

#include <QApplication>

int main(int argc, char* argv[]) {
    QApplication application(argc, argv);
    frmMaster master;
    master.show();
    return QApplication::exec();
}
