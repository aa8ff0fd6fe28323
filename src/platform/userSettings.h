// Small settings that belong to the person at the machine, not to the program's folder: the registry
// where there is one, else a file in the home folder.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

/// One group of settings, found by company, program and section.
class UserSettings {
  public:
    UserSettings(std::string_view company, std::string_view program, std::string_view section);

    std::optional<std::string> read(std::string_view key) const;
    std::vector<std::pair<std::string, std::string>> readAll() const;
    bool write(std::string_view key, std::string_view value);
    bool remove(std::string_view key);
    bool removeSection();

  private:
    std::string company, program, section;
};

}  // namespace platform
