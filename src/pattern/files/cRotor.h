// The byte cipher of the exchange formats: a few pointers run round one fixed table, and what comes out
// depends on the byte before it. One new object for each file.
#pragma once

#include <array>
#include <cstdint>

class cRotor {
  public:
    static constexpr int mostRotors = 4;

    /// The last byte of the enciphered file so far; a format begins with a value of its own. encryptVal keeps
    /// it up to date for a writer. A reader must set it to each byte that it has read.
    std::uint8_t lastVal = 0;

    /// How many rotors take part.
    void nRotors(int count) { active = count; }
    /// A rotor runs through `cycle` bytes of the table from `start` on, and begins anew.
    void initRotor(int number, int start, int cycle) { rotors[number] = {start, cycle, 0}; }

    /// Both ways: what it enciphered comes back as it was.
    std::uint8_t encryptVal(std::uint8_t value);

  private:
    struct Rotor {
        int start = 0, cycle = 1, step = 0;
    };
    std::array<Rotor, mostRotors> rotors;
    int active = 0;
};
