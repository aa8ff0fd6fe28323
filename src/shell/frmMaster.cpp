#include "shell/frmMaster.h"

frmMaster::frmMaster() {
    setWindowTitle(QStringLiteral("Morvane"));
}
