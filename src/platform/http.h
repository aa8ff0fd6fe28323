// Web requests. A call returns when the answer is there, nothing comes any more or it was stopped. Meanwhile
// the screen repaints and timers run; what the user does is handled afterwards. After a second a window says
// what is waited for, and can stop it. A server takes its own time, whatever clock a test has put in place.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

struct HttpRequest {
    std::string url;  // http or https
    // They reach this server only: a redirection to another one is then not followed.
    std::vector<std::pair<std::string, std::string>> headers = {};
    std::string body = {};  // for httpPost
    int timeout = 10'000;   // milliseconds of silence
    /// A longer answer has not arrived. A server can send without an end.
    long long mostBytes = 100'000'000;
};

struct HttpAnswer {
    int status = 0;     // 0: no whole answer came
    std::string body;   // whatever the status
    std::string error;  // in words, when no whole answer came or a file could not be kept

    bool isOk() const { return error.empty() && status >= 200 && status < 300; }
};

/// Told the bytes so far and in all (-1 when unknown) several times a second; false stops the transfer. With
/// it the user can act meanwhile, say on a Cancel button: show a modal window.
using TransferProgress = std::function<bool(long long received, long long total)>;

HttpAnswer httpGet(const HttpRequest& request, const TransferProgress& progress = {});
HttpAnswer httpPost(const HttpRequest& request);

/// For what nobody waits for: these return at once. `whenDone` gets the answer from the event loop, unless
/// the program has ended before.
using WhenAnswered = std::function<void(const HttpAnswer& answer)>;
void httpGetLater(const HttpRequest& request, WhenAnswered whenDone);
void httpPostLater(const HttpRequest& request, WhenAnswered whenDone);

/// Fetches a file to a program path, which the caller has confined where it came from outside. The file
/// appears there only when it has arrived whole; until then, and after a failure, the old one stays.
HttpAnswer download(const HttpRequest& request, std::string_view destination,
                    const TransferProgress& progress = {});

/// Several requests that are one wait for the person who waits: while it lives, those without a progress of
/// their own share the second, the window and its Stop, behind which none gets an answer.
class Wait {
  public:
    Wait();
    ~Wait();
    Wait(const Wait&) = delete;
    Wait& operator=(const Wait&) = delete;

  private:
    bool isOutermost;
};

/// Filled at start-up.
struct WaitWindow {
    /// Shows a modal window that calls `stop` on demand, and closes with the object returned.
    std::function<std::shared_ptr<void>(std::function<void()> stop)> show;
};
inline WaitWindow waitWindow;

}  // namespace platform
