/*
 * Drives the update and pattern download screens against a local web server, a temporary install
 * folder and a temporary folder that stands for a memory stick. A test changes `site`, which maps
 * request paths to raw HTTP responses, queues touches and expected texts on a TestFinger, and then
 * walks a screen function that the finger operates. What counts afterwards is which files lie in
 * the install folder and whether programEnd was asked to shut down. The fixture replaces global
 * program state and clears it again after each test.
 */
#include "online/updates/screen/SoftwareUpdates.h"

#include "core/files/fileManager.h"
#include "core/program/product.h"
#include "core/program/programEnd.h"
#include "core/program/sysLinks.h"
#include "core/program/versionHistory.h"
#include "online/updates/DownLoadStreamer.h"
#include "online/updates/patternSets.h"
#include "online/updates/screen/frmPatternDownloader.h"
#include "online/updates/setupSignature.h"
#include "online/updates/updateList.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "platform/http.h"
#include "support/house.h"
#include "support/installFolder.h"
#include "support/TestFinger.h"
#include "support/webServer.h"
#include "ui/messages/frmWaiting.h"
#include "ui/messages/messageBox.h"

#include <QElapsedTimer>
#include <QUrl>

#include <gmock/gmock.h>
#include <map>

namespace {

// The setup program, and what `openssl` has made of it as docs/updates.md shows.
const std::string setup = "#!/bin/sh\necho started > started.txt\n";
const std::string publicKey =
    "-----BEGIN PUBLIC KEY-----\nMCowBQYDK2VwAyEAQ4nmhoSQabP0kokdWfphwoKByWlLVpE6bjO2b+smyVg=\n-----END "
    "PUBLIC KEY-----\n";
// Covers the exact bytes of `setup` and belongs to `publicKey`, so a change to the script, even to
// its last line end, needs a new signature.
const std::string signature =
    QByteArray::fromBase64(
        "bQU26AWmda+nvBnTn0nUaLLNDNjoVP0iMyGCvfXo0RVX9qh4q05a8tnUY28BLN25mQ33sM7ktFeUVhBgzMDlDA==")
        .toStdString();

class OnlineOffers : public testing::Test {
  protected:
    OnlineOffers() {
        TsUtilities::installMessageBox();
        product::names.brandAlias = "Test Brand";
        Defines::sysLinks =
            xmiUtils::makeTag(server.url(), "UPDATESITE") + xmiUtils::makeTag(server.url(), "PATTERNFILES");
        platform::waitWindow.show = frmWaiting::open;
        SoftwareUpdates::state.drives = [this] { return std::vector<platform::Place>{{stick, "Stick"}}; };
        install();
    }
    // The drives callback holds `this`, so it must be gone before the next test.
    ~OnlineOffers() override {
        product::names = {};
        Defines::sysLinks.clear();
        SoftwareUpdates::state = {};
        programEnd::state = {};
        platform::waitWindow = {};
    }

    /// Makes this another installation, of version 3.
    void install() {
        // Only the version file is put into the new folder, so a test has to call giveKey() again
        // after install().
        folder.reset();
        folder.emplace();
        put(R"(Version\version.xml)", "<VERSION>3.0</VERSION>");
        Utils::logVersionHistory();
    }
    void put(const std::string& file, const std::string& bytes) {
        fileManager::createFolder(fileManager::getFolder(folder->path(file)));
        platform::writeFile(folder->path(file), bytes);
    }
    void giveKey() { put(R"(supt\auxfiles\updateKey.pem)", publicKey); }
    bool has(const std::string& file) const { return fileManager::fileExists(folder->path(file)); }

    // The button text joins the place in the list, the entry's first field and the file name
    // behind `Mv_`.
    static void chooseUpdate(Finger& finger) {
        finger.touch("1. Spring - Version: 3.1.exe");
        finger.touch("Yes");
    }
    // Takes the on-line route up to a refusal. The program must keep running, and no setup file
    // may stay in Updates.
    void updateOnline(std::string_view expectedMessage) {
        TestFinger finger;
        finger.touch("Update now from on-line files.");
        chooseUpdate(finger);
        finger.expectText(expectedMessage);
        finger.touch("OK");
        finger.walk(SoftwareUpdates::chooseUpdateSource);
        EXPECT_FALSE(programEnd::state.shutDownRequested) << expectedMessage;
        EXPECT_FALSE(has(R"(Updates\Mv_3.1.exe)")) << expectedMessage;
    }

