/*
 * Runs the help documents from site to screen layout. OnlineHelp answers web requests from the map
 * `site`; publish() puts a document and its master index there and loads that index, and the tests
 * then open the document with loadIDOC and look at what lands in the activeDoc folder. Tests spoil
 * or empty `site` after publish(), because publish() writes whole answers again. `server.requests`
 * tells whether a load went to the network, and `answers.questions` what the user was asked. The
 * tests at the end need no server: they measure a bitmap, time the parsing of many titles and
 * check page layouts.
 */
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "help/browser/HelpManager.h"
#include "help/browser/userTips.h"
#include "help/documents/helpPictures.h"
#include "help/HelpTest.h"
#include "platform/clock.h"
#include "support/Desktop.h"
#include "support/scriptedAnswers.h"
#include "support/webServer.h"

#include <QBuffer>
#include <QElapsedTimer>

using namespace TelluxHandlerNew;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

std::string jpeg() {
    QImage picture(400, 300, QImage::Format_RGB32);
    picture.fill(Qt::gray);
    QBuffer bytes;
    // QImage::save opens the closed buffer for writing by itself. The 400 by 300 size matters to
    // the tests, which reckon scaled sizes from it.
    picture.save(&bytes, "jpg");
    return bytes.data().toStdString();
}

struct OnlineHelp : HelpTest {
    OnlineHelp() {
        folder.add(R"(supt\auxfiles\setupInfo.txt)", "<BRANDING>Brand</BRANDING>");
        // Members are built before this body runs, so the server already has its address. Both
        // links lead to it, and `site` therefore serves documents and guides alike.
        Defines::sysLinks =
            xmiUtils::makeTag(server.url(), "UPDATESITE") + xmiUtils::makeTag(server.url(), "ONLINEHELP");
        KeyUtils::state.onlineFlag = true;
    }

    /// Returns its index file.
    std::string publish(const std::string& words, const std::string& moreRecords = {}) {
        // The picture is asked for at 2 by 1.5, smaller than the file itself, so that a load has
        // something to scale.
        HelpDocument document = documentOf({"My Guide"});
        ContextHelpScreen& page = document.pages[0];
        page.Text1 = words;
        page.pic = "MyGuide.jpg";
        page.imageWidth = "2";
        page.imageHeight = "1.5";
        const std::string index = document.sealed({});
        site["/tutorials/MyGuide/index.txt"] = ok(index);
        site["/tutorials/MyGuide/MyGuide.jpg"] = ok(jpeg());
        // The record carries the checksum that the sealed index itself holds, so the list and the
        // document agree until a test changes one of them. Further records must bring their own
        // numbered tags, from 1 on.
        site["/tutorials/index.txt"] = ok("<0>My Guide,HELP,|ALL|,FEATHER,FALSE,TRUE," +
                                          xmiUtils::getTag(index, "CHECKSUM") + "</0>" + moreRecords);
        await(loadMasterIndex);
        return index;
    }

