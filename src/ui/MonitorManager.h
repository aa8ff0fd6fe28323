// Places windows on their monitor.
#pragma once

#include <QRect>

#include <string_view>

class QWidget;

namespace MonitorManager {

/// Makes a window that is larger than its monitor fit, and centres it there. "MAX" maximises it as well;
/// "CENTER" and "CENTER FIXED" do no more. For a form that appears by itself in the middle in its own size
/// there is nothing to do.
void placeForm(QWidget& form, std::string_view mode);

/// Gives a window the size that its controls want, as far as the monitor has the room.
void fitToContents(QWidget& form);

/// For a dialog that shows a drawing or a collection: gives it the size that it has on the smallest monitor,
/// and up to a quarter more on a larger one.
void growWithMonitor(QWidget& form, QSize onSmallest);

/// At the lower edge of what it belongs to, which stays in sight above it.
void standAtFoot(QWidget& form, const QRect& behind);

/// The part of the window's monitor in which it can stand with its frame around it.
QRect room(const QWidget& form);

}  // namespace MonitorManager
