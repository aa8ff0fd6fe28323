/*
 * Looks up each code by its tag in an installed text file, which is read anew at every call, and
 * pads it to its fixed length.
 */
#include "carriage/link/accessCodes.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/textHelpers.h"

#include <QByteArray>

namespace accessCodes {

namespace {

std::string element(std::string_view name) {
    return xmiUtils::getTag(fileManager::readTextFile(Defines::installed(R"(supt\auxfiles\accessCodes.txt)")),
                            name);
}

}  // namespace

std::string linkGuard() {
    return Utils::padString(element("LINKGUARD"), 6, 0, " ");
}

std::string motorJumpGuard() {
    // Decoded before padding, so the length counts bytes, not digits. fromHex skips characters
    // that are not hexadecimal.
    const QByteArray bytes = QByteArray::fromHex(QByteArray::fromStdString(element("MOTORJUMPGUARD")));
    return Utils::padString(bytes.toStdString(), 5, 0, " ");
}

std::string displayJumpGuard() {
    return Utils::padString(element("DISPLAYJUMPGUARD"), 5, 0, " ");
}

}  // namespace accessCodes
