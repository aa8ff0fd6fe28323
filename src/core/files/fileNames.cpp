/*
 * Cuts paths and names at their last backslash, slash or dot and returns new texts, so that the
 * caller's text is never changed. Case is kept except in stripExtension, on which checkCancel
 * relies.
 */
#include "core/files/fileNames.h"

#include "core/text/text.h"

namespace fileManager {

namespace {

constexpr auto none = std::string_view::npos;

std::string withDot(std::string_view extension) {
    return extension.starts_with('.') ? std::string(extension) : '.' + std::string(extension);
}

}  // namespace

std::string addBackslash(std::string_view path) {
    std::string result(path);
    if (!path.empty() && !path.ends_with('\\')) result += '\\';
    return result;
}

std::string getFileName(std::string_view path) {
    // Without a backslash rfind gives npos, and adding 1 wraps it to 0, so the whole text is
    // taken. A path that ends in a backslash gives an empty name.
    return std::string(path.substr(path.rfind('\\') + 1));
}

std::string getUrlFileName(std::string_view link) {
    return std::string(link.substr(link.rfind('/') + 1));
}

std::string getFolder(std::string_view path) {
    const auto slash = path.rfind('\\');
    return std::string(slash == none ? path : path.substr(0, slash + 1));
}

std::string getFolderNoSlash(std::string_view path) {
    const auto slash = path.rfind('\\');
    return std::string(slash == none || slash == 0 ? path : path.substr(0, slash));
}

std::string getLastFolderName(std::string_view path) {
    if (path.ends_with('\\')) path.remove_suffix(1);
    const std::string name = getFileName(path);
    // "C:\" is "C:" by now, and its colon tells that only the drive letter is wanted.
    return name.find(':') == none ? name : std::string(path.substr(0, 1));
}

std::string getExtension(std::string_view path) {
    // Whichever comes last decides: in "C:\a.b\file" it is the backslash, so the dot of the folder
    // is not taken for an extension.
    const auto end = path.find_last_of(".\\");
    if (end == none || path[end] == '\\') return {};
    return std::string(path.substr(end + 1));
}

std::string stripExtension(std::string_view path) {
    const auto dot = path.rfind('.');
    // The four include the dot: ".kpf" is cut off, ".jpeg" stays.
    const bool isShort = dot != none && dot > 0 && path.size() - dot <= 4;
    return text::lowerCase(isShort ? path.substr(0, dot) : path);
}

std::string addExtension(std::string_view name, std::string_view extension) {
    const std::string ending = withDot(extension);
    std::string result(name);
    // With "kpf", "block" becomes "block.kpf", but "abcd" is no longer than ".kpf" and stays.
    if (name.size() > ending.size() && !name.ends_with(ending)) result += ending;
    return result;
}

std::string removeExtension(std::string_view name, std::string_view extension) {
    const std::string ending = withDot(extension);
    const auto found = name.find(ending);
    // Only the first find counts, and it must reach the end: "a.kpf.kpf" stays whole, as does a
    // bare ".kpf".
    const bool isEnding = found != none && found > 0 && found + ending.size() == name.size();
    return std::string(isEnding ? name.substr(0, found) : name);
}

std::string checkCancel(std::string_view path) {
    return stripExtension(getFileName(path)) == "cancel" ? "CANCEL" : "OK";
}

}  // namespace fileManager
