#include "core/files/fileHelpers.h"

#include "core/files/fileManager.h"
#include "platform/paths.h"

#include <QFileInfo>

namespace Utils {

void deleteIfEmpty(std::string_view path) {
    const QFileInfo file(platform::realPath(path));
    if (file.isFile() && file.size() == 0) fileManager::deleteFile(path, true);
}

}  // namespace Utils