    // Waits up to 30 seconds for the callback. `isDone` lives on this stack frame, so a callback
    // that came after the timeout would write to a dead variable. A failed ASSERT leaves only this
    // function; the calling test goes on.
    static void await(void (*fetch)(const std::function<void()>&)) {
        bool isDone = false;
        fetch([&] { isDone = true; });
        ASSERT_TRUE(platform::waitUntil([&] { return isDone; }, 30'000));
    }

    std::string active() const { return folder.read(R"(Plugins\Tellux\activeDoc\index.txt)"); }

    // Declared before the server, whose handler reads it: members are destroyed in reverse order,
    // so the map outlives the handler.
    std::map<std::string, std::string> site;
    WebServer server{[this](QTcpSocket& client) {
        // The second word of a request line is its path: "GET /tutorials/index.txt HTTP/1.1" gives
        // "/tutorials/index.txt". The stored strings go out as they are, so each must be a whole
        // HTTP answer with its headers.
        const auto found = site.find(std::string(text::split(server.requests.back(), " ").at(1)));
        client.write(QByteArray::fromStdString(
            found == site.end() ? "HTTP/1.1 404 No\r\nContent-Length: 0\r\n\r\n" : found->second));
        // Qt still sends what is waiting to be written before it closes the connection.
        client.disconnectFromHost();
    }};
    ScriptedAnswers answers;
};

using Documents = HelpTest;

}  // namespace

TEST_F(OnlineHelp, aDocumentIsListedFetchedCachedAndRenewed) {
    // Each further record tries one rule: Theirs is for another brand, Off has FALSE in its sixth
    // field, Short lacks fields, and Hidden has TRUE in its fifth, which keeps it out of "help"
    // but not out of "ALL". The brand |BRAND| fits "Brand" from setupInfo.txt whatever the case.
    publish("first",
            "<1>Theirs,HELP,|OTHER|,,FALSE,TRUE,0</1><2>Off,HELP,|ALL|,,FALSE,FALSE,0</2><3>Short</3>"
            "<4>Hidden,HELP,|BRAND|,,TRUE,TRUE,0</4>");
    EXPECT_THAT(listed("help"), ElementsAre("My Guide"));
    EXPECT_THAT(listed("ALL"), ElementsAre("My Guide", "Hidden"));
    EXPECT_THAT(listed("ALL", " feath  tellux"), ElementsAre("My Guide"));
    // The thumbnail keeps the proportions: 400 by 300 at a width of 116 gives a height of 300 *
    // 116 / 400 = 87.
    EXPECT_EQ(helpPictures::read(listThumbnail("My Guide")).size(), QSize(116, 87));

    ASSERT_TRUE(loadIDOC("My Guide"));
    EXPECT_THAT(active(), HasSubstr("first"));
    // The picture is scaled to 96 pixels a unit: 2 * 96 = 192 and 1.5 * 96 = 144.
    EXPECT_EQ(helpPictures::read(getFolderpath("ACTIVEDOC") + "MyGuide.jpg").size(), QSize(192, 144));

    server.requests.clear();
    // With the state in memory gone and no request made, the second load can only have used files
    // on disk.
    state = {};
    EXPECT_TRUE(isWizardAvailable("my guide"));
    EXPECT_TRUE(loadIDOC("My Guide"));
    EXPECT_THAT(server.requests, testing::IsEmpty());

    publish("second");
    EXPECT_TRUE(loadIDOC("My Guide"));
    EXPECT_THAT(active(), HasSubstr("second"));
    EXPECT_THAT(answers.questions, testing::IsEmpty());
}

TEST_F(OnlineHelp, whatArrivesDamagedChangesNothing) {
    publish("first");
    ASSERT_TRUE(loadIDOC("My Guide"));
    const std::string before = active();
    // The cut falls at the end of the answer, so the status line and headers still arrive whole.
    const auto cutOff = [](std::string& answer) { answer.resize(answer.size() - 20); };
    const std::function<void()> mishaps[] = {
        [&] { cutOff(site["/tutorials/MyGuide/index.txt"]); },
        [&] { cutOff(site["/tutorials/MyGuide/MyGuide.jpg"]); },
        [&] {
            // The replacement is as long as the original, so the length gives nothing away and
            // only the content can betray the change.
            site["/tutorials/MyGuide/index.txt"] =
                text::replaceAll(site["/tutorials/MyGuide/index.txt"], "second", "s3cond");
        },
    };
    for (const auto& mishap : mishaps) {
        // Publishing comes before each mishap: it mends what the last one spoiled and makes the
        // new version known, so that loadIDOC has a reason to fetch. The load still succeeds, with
        // the first version.
        publish("second");
        mishap();
        EXPECT_TRUE(loadIDOC("My Guide"));
        EXPECT_EQ(active(), before);
    }

    // Now there is no older copy to fall back on, and the site still serves the "s3cond" index of
    // the last mishap. The load fails, yet the active document stays as it was.
    fileManager::deleteFolder(getFolderpath("CACHE", "My Guide"));
    EXPECT_FALSE(loadIDOC("My Guide"));
    EXPECT_EQ(answers.questions.at(0).message, "'My Guide' has been corrupted.");
    EXPECT_EQ(active(), before);
}

TEST_F(OnlineHelp, aDocumentWhosePictureTheSiteLacksOpensOfflineAndGetsItLater) {
    publish("first");
    site.erase("/tutorials/MyGuide/MyGuide.jpg");
    ASSERT_TRUE(loadIDOC("My Guide"));
    KeyUtils::state.onlineFlag = false;
    EXPECT_TRUE(loadIDOC("My Guide"));
    KeyUtils::state.onlineFlag = true;
    // Online again, but each path now answers 404. The copy without its picture must still open.
    site.clear();
    EXPECT_TRUE(loadIDOC("My Guide"));
    // The same words are published again, so the document itself is unchanged. The picture must be
    // fetched all the same, because the copy lacks it.
    publish("first");
    EXPECT_TRUE(loadIDOC("My Guide"));
    EXPECT_TRUE(fileManager::fileExists(getFolderpath("ACTIVEDOC") + "MyGuide.jpg"));
    EXPECT_THAT(answers.questions, testing::IsEmpty());
}

TEST_F(OnlineHelp, aTipMakesWayForALaterDocumentOfItsNameAndIsKept) {
    // "Guide" is part of "My Guide" but not equal to it, so it must keep its name when the
    // document of the longer name arrives.
    for (const char* title : {"Guide", "My Guide", "Zones"})
        ASSERT_TRUE(userTips::save({title, std::string("on ") + title, "", ""}));
    ASSERT_TRUE(loadIDOC("Zones"));
    // As an update does it, past the program's own paths, which overlook the case of letters.
    const QString local = platform::realPath(getFolderpath("LOCAL"));
    // QDir::mkdir fails when the folder exists, so this also makes sure that none is spelled
    // exactly "Zones" yet.
    ASSERT_TRUE(QDir(local).mkdir(QStringLiteral("Zones")));
    addLocal("Zones", documentOf({"Zones"}));
    publish("published");

    // The two documents take over the titles, and the tips that held them go on under "My " plus
    // the old title: "Zones" becomes "My Zones".
    EXPECT_THAT(listed("HELP"), ElementsAre("My Guide", "Zones"));
    EXPECT_THAT(listed("TIP"), ElementsAre("Guide", "My My Guide", "My Zones"));
    for (const auto& [name, words] :
         {std::pair{"My Zones", "on Zones"}, {"Zones", "<TYPE>HELP"}, {"My Guide", "published"}}) {
        EXPECT_TRUE(loadIDOC(name));
        EXPECT_THAT(active(), HasSubstr(words));
    }
}

TEST_F(OnlineHelp, namesThatLeadOutOfTheirFolderAreSkipped) {
    // This document is the target that the bad names below try to reach through "..".
    addLocal("mytip", documentOf({"My Tip"}));
    const std::string tip = folder.read(R"(Plugins\Tellux\local\mytip\index.txt)");
    publish(
        "first",
        R"(<1>..\local\mytip,HELP,|ALL|,,FALSE,TRUE,0</1><2>t mp,HELP,|ALL|,,FALSE,TRUE,0</2><3>..,HELP,|ALL|,,FALSE,TRUE,0</3>)");
    EXPECT_THAT(listed("ALL"), ElementsAre("My Guide", "My Tip"));
    EXPECT_FALSE(loadIDOC(R"(..\local\mytip)"));

    // The second page's title and the first page's picture both lead out of the folder, while
    // "x.jpg" is a harmless name on the page with the bad title.
    HelpDocument sly = documentOf({"My Guide", R"(..\..\x)"});
    sly.pages[0].pic = R"(..\..\local\mytip\index.txt)";
    sly.pages[1].pic = "x.jpg";
    site["/tutorials/MyGuide/index.txt"] = ok(sly.sealed({}));
    server.requests.clear();
    EXPECT_TRUE(loadIDOC("My Guide"));
    // The one request is for index.txt; neither picture is asked for. Had the first been stored
    // under its name, it would have overwritten the tip that is compared next.
    EXPECT_EQ(server.requests.size(), 1U);
    EXPECT_EQ(folder.read(R"(Plugins\Tellux\local\mytip\index.txt)"), tip);
}

TEST_F(OnlineHelp, aSiteThatWasNeverReachedIsMentionedOnce) {
    KeyUtils::state.onlineFlag = false;
    addLocal("mine", documentOf({"Mine"}));
    // The second call must stay silent, hence one question for two calls.
    tellIfNeverOnline();
    tellIfNeverOnline();
    EXPECT_EQ(answers.questions.size(), 1U);
    EXPECT_THAT(listed("HELP"), ElementsAre("Mine"));
    EXPECT_FALSE(loadIDOC("Other"));
    EXPECT_EQ(answers.questions.back().message, "You must be online to access 'Other'.");
}

TEST_F(OnlineHelp, guidesAreListedAndOpenedButNeverPrograms) {
    using namespace HelpManager;
    // Records 0, 2 and 3 become entries, while "empty" and "Lost", with a single field each, do
    // not. Run and Out are listed although neither may be opened.
    site["/HelpIndex.txt"] =
        ok("<BRAND><HELP><0>Export to PDF,export,a.jpg</0><1>empty</1><2>Run,setup.exe,..\\b.jpg</2>"
           "<3>Out,..\\x.pdf,TBD.jpg</3><5>Lost</5></HELP><TUTORIALS></TUTORIALS></BRAND>");
    site["/help/images/a.jpg"] = ok(jpeg());
    await(downloadIndexFile);
    // An answer without the expected tags must not replace the index that was fetched before; the
    // entries below still come from the first one.
    site["/HelpIndex.txt"] = ok("An error page");
    await(downloadIndexFile);

    const std::vector<Entry> entries = makeFilteredList(Type::help);
    ASSERT_EQ(entries.size(), 3U);
    EXPECT_EQ(makeFilteredList(Type::help, "A.JPG  pdf").size(), 1U);
    // Unlike the document thumbnails, this size does not keep the 4:3 of the source.
    EXPECT_EQ(helpPictures::read(getImagePath(entries[0])).size(), QSize(113, 105));
    const Desktop desktop;
    std::vector<std::string> fetched;
    // The first entry comes twice: the second time it must open from the stored file, so `fetched`
    // holds one address. For the other two the download must not even be tried.
    for (const Entry& entry : {entries[0], entries[0], entries[1], entries[2]}) {
        const bool isOpened = openPDF(entry, [&](const std::string& address, const std::string& path) {
            fetched.push_back(address);
            return platform::writeFile(path, "%PDF");
        });
        EXPECT_EQ(isOpened, entry.title == "Export to PDF");
    }
    EXPECT_THAT(fetched, ElementsAre(server.url("help/export.pdf")));
    EXPECT_THAT(desktop.opened(), testing::EndsWith("Help/export.pdf"));
}

TEST_F(Documents, aChangedLocalDocumentReplacesItsCopyAndADamagedOneIsNotListed) {
    // A fixed result is needed because sealing and checking would still agree with each other if
    // the computation changed for both.
    EXPECT_EQ(makeTelluxChecksum("<CONTENT>abc</CONTENT>"), "A7ADAEC31D91");
    HelpDocument document = documentOf({"Mine"});
    document.pages[0].pic = "big.jpg";
    // At 96 pixels a unit this would ask for 38400 by 28800. The copy must stay byte for byte the
    // original instead.
    document.pages[0].imageWidth = "400";
    document.pages[0].imageHeight = "300";
    folder.add(R"(Plugins\Tellux\local\mine\big.jpg)", jpeg());
    // The second pass rewrites the same local folder, so a copy left over from the first would
    // still say "old".
    for (const char* words : {"old", "new"}) {
        document.pages[0].Text1 = words;
        addLocal("mine", document);
        ASSERT_TRUE(loadIDOC("Mine"));
        EXPECT_THAT(folder.read(R"(Plugins\Tellux\activeDoc\index.txt)"), HasSubstr(words));
        EXPECT_EQ(folder.read(R"(Plugins\Tellux\activeDoc\big.jpg)"), jpeg());
    }
    // The text is changed after sealing, so the checksum in the file no longer fits it.
    folder.add(R"(Plugins\Tellux\local\mine\index.txt)", text::replaceAll(document.sealed({}), "new", "now"));
    EXPECT_THAT(listed("ALL"), testing::IsEmpty());
}

TEST(HelpPictures, measuresABitmapWhoseFirstRowIsTheTopOne) {
    const TemporaryInstallFolder folder;
    const std::string path = folder.add("a.bmp", "");
    ASSERT_TRUE(QImage(40, 30, QImage::Format_RGB32).save(platform::realPath(path)));
    std::string bytes = folder.read("a.bmp");
    constexpr std::size_t height = 22;
    // The height is a signed 32-bit number, lowest byte first. 0xE2 is 226, and 226 - 256 = -30; a
    // negative height marks rows stored from the top down. The reader must report 30.
    bytes.replace(height, 4, "\xE2\xFF\xFF\xFF");
    folder.add("a.bmp", bytes);
    ImageAttributes picture;
    ASSERT_TRUE(picture.ReadImageInfo(path));
    EXPECT_EQ(QSize(picture.width, picture.height), QSize(40, 30));
}

TEST(HelpPage, isSoonMissedWhereADocumentLacksThousands) {
    std::string titles;
    constexpr int count = 20'000;
    // The list grows to about 209,000 characters, and none of its pages has a record. Searching
    // the whole text once for each page would read about four billion characters, which the time
    // limit is there to catch.
    for (int i = 0; i < count; ++i)
        titles += (i > 0 ? ",Page " : "Page ") + std::to_string(i);
    QElapsedTimer time;
    time.start();
    EXPECT_EQ(HelpDocument::fromText(xmiUtils::makeTag(titles, "SCREENS")).pages.size(), count);
    EXPECT_LT(time.elapsed(), 20'000);
}

TEST(HelpPage, laysItsTextsOutAroundThePicture) {
    ContextHelpScreen page;
    // Both sides of the frame are taken from the page width: 0.25 * 4000 = 1000, not 750 for the
    // height. A left of 9 lies far outside and is held at 4000 - 1000 = 3000.
    page.toObject(
        "<IMAGE>a.jpg</IMAGE><FWIDTH>0.25</FWIDTH><FHEIGHT>0.25</FHEIGHT><LEFT>9</LEFT><TOP>0</TOP>");
    page.setReferenceDims(4000, 3000);
    // R leaves a gap of 40 beside the frame, 3000 - 40 = 2960, while F lets the first text run the
    // full width. MB centres the frame, (4000 - 1000) / 2 = 1500, and sets it at 3000 - 1000 =
    // 2000 from the top, whatever LEFT and TOP say. An unknown anchor keeps the frame and yields
    // no texts.
    const struct {
        const char* anchor;
        QRectF frame, text1, text2;
    } cases[] = {
        {"R", {3000, 0, 1000, 1000}, {0, 0, 2960, 1000}, {0, 1000, 4000, 2000}},
        {"", {3000, 0, 1000, 1000}, {}, {0, 1000, 4000, 2000}},
        {"F", {3000, 0, 1000, 1000}, {0, 0, 4000, 1000}, {0, 1000, 4000, 2000}},
        {"MB", {1500, 2000, 1000, 1000}, {0, 0, 4000, 2000}, {}},
        {"LB", {0, 2000, 1000, 1000}, {0, 0, 4000, 2000}, {1000, 2000, 3000, 1000}},
        {"XX", {3000, 0, 1000, 1000}, {}, {}},
    };
    for (const auto& one : cases) {
        page.iFrameAnchor = one.anchor;
        const auto layout = page.layout();
        EXPECT_TRUE(layout.frame == one.frame && layout.text1 == one.text1 && layout.text2 == one.text2)
            << one.anchor;
    }
}
