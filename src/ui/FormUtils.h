// Changes the frames of windows.
#pragma once

class QWidget;

namespace FormUtils {

/// Gives a window that had none a border to size it by, with boxes to minimise and maximise it.
void makeSizable(QWidget& window);

}  // namespace FormUtils
