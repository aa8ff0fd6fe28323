/*
 * Each test sends requests with platform::httpGet, httpPost or download to a WebServer object of
 * its own and compares the returned HttpAnswer with what that server sent. A server takes a fixed
 * answer or a function that writes to the client's socket, such as those made by slowly and cutOff
 * for pauses and broken transfers. The Download tests share a folder with an old file, which must
 * be replaced whole or stay as it was.
 */
#include "platform/http.h"

#include "platform/clock.h"
#include "support/installFolder.h"
#include "support/webServer.h"

#include <QCursor>
#include <QElapsedTimer>
#include <QTimer>
#include <QWidget>

#include <gmock/gmock.h>

#ifdef Q_OS_UNIX
#include <csignal>
#include <sys/resource.h>
#endif

namespace {

using platform::HttpAnswer;
using platform::HttpRequest;
using testing::AllOf;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

/// Sends one part after the other, with a silence before each.
WebServer::Answer slowly(std::vector<std::string> parts, int silence) {
    // The timers fire after this function has returned, so the parts are captured by value. The
    // socket is the timers' context: a part still due when the socket is destroyed is dropped. A
    // silence of 150 sends the parts after 150, 300, 450 ms and so on, and the connection stays
    // open after the last.
    return [=](QTcpSocket& client) {
        for (int i = 0; i < int(parts.size()); ++i)
            QTimer::singleShot(silence * (i + 1), &client,
                               [&client, part = parts[i]] { client.write(part.c_str()); });
    };
}

WebServer::Answer cutOff(const std::string& text) {
    // disconnectFromHost first sends what write has buffered, so the client gets the whole text
    // and then the end of the connection.
    return [text](QTcpSocket& client) {
        client.write(text.c_str());
        client.disconnectFromHost();
    };
}

// Promises 8 bytes and holds 4, so the client waits for the rest until the connection closes or
// the timeout ends it.
const std::string halfAFile = "HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf";

TEST(http, SendsTheRequestAndReturnsTheBodyWhateverTheStatus) {
    // Some servers name the letters of a text where others say how it is packed.
    WebServer server("HTTP/1.1 404 Not Found\r\nContent-Encoding: UTF-8\r\nContent-Length: 7\r\n\r\nno page");
    const std::vector<std::pair<std::string, std::string>> headers = {{"Content-Type", "application/json"}};
    for (const HttpAnswer& answer : {platform::httpPost({server.url("my file"), headers, "{}"}),
                                     platform::httpGet({server.url("my file"), headers})}) {
        // A 404 is a complete answer: status and body come through, error stays empty, and isOk
        // alone tells that it was no success.
        EXPECT_EQ(answer.status, 404);
        EXPECT_EQ(answer.body, "no page");
        EXPECT_EQ(answer.error, "");
        EXPECT_FALSE(answer.isOk());
    }
    EXPECT_THAT(server.requests, ElementsAre(AllOf(StartsWith("POST /my%20file "),
                                                   HasSubstr("\r\nContent-Type: application/json\r\n"),
                                                   EndsWith("\r\n\r\n{}")),
                                             StartsWith("GET /my%20file ")));
}

TEST(http, GoesNowhereButToWebServers) {
    for (const std::string url :
         {"", "news", "http://", "file:///etc/hostname", "data:,text", "ftp://127.0.0.1/"}) {
        EXPECT_NE(platform::httpGet({url}).error, "") << url;
        EXPECT_NE(platform::httpPost({url}).error, "") << url;
    }
}

TEST(http, AFailureIsToldInWordsThatGiveNoSecretAway) {
    // The temporary server is destroyed at the end of this statement, so only an address without a
    // listener remains.
    const std::string closedServer = WebServer("").url();
    const WebServer silent([](QTcpSocket&) {}), half(cutOff(halfAFile)), noHttp(cutOff("hello")),
        packed(cutOff("HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: 8\r\n\r\nhalf"));
    for (const std::string& url : {closedServer, silent.url(), half.url(), noHttp.url(), packed.url()}) {
        const HttpAnswer answer = platform::httpPost({url, {{"Authorization", "Bearer 1|secret"}}, "", 300});
        // This holds for half as well, although its status line with 200 was sent: a failed
        // transfer passes on neither the status nor a partial body.
        EXPECT_EQ(answer.status, 0);
        EXPECT_EQ(answer.body, "");
        EXPECT_THAT(answer.error, AllOf(Not(""), Not(HasSubstr("secret"))));
    }
}

TEST(http, OnlySilenceCountsAsTimeAndAlwaysRealTime) {
    const platform::JumpingClock clock;
    // The last part leaves after 5 * 150 = 750 ms, later than the timeout of 600, but no pause is
    // longer than 150. The request succeeds only if arriving data starts the timeout anew.
    const WebServer slow(slowly({"HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\n", "s", "l", "o", "w"}, 150));
    EXPECT_EQ(platform::httpGet({.url = slow.url(), .timeout = 600}).body, "slow");
}

TEST(http, AnAnswerWithoutAnEndIsAFailure) {
    const TemporaryInstallFolder install;
    constexpr int most = 100;
    int megabytes = 0;
    // Without a Content-Length the body ends with the connection, which this server leaves open.
    // Whenever the socket has sent all it had, another megabyte follows, until the counter reaches
    // its limit.
    const WebServer endless([&](QTcpSocket& client) {
        client.write("HTTP/1.1 200 OK\r\n\r\n");
        QObject::connect(&client, &QTcpSocket::bytesWritten, &client, [&] {
            if (client.bytesToWrite() == 0 && megabytes < most) client.write(QByteArray(1'000'000, 'x'));
            if (client.bytesToWrite() > 0) ++megabytes;
        });
    });
    const HttpRequest request{.url = endless.url(), .timeout = 60'000, .mostBytes = 3'000'000};
    EXPECT_NE(platform::httpGet(request).error, "");
    EXPECT_NE(platform::httpPost(request).error, "");
    EXPECT_NE(platform::download(request, install.path("setup.exe.sig")).error, "");
    // The counter runs on through all three requests. A value below 100 shows that they ended at
    // their 3'000'000 bytes and not because the server ran dry.
    EXPECT_LT(megabytes, most);
}

TEST(http, ALongWaitShowsItselfOnceAndCanBeStopped) {
    const WebServer silent([](QTcpSocket&) {});
    int windows = 0;
    platform::waitWindow.show = [&windows](const std::function<void()>& stop) {
        QTimer::singleShot(0, stop);
        return std::make_shared<int>(++windows);
    };
    QElapsedTimer time;
    time.start();
    {
        // One Wait spans both requests: show runs once, and the stop it triggers ends the second
        // request too, long before the timeout of a minute.
        const platform::Wait together;
        for (int request = 0; request < 2; ++request)
            EXPECT_EQ(platform::httpGet({.url = silent.url(), .timeout = 60'000}).error,
                      "The transfer was stopped.");
    }
    // The hook outlives the test, but its function refers to the local variable windows, so it is
    // taken out here.
    platform::waitWindow = {};
    EXPECT_EQ(windows, 1);
    EXPECT_LT(time.elapsed(), 20'000);
}

TEST(http, ARedirectionIsFollowedButGetsNoSecret) {
    WebServer target(ok("moved"));
    const WebServer source("HTTP/1.1 302 Found\r\nContent-Length: 4\r\nLocation: " + target.url("new") +
                           "\r\n\r\ngone");
    EXPECT_EQ(platform::httpGet({source.url()}).body, "moved");
    EXPECT_NE(platform::httpGet({source.url(), {{"Authorization", "Bearer 1|secret"}}}).error, "");
    EXPECT_THAT(target.requests, ElementsAre(StartsWith("GET /new ")));
}

TEST(http, WhatTheUserDoesMeanwhileIsHandledAfterwards) {
    struct Surface : QWidget {
        void mouseMoveEvent(QMouseEvent*) override { ++moves; }
        int moves = 0;
    } surface;
    surface.setMouseTracking(true);
    surface.resize(100, 100);
    surface.show();
    QCursor::setPos(surface.mapToGlobal(QPoint(10, 10)));
    platform::sleep(0);
    surface.moves = 0;
    // The cursor moves while the request is under way, and the 50 ms before the answer give the
    // event time to arrive. The surface must not see it before the sleep that follows the request.
    const WebServer server([&](QTcpSocket& client) {
        QCursor::setPos(surface.mapToGlobal(QPoint(50, 50)));
        slowly({ok("done")}, 50)(client);
    });
    EXPECT_EQ(platform::httpGet({server.url()}).body, "done");
    EXPECT_EQ(surface.moves, 0);
    platform::sleep(0);
    EXPECT_EQ(surface.moves, 1);
}

class Download : public testing::Test {
  protected:
    const TemporaryInstallFolder install{{R"(Updates\setup.exe)", "old"}};
    const std::string file = install.path(R"(Updates\setup.exe)");

    // Hidden files count too, so a partial download left beside setup.exe fails the check.
    void expectOnly(const std::string& bytes) const {
        EXPECT_EQ(install.read(R"(Updates\setup.exe)"), bytes);
        EXPECT_EQ(
            QDir(platform::realPath(install.path("Updates"))).entryList(QDir::Files | QDir::Hidden).size(),
            1);
    }
};

TEST_F(Download, ReplacesTheOldFileByTheWholeNewOne) {
    const std::string large(3'000'000, 'x');
    const WebServer server(ok(large));
    std::vector<std::pair<long long, long long>> progress;
    EXPECT_TRUE(platform::download({server.url()}, file, [&](long long received, long long total) {
                    progress.emplace_back(received, total);
                    return true;
                }).isOk());
    expectOnly(large);
    EXPECT_THAT(progress, testing::Contains(testing::Pair(3'000'000, 3'000'000)));
}

TEST_F(Download, LeavesTheOldFileWhenTheNewOneDoesNotArriveWhole) {
    // With "silence" the connection stays open and the timeout has to end the transfer. Without a
    // Content-Length a finished file cannot be told from a cut one, and a 204 is a success that
    // brings no file, so both must count as failures.
    const std::vector<std::pair<const char*, WebServer::Answer>> answers = {
        {"connection cut", cutOff(halfAFile)},
        {"length unknown", cutOff("HTTP/1.1 200 OK\r\n\r\nhalf")},
        {"silence", slowly({halfAFile}, 0)},
        {"no such file", cutOff("HTTP/1.1 404 Not Found\r\nContent-Length: 7\r\n\r\nno page")},
        {"nothing", cutOff("HTTP/1.1 204 No Content\r\n\r\n")},
    };
    for (const auto& [what, answer] : answers) {
        SCOPED_TRACE(what);
        const WebServer server(answer);
        const HttpAnswer result = platform::download({.url = server.url(), .timeout = 300}, file);
        EXPECT_FALSE(result.isOk());
        EXPECT_NE(result.error, "");
        expectOnly("old");
    }
}

TEST_F(Download, StopsOnDemandEvenWhenNothingComes) {
    const WebServer server(slowly({halfAFile}, 0));
    QElapsedTimer time;
    time.start();
    // Asks for the stop once the 4 bytes of "half" are in. Nothing follows them, and the timeout
    // is a minute away.
    const auto untilHalf = [](long long received, long long) { return received < 4; };
    EXPECT_FALSE(platform::download({.url = server.url(), .timeout = 60'000}, file, untilHalf).isOk());
    EXPECT_LT(time.elapsed(), 10'000);
    expectOnly("old");
}

#ifdef Q_OS_UNIX
TEST_F(Download, TellsWhenTheDiskTakesNoMore) {
    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    // Only the soft limit drops, to 100'000 bytes a file, and the body of 101'000 does not fit. As
    // the hard limit is unchanged, the old value can be set again afterwards.
    const rlimit fullDisk{100'000, before.rlim_max};
    // By default SIGXFSZ ends the process. When it is ignored, the write fails with EFBIG instead,
    // whose text is expected below.
    const auto usual = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &fullDisk);
    const WebServer server(ok(std::string(101'000, 'x')));
    const HttpAnswer answer = platform::download({server.url()}, file);
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, usual);
    EXPECT_EQ(answer.error, "File too large");
    expectOnly("old");
}
#endif

TEST_F(Download, AsksForNothingItCannotKeep) {
    WebServer server(ok("new"));
    // The folder Missing does not exist, and download has to notice this before it sends a
    // request.
    EXPECT_NE(platform::download({server.url()}, install.path(R"(Missing\setup.exe)")).error, "");
    EXPECT_TRUE(server.requests.empty());
}

}  // namespace
