// Whether a setup program comes from the publisher. Its Ed25519 signature stands beside it, under the same
// name with ".sig"; the publisher's public key is a setting of the installation. See docs/updates.md.
#pragma once

#include <string>

namespace setupSignature {

/// A PEM file. None ships.
std::string publicKeyFile();

/// In bytes.
inline constexpr int length = 64;

inline std::string signatureOf(const std::string& setup) {
    return setup + ".sig";
}

enum class Verdict { genuine, noKey, notSigned, altered };
Verdict check(const std::string& setupFile);

}  // namespace setupSignature
