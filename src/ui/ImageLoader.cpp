#include "ui/ImageLoader.h"

#include "core/files/fileNames.h"
#include "core/files/pathsFile.h"
#include "ui/displayText.h"
#include "ui/PictureButton.h"
#include "ui/pictureFile.h"

#include <QIcon>
#include <QLabel>

namespace ImageLoader {

std::string basePath() {
    return fileManager::getImageFolder();
}

void loadPic(PictureButton& button, std::string_view name, bool withPressed, bool withDisabled) {
    if (name.empty()) {
        button.setPictures({});
        return;
    }
    const std::string path = basePath() + std::string(name);
    button.setProperty(missingPicture, {});
    const bool hasPicture = button.setPictures(path, withPressed ? path + "-hit" : std::string(),
                                               withDisabled ? path + "-dis" : std::string());
    if (hasPicture) return;
    const QString fileName = displayText(fileManager::getFileName(name));
    if (button.text().isEmpty()) {
        button.setText(fileName);
    } else if (button.text() == fileName) {
        return;  // lists and messages look for a picture of each caption, and few have one
    }
    button.setProperty(missingPicture, displayText(name));
}

void loadPic(QLabel& label, std::string_view name, int height) {
    const QIcon picture = sharedIcon(name.empty() ? QString() : pictureFile(basePath() + std::string(name)));
    label.setPixmap(picture.pixmap(QSize(4 * height, height), label.devicePixelRatioF()));
}

}  // namespace ImageLoader
