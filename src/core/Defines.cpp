#include "core/Defines.h"

#include "core/fileManager.h"

namespace Defines {

std::string getBrevantFolder() {
    std::string folder = installed(R"(Plugins\Brevant\)");
    fileManager::createFolder(folder);
    return folder;
}

}  // namespace Defines
