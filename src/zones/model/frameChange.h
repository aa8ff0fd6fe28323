// Changes the type of the quilting frame, and with it how large zones are and how they are sewn.
#pragma once

#include <string_view>

namespace Utils {

/// "HOOP" or "YES" for a hoop, "SCROLL" or "NO" for rails; any other word changes nothing. False when the
/// frame could not be stored.
bool setFrameType(std::string_view frame);

}  // namespace Utils
