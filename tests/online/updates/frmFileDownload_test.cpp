/*
 * Checks that frmFileDownload::fetch replaces an existing file only with a complete and sensible
 * answer. A local server sends raw HTTP replies, and each test then compares the file on disk, the
 * return value and the questions asked.
 */
#include "online/updates/frmFileDownload.h"

#include "support/installFolder.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"
#include "support/webServer.h"

#include <gmock/gmock.h>

TEST(FileDownload, onlyAWholeFileTakesThePlaceOfTheOldOne) {
    // Besides the good answer: an error status, a body of 3 bytes where 40 were promised, and an
    // error page sent with status 200, which only its text gives away.
    const std::pair<std::string, std::string> cases[] = {
        {ok("new"), "new"},
        {"HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone", "old"},
        {"HTTP/1.1 200 OK\r\nContent-Length: 40\r\n\r\ncut", "old"},
        {ok("<p>An Error has occurred.</p>"), "old"},
    };
    for (const auto& one : cases) {
        const TemporaryInstallFolder folder({{"setup.exe", "old"}});
        const WebServer server([&one](QTcpSocket& client) {
            client.write(one.first.c_str());
            // Closing the connection ends the short answer, which would otherwise leave the client
            // waiting for 37 more bytes.
            client.disconnectFromHost();
        });
        const ScriptedAnswers answers;
        const bool isNew = one.second == "new";
        EXPECT_EQ(frmFileDownload::fetch(server.url("setup.exe"), folder.path("setup.exe")), isNew);
        EXPECT_EQ(folder.read("setup.exe"), one.second);
        EXPECT_EQ(answers.questions.size(), isNew ? 0U : 1U) << one.first;
        // A failed download must leave no partial file beside the old one.
        EXPECT_EQ(QDir(platform::realPath(folder.path())).entryList(QDir::Files).size(), 1);
    }
}

TEST(FileDownload, stopsAStalledTransferWhenAsked) {
    const TemporaryInstallFolder folder({{"setup.exe", "old"}});
    const WebServer server([](QTcpSocket& client) {
        // Sends 6 of 40 bytes and keeps the connection open, so only Cancel can end the transfer.
        client.write("HTTP/1.1 200 OK\r\nContent-Length: 40\r\n\r\nstalls");
        // Pressed from the server's side, because fetch does not return while it waits and the
        // form must already be loaded.
        press(*Form::findLoaded("frmFileDownload"), "Cancel");
    });
    const ScriptedAnswers answers({"Yes"});
    EXPECT_FALSE(frmFileDownload::fetch(server.url("setup.exe"), folder.path("setup.exe")));
    // The one question is the one that Yes confirms; a cancelled transfer brings no failure
    // message on top.
    EXPECT_EQ(answers.questions.size(), 1U);
    EXPECT_EQ(folder.read("setup.exe"), "old");
}
