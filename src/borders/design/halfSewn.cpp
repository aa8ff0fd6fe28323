/*
 * Remembers, for each set of patterns, the numbers of the parts left, in one text file that holds
 * an element per set. The element's name is a hash of the pattern contents, so the same patterns
 * find their list again and changed ones start without it.
 */
#include "borders/design/halfSewn.h"

#include "borders/design/BorderDesign.h"
#include "borders/design/borderFile.h"
#include "borders/design/sewSelection.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/Sha1.h"
#include "core/text/text.h"

namespace halfSewn {

namespace {

/// The name of its element in the file.
std::string keyOf(std::string_view patternFiles) {
    // The line end after each content, even an empty one, keeps the kinds apart: "ab" and "" must
    // not hash like "a" and "b".
    std::string contents;
    for (const PatternKind kind : patternKinds)
        contents.append(xmiUtils::viewTag(patternFiles, borderFile::contentTag(kind))) += '\n';
    return Sha1::sha1String(contents);
}

std::string listFile() {
    return sewSelection::handOffFile("halfSewn.txt");
}

}  // namespace

std::vector<int> rest(std::string_view patternFiles) {
    const std::string list = fileManager::readTextFile(listFile());
    std::vector<int> parts;
    text::forEachPiece(xmiUtils::viewTag(list, keyOf(patternFiles)), ",",
                       [&](std::string_view number) { parts.push_back(numbers::toInt(number)); });
    return parts;
}

void noteRest(std::string_view patternFiles, const std::vector<int>& parts) {
    // The order counts: 3,5 and 5,3 differ, and the file is written again.
    if (parts == rest(patternFiles)) return;
    const std::string key = keyOf(patternFiles);
    // The old element goes first, so a key has one list at most, and other sets keep theirs. With
    // no parts left nothing replaces it.
    std::string list = xmiUtils::removeTag(fileManager::readTextFile(listFile()), key), numbersLeft;
    for (const int part : parts)
        numbers::append(numbersLeft.append(numbersLeft.empty() ? "" : ","), part);
    if (!parts.empty()) list += xmiUtils::makeTag(numbersLeft, key);
    borderFile::write(listFile(), list);
}

}  // namespace halfSewn
