// The program's way to its web services: a request without a body, answered by tagged text. A service that
// has no address, or no network to it, costs no time. Also the names of the brand that the services go by.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace KeyUtils {

struct State {
    bool onlineFlag = false;  // whether the date service answered when it was last asked
};
inline State state;

/// What httpPost answers when no answer came.
inline constexpr std::string_view noAnswer = "CANNOT ACCESS INTERNET";

/// The answer, whatever the server thinks of the request; nothing for an empty address.
std::string httpPost(std::string_view address);

/// The server's date in words; empty when it does not tell.
std::string getServerDate(std::string_view address);

/// Asks the date service and waits for it: only where a person has asked to go online.
bool isInternetReachable();

/// The same for start-up, which goes on meanwhile: sets `onlineFlag` and calls `whenKnown` later.
void lookForInternet(std::function<void(bool isOnline)> whenKnown = {});

/// The server's date while `onlineFlag` is on.
std::string getCloudDate();

/// Now, in days since 30 December 1899.
double getSystemTime();

/// The text in pieces of a length, the last one shorter, with the separator between them.
std::string chunkString(std::string_view text, int length, std::string_view separator);

std::string removeBlanks(std::string_view text);

std::string getBrandName();
std::string getBrandAlias();

}  // namespace KeyUtils
