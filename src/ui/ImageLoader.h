// Skins the controls of all screens from the program's picture folder.
#pragma once

#include <string>
#include <string_view>

class PictureButton;
class QLabel;

namespace ImageLoader {

/// "supt\resources\images\standard\" below the install folder.
std::string basePath();

/// The property of a button whose picture is missing, other than one named after its caption: that picture.
constexpr const char* missingPicture = "missingPicture";

/// Gives a button the picture "name" of the picture folder ("borders\help"); while it is pressed that of
/// "name-hit", while it is disabled that of "name-dis", where wanted and there. A button without a caption of
/// its own whose picture is missing shows the picture's name. An empty name takes the pictures away.
void loadPic(PictureButton& button, std::string_view name, bool withPressed = true,
             bool withDisabled = false);

/// Shows a picture as large as the label's room allows, `height` pixels at most.
void loadPic(QLabel& label, std::string_view name, int height);

}  // namespace ImageLoader
