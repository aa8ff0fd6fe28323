#include "ui/FormUtils.h"

#include <QWidget>

namespace FormUtils {

void makeSizable(QWidget& window) {
    const bool wasVisible = window.isVisible();
    window.setMaximumSize(QWIDGETSIZE_MAX, QWIDGETSIZE_MAX);
    window.setWindowFlags(Qt::Window);
    // New flags hide a window.
    if (wasVisible) window.show();
}

}  // namespace FormUtils
