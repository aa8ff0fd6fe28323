/*
 * Puts together a plain text report on the operating mode, the connection, the firmware, the
 * online state and the sewing machine, and can show it to the user. Each call reads the shared
 * state afresh, so the text holds for that moment. The helpers return finished pieces with their
 * own line ends, which report() simply joins in order.
 */
#include "service/status/StatusReport.h"

#include "carriage/control/CarriageLink.h"
#include "carriage/link/controllerIdentity.h"
#include "carriage/link/firmware/rvUpdate.h"
#include "core/program/KeyUtils.h"
#include "core/program/product.h"
#include "core/text/flagWords.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "machines/SewModelHolder.h"
#include "pattern/files/Encryption.h"
#include "ui/launchers.h"

namespace StatusReport {

namespace {

std::string line(std::string_view label, std::string_view value) {
    return Utils::padString(label, 25, 0, " ") + std::string(value) + "\r\n";
}

std::string heading(std::string_view title) {
    const std::string rule = std::string(51, '-') + "\r\n";
    return "\r\n" + rule + std::string(title) + "\r\n" + rule;
}

std::string_view runModeName() {
    constexpr std::string_view names[] = {"Normal", "Debug", "Simulation"};
    const int mode = Encryption::state.operatingMode;
    // The order of the names must follow the numbers of the modes. A number outside the table
    // gives an empty name instead of a read past its end.
    return mode >= 0 && mode < std::ssize(names) ? names[mode] : "";
}

std::string firmwareStatus() {
    if (!carriageLink::isOpen()) return "Not Applicable (no USB connection)";
    const std::string loaded = USBUtils::motorIdText();
    // A list that cannot be read is treated like one without a motor file: the expected name is
    // empty and nothing is compared.
    const std::string expected =
        text::upperCase(rvUpdate::readUpdateList().value_or(rvUpdate::UpdateList()).motorFirmwareFile);
    if (expected.empty()) return loaded + " (there is no firmware file to compare it with)";
    // The controller may give its name with or without the file's extension: for an expected
    // "ABC.HEX" both "abc.hex" and "abc" are current. Without a dot, substr keeps the whole name.
    const bool isCurrent = text::equalIgnoringCase(loaded, expected) ||
                           text::equalIgnoringCase(loaded, expected.substr(0, expected.rfind('.')));
    return isCurrent ? loaded + " (up to date)"
                     : "MISMATCH: Loaded FW: " + loaded + "  Expected: " + expected;
}

std::string formatSection(std::string_view title, std::string_view items) {
    std::string section = heading(title);
    // Items are parted by colons and their fields by commas: "Brand,X:Speed,5" gives two lines. An
    // item without a comma is left out, and fields after the second are dropped.
    for (const std::string_view item : text::split(items, ":"))
        if (const auto fields = text::split(item, ","); fields.size() > 1)
            section += line(fields[0], fields[1]);
    return section;
}

}  // namespace

std::string report() {
    return line("Branding", product::names.title) + line("Operating Mode", runModeName()) +
           heading("Quilt System Status") +
           line("Connection Status", Utils::formatOnOff(carriageLink::isOpen(), "O")) +
           line("Firmware:", firmwareStatus()) + heading("Internet Access") +
           line("Online Status", Utils::formatOnOff(KeyUtils::state.onlineFlag, "O")) +
           formatSection("Sewing Machine Info", SewModelHolder::MakeReport());
}

void makeStatusSummary() {
    Utils::showQuickText(report());
}

}  // namespace StatusReport
