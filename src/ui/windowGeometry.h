// Where windows and controls are, as the texts by which pop-up lists and viewers place themselves beside
// them.
#pragma once

#include <string>

class Form;
class QWidget;

namespace Utils {

/// "left,top,width,height" in twips, a window with its frame.
std::string getFormGeometry(const QWidget& form);

/// The same of a control, measured in what it stands in.
std::string getControlGeometry(const QWidget& control);

/// "left,top:width,height" in twips.
std::string getFormRect(const QWidget& form);

/// Whether the first loaded form of that form's name can be seen.
bool isFormVisible(const Form& form);

}  // namespace Utils