    // Promises nine bytes but sends one. The server keeps this connection open, so the download
    // neither ends nor fails on its own.
    const std::string stalled = "HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\n<";
    // Keys are request paths without the leading slash, still percent-encoded; values are whole
    // responses, head included. The server reads this map, so it is declared first.
    std::map<std::string, std::string> site{
        {"UpdateMaster_02.txt",
         ok(R"(<TestBrand><0>Spring,setup/Mv_3.1.exe,RESTART</0><1>Bad,a\..\b_4.exe,RESTART</1></TestBrand>)")},
        {"setup/Mv_3.1.exe", ok(setup)},
        {"setup/Mv_3.1.exe.sig", ok(signature)}};
    WebServer server{[this](QTcpSocket& client) {
        const std::string& request = server.requests.back();
        // In `GET /setup/Mv_3.1.exe HTTP/1.1` the path starts at 5 and ` HTTP` at 21, which leaves
        // the 16 characters of the key.
        const auto page = site.find(request.substr(5, request.find(" HTTP") - 5));
        client.write(QByteArray::fromStdString(
            page != site.end() ? page->second : "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n"));
        if (page == site.end() || page->second != stalled) client.disconnectFromHost();
    }};
    QTemporaryDir stickFolder;
    const std::string stick = platform::programPath(stickFolder.path()) + '\\';
    std::optional<TemporaryInstallFolder> folder;
};

}  // namespace

TEST(UpdateVersions, allBehindTheFirstPointAreDecimals) {
    using enum SoftwareUpdates::Comparison;
    // 6.2.1 counts as 6.21, below 6.3, and 6.10 as 6.1, below 6.9, unlike a comparison part by
    // part. Text without a version gives the error for its own side.
    for (const auto& [installed, selected, expected] : {std::tuple{"6.2.1", "6.2.1.exe", same},
                                                        {"6.2.1", "6.3.exe", newer},
                                                        {"6.9", "6.10", older},
                                                        {"6", "7.exe", newer},
                                                        {"", "6.3", currentError},
                                                        {"6.2", "beta", selectedError}})
        EXPECT_EQ(SoftwareUpdates::compareVersions(installed, selected), expected)
            << installed << ' ' << selected;
}

