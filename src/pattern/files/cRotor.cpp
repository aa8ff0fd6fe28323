#include "pattern/files/cRotor.h"

#include <utility>

namespace {

using Table = std::array<std::uint8_t, 256>;

// All bytes in an order that must never change, or no file could be read any more.
constexpr Table shuffledBytes() {
    Table table{};
    for (std::size_t i = 0; i < table.size(); ++i)
        table[i] = static_cast<std::uint8_t>(i);
    std::uint32_t random = 20'011;
    for (std::size_t i = table.size() - 1; i > 0; --i) {
        random = random * 1'664'525 + 1'013'904'223;
        std::swap(table[i], table[(random >> 16) % (i + 1)]);
    }
    return table;
}
constexpr Table table = shuffledBytes();

}  // namespace

std::uint8_t cRotor::encryptVal(std::uint8_t value) {
    value ^= lastVal;
    for (int i = 0; i < active; ++i) {
        Rotor& rotor = rotors[i];
        value ^= table[(rotor.start + rotor.step) % table.size()];
        rotor.step = (rotor.step + 1) % rotor.cycle;
    }
    lastVal = value;
    return value;
}
