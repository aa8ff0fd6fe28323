// Web requests. A call returns when the answer is there, the time is up or it was stopped; meanwhile the
// screen stays alive, but takes no input.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

struct HttpRequest {
    std::string url;
    std::vector<std::pair<std::string, std::string>> headers;
    std::string body;      // for httpPost
    int timeout = 10'000;  // milliseconds without any progress
};

struct HttpAnswer {
    int status = 0;  // 0: no answer came
    std::string body;
    std::string error;  // in words, when no answer came or a file could not be kept

    bool isOk() const { return error.empty() && status >= 200 && status < 300; }
};

HttpAnswer httpGet(const HttpRequest& request);
HttpAnswer httpPost(const HttpRequest& request);

/// Told the bytes so far and in all (-1 when unknown); false stops the download.
using DownloadProgress = std::function<bool(long long received, long long total)>;

/// Fetches a file to a program path. The file appears there only when it has arrived whole.
HttpAnswer download(const HttpRequest& request, std::string_view destination,
                    const DownloadProgress& progress = {});

}  // namespace platform
