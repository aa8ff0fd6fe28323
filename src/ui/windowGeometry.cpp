/*
 * Turns a widget's frame rectangle from pixels into twips and joins the numbers as text; a form's
 * visibility is looked up among the loaded forms.
 */
#include "ui/windowGeometry.h"

#include "core/text/numbers.h"
#include "ui/Form.h"
#include "ui/twips.h"

#include <algorithm>

namespace {

// 10 and 20 pixels become "150,300".
std::string inTwips(int first, int second) {
    return numbers::toText(twipsFromPixels(first)) + "," + numbers::toText(twipsFromPixels(second));
}

}  // namespace

namespace Utils {

std::string getFormGeometry(const QWidget& form) {
    // For a child widget Qt measures this from its parent, for a window from the screen.
    const QRect place = form.frameGeometry();
    return inTwips(place.x(), place.y()) + "," + inTwips(place.width(), place.height());
}

std::string getControlGeometry(const QWidget& control) {
    return getFormGeometry(control);
}

std::string getFormRect(const QWidget& form) {
    const QRect place = form.frameGeometry();
    return inTwips(place.x(), place.y()) + ":" + inTwips(place.width(), place.height());
}

bool isFormVisible(const Form& form) {
    const auto& loaded = Form::loadedForms();
    // Compared by name, so another instance of the same name can answer for this one.
    const auto found = std::ranges::find(loaded, form.objectName(), &QObject::objectName);
    return found != loaded.end() && (*found)->isVisible();
}

}  // namespace Utils
