// The one place that wires the program: it hands every implementation to the floor that asks for it. The
// program makes one at its start, and so does every test that uses it whole.
#pragma once

#include <memory>

class Wiring {
  public:
    Wiring();
    /// Takes out again what lives here.
    ~Wiring();
    Wiring(const Wiring&) = delete;
    Wiring& operator=(const Wiring&) = delete;

  private:
    struct Parts;
    std::unique_ptr<Parts> parts;
};