TEST_F(OnlineOffers, aSignedUpdateGoesOverAStickToAnotherInstallation) {
    {
        TestFinger finger;
        finger.touch("Copy updates to a memory stick.");
        // The path of this entry climbs with `..`, so it must not be offered.
        finger.expectNoText("Bad");
        chooseUpdate(finger);
        finger.expectText("Ensure your memory stick");
        finger.touch("OK");
        finger.touch("Stick");
        finger.expectText("The files are now copied to the memory stick.");
        finger.touch("OK");
        finger.walk(SoftwareUpdates::chooseUpdateSource);
    }
    // The stick's folder outlives the change of installation, and the key was not needed for
    // copying, only for starting the setup program.
    install();
    giveKey();
    TestFinger finger;
    finger.touch("Update now from a memory stick.");
    finger.touch("OK");
    finger.touch("Stick");
    chooseUpdate(finger);
    finger.when([] { return programEnd::state.shutDownRequested; });
    finger.walk(SoftwareUpdates::chooseUpdateSource);
    // The script writes to a relative path, so the file shows that it ran, and that it ran in
    // Updates. It is a process of its own, hence the wait of up to 20 seconds.
    EXPECT_TRUE(platform::waitUntil([this] { return has(R"(Updates\started.txt)"); }, 20'000));
}

TEST_F(OnlineOffers, whatIsNotWhollyThePublishersIsNeverStarted) {
    updateOnline("The publisher's key is missing");
    giveKey();
    site["setup/Mv_3.1.exe"] = ok(setup + "rm everything\n");
    updateOnline("is damaged");
    // The response lacks its last five bytes, so the transfer itself fails and the signature is
    // not what refuses it.
    site["setup/Mv_3.1.exe"] = ok(setup).substr(0, ok(setup).size() - 5);
    updateOnline("Download Error");
    // Arrives whole and with a success status, yet is a web page, which gets another message than
    // a wrong signature.
    site["setup/Mv_3.1.exe"] = ok("<html>An error has occurred.</html>");
    updateOnline("did not download successfully");
    // Put back first, so that the missing signature is the only reason left to refuse.
    site["setup/Mv_3.1.exe"] = ok(setup);
    site.erase("setup/Mv_3.1.exe.sig");
    updateOnline("is not signed");
}

TEST_F(OnlineOffers, aSlowServerCanBeGivenUp) {
    site["UpdateMaster_02.txt"] = stalled;
    TestFinger update;
    update.touch("Update now from on-line files.");
    update.touch("Stop");
    update.expectText("File failed to download successfully.");
    update.touch("OK");
    update.walk(SoftwareUpdates::chooseUpdateSource);

    // Replacing the whole map drops the stalled update list. The set list now arrives, and only
    // the list of patterns inside p_slow hangs.
    site = {{"pellum/pellumsetlist.txt", ok("<iCOUNT>1</iCOUNT><0>p_slow</0>")},
            {"pellum/p_slow/patternlist.txt", stalled}};
    TestFinger patterns;
    patterns.expectText("You may obtain");
    patterns.touch("OK");
    patterns.touch("Download");
    patterns.expectText("Downloading..");
    // The first Cancel stops the download and leaves the screen open; the second closes it.
    patterns.touch("Cancel");
    patterns.expectText("Stopped");
    patterns.touch("Cancel");
    patterns.walk([] { frmPatternDownloader().showModal(); });
}

#ifdef Q_OS_UNIX
TEST_F(OnlineOffers, aPreparedStickIsRefused) {
    giveKey();
    const std::string updates = stick + R"(updates\)";
    const auto name = [&](const char* file) { return platform::realPath(updates + file); };
    // Two cases put a link to a device in place of a file, and the third a signature of 500
    // million bytes. Each has to end in the same message.
    const std::pair<const char*, std::function<void(const QString&)>> cases[] = {
        {"UpdateMaster.txt", [](const QString& file) { QFile::link(QStringLiteral("/dev/null"), file); }},
        {"Mv_3.1.exe", [](const QString& file) { QFile::link(QStringLiteral("/dev/null"), file); }},
        {"Mv_3.1.exe.sig", [](const QString& file) {
             QFile endless(file);
             EXPECT_TRUE(endless.open(QIODevice::WriteOnly) && endless.resize(500'000'000));
         }}};
    for (const auto& [replaced, replace] : cases) {
        fileManager::deleteFolder(updates, true);
        platform::writeFile(updates + "UpdateMaster.txt",
                            "<TestBrand><0>Spring,setup/Mv_3.1.exe,RESTART</0></TestBrand>");
        platform::writeFile(updates + "Mv_3.1.exe", setup);
        platform::writeFile(updates + "Mv_3.1.exe.sig", signature);
        // QFile::link does not overwrite, so the good file has to go first.
        QFile::remove(name(replaced));
        replace(name(replaced));

        TestFinger finger;
        finger.touch("Update now from a memory stick.");
        finger.touch("OK");
        finger.touch("Stick");
        // With the list itself replaced there is no entry to choose. Comparing pointers is enough,
        // as both come from `cases`.
        if (replaced != cases[0].first) chooseUpdate(finger);
        finger.expectText("The download files could not be accessed");
        finger.touch("OK");
        finger.walk(SoftwareUpdates::chooseUpdateSource);
        EXPECT_FALSE(programEnd::state.shutDownRequested) << replaced;
    }
}
#endif

TEST_F(OnlineOffers, readsALongListInOneGo) {
    std::string list = "<TestBrand>";
    // Searching the text from its start for each of so many tags would let the time grow with the
    // square of the count, which the limit below is there to catch.
    constexpr int count = 50'000;
    for (int i = 0; i < count; ++i)
        list += xmiUtils::makeTag("Spring,setup/Mv_3.1.exe,RESTART", i);
    QElapsedTimer time;
    time.start();
    EXPECT_EQ(SoftwareUpdates::readEntries(list + "</TestBrand>").size(), count);
    EXPECT_LT(time.elapsed(), 20'000);
}

TEST_F(OnlineOffers, aPatternSetArrivesWholeOrNotAtAll) {
    const auto shipped = [](const char* path) {
        return platform::readFile(platform::programPath(
            house::sourceFolder() + QStringLiteral("/resources/Patterns/") + QLatin1String(path)));
    };
    const auto pattern = shipped("Block/Garden Snail.kpf");
    // One good set stands among others that go wrong in different ways: a climbing name, a prefix
    // of the other list, a missing file, a web page instead of a list or pattern, an empty 204 and
    // a 206 with only 100 bytes. `Heart #2.kpf` is requested in encoded form, since a bare # would
    // cut off the path.
    site = {
        {"pellum/pellumsetlist.txt", ok("<iCOUNT>3</iCOUNT><0>p_good</0><1>p_/../../out</1><2>z_stray</2>")},
        {"zircal/zircalsetlist.txt", ok("<iCOUNT>6</iCOUNT><0>z_broken</0><1>z_sly</1><2>z_sorry</"
                                        "2><3>z_none</3><4>z_piece</4><5>z_page</5>")},
        {"zircal/z_none/patternlist.txt", ok("<LIST>one.kpf</LIST>")},
        {"zircal/z_none/one.kpf", "HTTP/1.1 204 No Content\r\n\r\n"},
        {"zircal/z_piece/patternlist.txt", ok("<LIST>one.kpf</LIST>")},
        {"zircal/z_piece/one.kpf",
         "HTTP/1.1 206 Partial Content\r\nContent-Length: 100\r\n\r\n" + pattern->substr(0, 100)},
        {"zircal/z_page/patternlist.txt", ok("<LIST>one.kpf</LIST>")},
        {"zircal/z_page/one.kpf", ok("<html>An error has occurred.</html>")},
        {"zircal/z_sorry/patternlist.txt", ok("<html>Sorry</html>")},
        {"pellum/p_good/patternlist.txt", ok("<LIST>snail.kpf,Heart #2.kpf,block.kpf</LIST>")},
        {"pellum/p_good/snail.kpf", ok(*pattern)},
        {"pellum/p_good/Heart%20%232.kpf", ok(*pattern)},
        {"pellum/p_good/block.kpf", ok(*shipped("Templates/Mirrored Block.kpf"))},
        {"zircal/z_broken/patternlist.txt", ok("<LIST>one.kpf,missing.kpf</LIST>")},
        {"zircal/z_broken/one.kpf", ok(*pattern)},
        {"zircal/z_sly/patternlist.txt", ok("<LIST>../one.kpf</LIST>")},
        {"zircal/one.kpf", ok(*pattern)}};
    TestFinger finger;
    finger.expectText("You may obtain");
    finger.touch("OK");
    finger.expectNoText("z_stray");
    finger.touch("Download");
    finger.expectText("z_broken");
    finger.expectText("could not be downloaded: z_broken z_sly z_sorry z_none z_piece z_page");
    finger.touch("OK");
    finger.touch("Cancel");
    finger.walk([] { frmPatternDownloader().showModal(); });

    EXPECT_EQ(platform::readFile(folder->path(R"(Patterns\Pellum Patterns\p_good\snail.kpf)")), pattern);
    EXPECT_TRUE(has(R"(Patterns\Pellum Patterns\p_good\snail.kpf.bmp)"));
    EXPECT_TRUE(has(R"(Patterns\Pellum Patterns\p_good\Heart #2.kpf)"));
    EXPECT_TRUE(has(R"(Patterns\Pellum Patterns\p_good\block.kpf.bmp)")) << "a template";
    // All six Zircal sets fail, so not even their parent folder may be left behind.
    EXPECT_FALSE(fileManager::folderExists(folder->path(R"(Patterns\Zircal Patterns)")));

    site["zircal/zircalsetlist.txt"] = ok("<html>Sorry</html>");
    EXPECT_FALSE(patternSets::loadSetLists());
}

TEST_F(OnlineOffers, aBatchOfDownloadsStaysInTheInstallFolder) {
    DownLoadStreamer downloader;
    // The command holds an address and a target file for it. A target inside the install folder is
    // answered with done, one that climbs out with dead.
    const std::string batch = "batch,|" + server.url("setup/Mv_3.1.exe");
    downloader.sendDownloadCommand(batch + ",fetched.txt");
    EXPECT_EQ(downloader.waitForBatchReply(), "done");
    EXPECT_TRUE(has("fetched.txt"));
    downloader.sendDownloadCommand(batch + R"(,..\fetched.txt)");
    EXPECT_EQ(downloader.waitForBatchReply(), "dead");
}
