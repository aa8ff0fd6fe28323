// The form in which recorded events go to the analytics service, and the way there. Its address and the
// access token are settings of the person at the machine (section "Analytics": "Endpoint" and "AccessToken"):
// nothing goes anywhere without an address.
#pragma once

#include "platform/http.h"

#include <string>
#include <string_view>

namespace analyticsService {

/// A name and its value as JSON, with whatever would end either marked.
std::string member(std::string_view name, std::string_view value);

/// The events of one or more files as a JSON array; empty when there are none.
std::string eventsToJSON(std::string_view eventLines);

/// The request that hands the events over. The token goes only where nobody can read it on the way.
platform::HttpRequest uploadRequest(const std::string& json);

bool isAccepted(const platform::HttpAnswer& answer);

}  // namespace analyticsService
