#include "ui/pictureFile.h"

#include "core/text.h"
#include "platform/paths.h"

#include <QFileInfo>

#include <string>

QString pictureFile(std::string_view path) {
    if (path.empty()) return {};
    const auto endsWith = [path](std::string_view extension) {
        return path.size() >= extension.size() &&
               text::equalIgnoringCase(path.substr(path.size() - extension.size()), extension);
    };
    if (endsWith(".bmp") || endsWith(".svg")) path.remove_suffix(4);
    for (const char* extension : {".svg", ".bmp"}) {
        const std::string candidate = std::string(path) + (endsWith(".jpg") ? "" : extension);
        QString file = platform::realPath(candidate);
        if (QFileInfo(file).isFile()) return file;
    }
    return {};
}
