// Lets the user choose the quilting frame, at the first start and from the settings.
#pragma once

namespace Utils {

/// By its name, where the product has named frames, else by its kind. What was chosen is stored by
/// frameNames("UPDATEFILES").
void selectFrame();

}  // namespace Utils
