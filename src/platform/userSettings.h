// Small settings that belong to the person at the machine, not to the program's folder: the registry
// where there is one, else a file in the person's configuration folder.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

/// One group of settings, found by company, program and section (the program's own group when that is
/// empty). Names may hold any characters, and values come back byte for byte; neither may hold a NUL. The
/// empty key is the group's own value.
class UserSettings {
  public:
    UserSettings(std::string_view company, std::string_view program, std::string_view section);

    std::optional<std::string> read(std::string_view key) const;
    std::vector<std::pair<std::string, std::string>> readAll() const;
    bool write(std::string_view key, std::string_view value);

    /// False when there was nothing to remove, too.
    bool remove(std::string_view key);
    bool removeSection();

  private:
    std::string company, program, section;
};

}  // namespace platform
