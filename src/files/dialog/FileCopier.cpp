#include "files/dialog/FileCopier.h"

#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/program/copyJobs.h"
#include "core/text/numbers.h"
#include "platform/paths.h"
#include "platform/stoppableCopy.h"

#include <QFileInfo>

namespace {

bool isLink(std::string_view folder) {
    // With a slash behind its name a link stands for where it leads.
    return QFileInfo(platform::realPath(folder.substr(0, folder.size() - 1))).isSymLink();
}

}  // namespace

FileCopier::FileCopier(std::string sourceFolder, std::string destinationFolder)
    : source(std::move(sourceFolder)), destination(std::move(destinationFolder)) {}

void FileCopier::copySelectedFiles(const std::vector<std::string>& names) {
    std::vector<std::string> files;
    for (const std::string& name : names) {
        files.push_back(name);
        if (fileManager::fileExists(source + name + ".bmp")) files.push_back(name + ".bmp");
    }
    copyAll(files);
}

std::vector<std::string> FileCopier::replacedBy(std::vector<std::string> names) const {
    std::erase_if(names, [this](const auto& name) { return !fileManager::fileExists(destination + name); });
    return names;
}

// All is listed before anything is made: the destination may lie below the source.
void FileCopier::copyFolders(Existing existing) {
    std::vector<std::string> folders{""}, files;
    for (std::size_t next = 0; next < folders.size(); ++next) {
        if (!mayGoOn("Scanning for files..")) return;
        const std::string folder = folders[next];
        const auto contents = fileManager::getFolderContents(source + folder);
        for (const std::string& name : contents.files)
            if (existing == Existing::areReplaced || !fileManager::fileExists(destination + folder + name))
                files.push_back(folder + name);
        for (const std::string& name : contents.leftOut)
            failed.push_back(folder + name + " (its name cannot be used here)");
        if (next > 0 && isLink(source + folder)) continue;  // it may lead back up
        for (const std::string& name : contents.folders)
            folders.push_back(folder + name + '\\');
    }
    for (const std::string& folder : folders) {
        if (!mayGoOn("Making folders..")) return;
        // One that is there already can be a link to some other place.
        const bool leadsOut = !folder.empty() && !platform::liesBelow(destination + folder, destination);
        if (!leadsOut && fileManager::createFolder(destination + folder)) continue;
        failed.push_back(destination + folder);
        if (leadsOut) std::erase_if(files, [&](const auto& file) { return file.starts_with(folder); });
    }
    copyAll(files);
}

bool FileCopier::mayGoOn(const std::string& status) {
    wasStopped = !goOn(status);
    return !wasStopped;
}

void FileCopier::copyAll(const std::vector<std::string>& relativePaths) {
    for (int number = 0; const std::string& path : relativePaths) {
        const std::string status = numbers::toText(++number) + " of " +
                                   numbers::toText(std::ssize(relativePaths)) + ": Copying " +
                                   fileManager::getFileName(path) + "..";
        const auto ask = [&] { return mayGoOn(status); };
        if (ask() && platform::copyFileWhile(source + path, destination + path, ask)) continue;
        if (wasStopped) return;
        failed.push_back(fileManager::withReason(path));
    }
}
