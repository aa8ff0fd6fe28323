// Addresses of web servers, as they stand in settings, links and lists from outside.
#pragma once

#include <QUrl>

#include <optional>
#include <string>
#include <string_view>

namespace platform {

/// The address when it leads to a web server, by http or https; nothing for any other text.
std::optional<QUrl> webAddress(std::string_view text);

/// The name of a file or folder as it stands in an address: "Heart%20%232.kpf".
std::string nameInAddress(std::string_view name);

}  // namespace platform
