#include "files/dialog/FileCopier.h"

#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/program/copyJobs.h"
#include "core/text/text.h"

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

// All is listed before anything is made: the destination may lie below the source.
void FileCopier::copyFolders(Existing existing) {
    std::vector<std::string> folders{""};
    text::forEachPiece(fileManager::getAllSubFolders(source), fileManager::listSeparator,
                       [&](std::string_view folder) {
                           folders.push_back(fileManager::addBackslash(folder.substr(source.size())));
                       });
    std::vector<std::string> files;
    for (const std::string& folder : folders)
        for (const std::string& name : fileManager::getFolderContents(source + folder).files)
            if (existing == Existing::areReplaced || !fileManager::fileExists(destination + folder + name))
                files.push_back(folder + name);

    for (const std::string& folder : folders)
        if (!fileManager::createFolder(destination + folder)) failed.push_back(destination + folder);
    copyAll(files);
}

void FileCopier::copyAll(const std::vector<std::string>& relativePaths) {
    for (int done = 0; const std::string& path : relativePaths) {
        wasStopped = !goOn(fileManager::getFileName(path), done++, static_cast<int>(relativePaths.size()));
        if (wasStopped) return;
        if (!fileManager::copyFileOver(source + path, destination + path))
            failed.push_back(fileManager::withReason(path));
    }
}
