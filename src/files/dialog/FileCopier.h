// The work of the copy tool: chosen files with their pictures, or a folder with all that is below it. A file
// is replaced whole or not at all.
#pragma once

#include <functional>
#include <string>
#include <vector>

class FileCopier {
  public:
    /// Both folders with their backslashes.
    FileCopier(std::string sourceFolder, std::string destinationFolder);

    /// Asked before each folder, each file and each megabyte, with what is being done; false stops the work.
    std::function<bool(const std::string& status)> goOn = [](const std::string&) { return true; };

    /// These replace what is there.
    void copySelectedFiles(const std::vector<std::string>& names);
    /// Those of them that the destination has, too.
    std::vector<std::string> replacedBy(std::vector<std::string> names) const;
    enum class Existing { stay, areReplaced };
    void copyFolders(Existing existing);

    /// What could not be copied, each with the reason.
    std::vector<std::string> failed;
    bool wasStopped = false;

  private:
    bool mayGoOn(const std::string& status);
    void copyAll(const std::vector<std::string>& relativePaths);

    std::string source, destination;
};
