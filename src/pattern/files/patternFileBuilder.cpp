/*
 * Nests the header's fields in tags, as one record beside a QTY of 1, and puts the password in
 * only in scrambled form.
 */
#include "pattern/files/patternFileBuilder.h"

#include "core/records/xmiUtils.h"
#include "pattern/files/Encryption.h"

namespace patternFileBuilder {

using xmiUtils::makeTag;

std::string buildHeaderText(const Header& header) {
    // An empty password still goes through the scrambler; a missing one leaves the element without
    // content.
    const std::string password = header.password ? scramblePassword(*header.password) : std::string();
    const std::string record = makeTag(header.title, "TITLE") + makeTag(header.artist, "ARTIST") +
                               makeTag(header.copyright, "COPYRIGHT") + makeTag(password, "PASSWORD");
    return makeTag(makeTag("1", "QTY") + makeTag(record, "HEADER1"), "HEADER");
}

std::string scramblePassword(std::string_view password) {
    return Encryption::scrambleText(Encryption::scrambleText(password));
}

}  // namespace patternFileBuilder
