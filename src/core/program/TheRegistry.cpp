/*
 * Opens the person's settings anew in each call, for the company, the program name and the
 * section, and does one operation there. Company and AppName choose the place for the calls that
 * follow them and move nothing already stored.
 */
#include "core/program/TheRegistry.h"

#include "core/text/text.h"
#include "platform/userSettings.h"

namespace {

std::string_view storedKey(std::string_view key) {
    return key == "*" ? std::string_view() : key;
}

}  // namespace

void TheRegistry::Company(std::string_view name) {
    company = text::trim(name);
    // A fresh object still holds the built-in name, so the default is written down in the header
    // alone. A name of blanks counts as empty too.
    if (company.empty()) company = TheRegistry().company;
}

void TheRegistry::AppName(std::string_view name) {
    appName = text::trim(name);
    if (appName.empty()) appName = TheRegistry().appName;
}

bool TheRegistry::SaveSetting(std::string_view section, std::string_view key,
                              std::string_view setting) const {
    return platform::UserSettings(company, appName, section).write(storedKey(key), setting);
}

std::string TheRegistry::GetSetting(std::string_view section, std::string_view key,
                                    std::string_view otherwise) const {
    return platform::UserSettings(company, appName, section)
        .read(storedKey(key))
        .value_or(std::string(otherwise));
}

std::vector<std::pair<std::string, std::string>> TheRegistry::GetAllSettings(std::string_view section) const {
    return platform::UserSettings(company, appName, section).readAll();
}

bool TheRegistry::DeleteSetting(std::string_view section, std::string_view key) const {
    platform::UserSettings settings(company, appName, section);
    // The test looks at the key as it was given, before "*" turns into an empty one: "*" removes
    // only the section's own value, not the section.
    return key.empty() ? settings.removeSection() : settings.remove(storedKey(key));
}
