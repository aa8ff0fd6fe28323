#include "core/files/Defines.h"

#include "core/files/fileManager.h"

namespace Defines {

std::string getBrevantFolder() {
    std::string folder = installed(R"(Plugins\Brevant\)");
    fileManager::createFolder(folder);
    return folder;
}

}  // namespace Defines
