// Fetches batches of files on command, without a window. Each command has been carried out, and answered,
// when it has been sent.
#pragma once

#include <string>
#include <string_view>

class DownLoadStreamer {
  public:
    /// "test", "exit", or "batch," followed by "|address,path" for each file. Paths are below the install
    /// folder.
    void sendDownloadCommand(std::string_view command);
    void launchDownloader() { sendDownloadCommand("test"); }
    void closeDownloader() { sendDownloadCommand("exit"); }

    /// "done", "dead" when a file did not arrive, or "closed"; empty before the first command.
    const std::string& waitForBatchReply() const { return status; }
    /// The same as tagged text.
    std::string getDownLoadReply() const;

  private:
    std::string status;
};
