#include "online/updates/DownLoadStreamer.h"

#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "platform/http.h"
#include "platform/paths.h"

void DownLoadStreamer::sendDownloadCommand(std::string_view command) {
    constexpr std::string_view batch = "batch,|";
    status = command == "exit" ? "closed" : "done";
    if (!command.starts_with(batch)) return;
    text::forEachPiece(command.substr(batch.size()), "|", [this](std::string_view file) {
        const std::size_t comma = file.find(',');
        const auto path = comma == file.npos
                              ? std::nullopt
                              : platform::confinedPath(platform::installFolder(), file.substr(comma + 1));
        if (!path || !platform::download({std::string(file.substr(0, comma))}, *path).isOk()) status = "dead";
    });
}

std::string DownLoadStreamer::getDownLoadReply() const {
    return status.empty() ? "timeout" : xmiUtils::makeTag(status, "STATUS");
}
