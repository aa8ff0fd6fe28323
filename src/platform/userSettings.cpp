/*
 * Keeps byte strings in QSettings, which knows only text and gives some characters in names a
 * meaning. Names are percent-encoded on the way in and decoded on the way out; values go through
 * Latin-1, one character for each byte. Each call of UserSettings opens a Group of its own, and
 * those that change something save before they return, so that a failure can be reported.
 */
#include "platform/userSettings.h"

#include <QSettings>

namespace platform {

namespace {

#ifdef Q_OS_WIN
constexpr auto store = QSettings::NativeFormat;
#else
constexpr auto store = QSettings::IniFormat;
#endif

// QSettings' name for the value of a group itself.
const QString ownValue = QStringLiteral(".");

/// A name without the characters that lead to another group or file.
QString storedName(std::string_view name) {
    const QByteArray bytes(name.data(), static_cast<qsizetype>(name.size()));
    // Spaces stay and dots are encoded: "a/b.c" becomes "a%2Fb%2Ec". No name can therefore become
    // ownValue, and since % itself turns into %25, none can collide with the spelling below.
    const QString stored = QString::fromLatin1(bytes.toPercentEncoding(" ", "."));
    // The registry's other name for a group's own value.
    return stored == u"Default" ? QStringLiteral("%44efault") : stored;
}

QString storedKey(std::string_view key) {
    return key.empty() ? ownValue : storedName(key);
}

std::string keyOf(const QString& stored) {
    return stored == ownValue ? std::string()
                              : QByteArray::fromPercentEncoding(stored.toLatin1()).toStdString();
}

class Group : public QSettings {
  public:
    Group(const std::string& company, const std::string& program, const std::string& section)
        : QSettings(store, UserScope, storedName(company), storedName(program)) {
        // Otherwise QSettings would also search the company-wide and system-wide settings, and
        // reading could find values that remove() cannot reach.
        setFallbacksEnabled(false);
        if (!section.empty()) beginGroup(storedName(section));
    }

    std::optional<std::string> text(const QString& key) const {
        const QVariant found = value(key);
        // A missing key gives an invalid QVariant and ends here too, as does a value stored as
        // another type, such as a number in the registry.
        if (found.typeId() != QMetaType::QString) return std::nullopt;
        return found.toString().toLatin1().toStdString();
    }

    bool save() {
        // Writes now instead of in the destructor, when nobody could ask for the status any more.
        sync();
        return status() != AccessError;
    }
};

}  // namespace

UserSettings::UserSettings(std::string_view ofCompany, std::string_view ofProgram, std::string_view inSection)
    : company(ofCompany), program(ofProgram), section(inSection) {}

std::optional<std::string> UserSettings::read(std::string_view key) const {
    return Group(company, program, section).text(storedKey(key));
}

std::vector<std::pair<std::string, std::string>> UserSettings::readAll() const {
    const Group group(company, program, section);
    std::vector<std::pair<std::string, std::string>> settings;
    for (const QString& key : group.childKeys()) {
        if (auto text = group.text(key)) settings.emplace_back(keyOf(key), std::move(*text));
    }
    return settings;
}

bool UserSettings::write(std::string_view key, std::string_view value) {
    Group group(company, program, section);
    // One character for each byte.
    group.setValue(storedKey(key), QString::fromLatin1(value.data(), static_cast<qsizetype>(value.size())));
    return group.save();
}

bool UserSettings::remove(std::string_view key) {
    Group group(company, program, section);
    if (!group.contains(storedKey(key))) return false;
    group.remove(storedKey(key));
    return group.save();
}

bool UserSettings::removeSection() {
    Group group(company, program, section);
    // Only the group's own keys go. Removing the whole group would take the groups within it as
    // well, and with an empty section those are the program's other sections.
    const QStringList keys = group.childKeys();
    for (const QString& key : keys)
        group.remove(key);
    return !keys.empty() && group.save();
}

}  // namespace platform
