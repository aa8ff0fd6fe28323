// Settings of the person at the machine, by section and key. The key "*" is the section's own value.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

class TheRegistry {
  public:
    /// An empty text brings the default back.
    void Company(std::string_view name);
    const std::string& Company() const { return company; }
    void AppName(std::string_view name);
    const std::string& AppName() const { return appName; }

    bool SaveSetting(std::string_view section, std::string_view key, std::string_view setting) const;
    std::string GetSetting(std::string_view section, std::string_view key, std::string_view otherwise) const;
    std::vector<std::pair<std::string, std::string>> GetAllSettings(std::string_view section) const;

    /// Without a key it deletes the whole section.
    bool DeleteSetting(std::string_view section, std::string_view key) const;

  private:
    std::string company = "Halvorn";
    std::string appName = "Morvane";
};
