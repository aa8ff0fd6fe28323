/*
 * Follows button events from Analytics::add into numbered text files and on to a web service
 * played by a local server. A map file decides which events count, and session.txt holds the
 * number that names the files of a run. The fixture's start() stands for a new run: it drops the
 * memory but keeps the folder, so whatever a later run knows must have been stored. Tests then
 * look at the waiting files, the counter and the requests the server received.
 */
#include "online/analytics/Analytics.h"

#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/program/KeyUtils.h"
#include "core/program/TheRegistry.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "online/analytics/analyticsService.h"
#include "platform/clock.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"
#include "support/webServer.h"

#include <gmock/gmock.h>

namespace {

using testing::AllOf;
using testing::Contains;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::Pair;
using testing::StartsWith;

// IDXMAP leads from the first part of an event to its numbered entry. The # accepts whatever
// button name the event brings, while entry 0 accepts only map. CHUNKSIZE limits a file to 400
// characters.
constexpr auto map = R"(<MAXFIELDS>2</MAXFIELDS><CHUNKSIZE>400</CHUNKSIZE>
<0><map>Print,Buttons,map</map></0><1><HOME>Home,Buttons,#</HOME></1>
<IDXMAP><PRINT>0</PRINT><HOME>1</HOME></IDXMAP>)";

// The server is declared last and so destroyed first, which keeps its answer function from using a
// refused text that is already gone.
class Recorder : public testing::Test {
  protected:
    Recorder() {
        // The members are complete before this body runs, so the server can already tell its
        // address.
        settings.SaveSetting("Analytics", "Endpoint", server.url("api/write-to-file"));
        settings.SaveSetting("Analytics", "AccessToken", "1|secret");
    }
    ~Recorder() override {
        // Runs while folder and server still exist. The static states would otherwise carry over
        // into the next test.
        settings.DeleteSetting("Analytics", "");
        Analytics::state = {};
        KeyUtils::state = {};
    }

    /// Another run of the program.
    void start(bool isOnline = false) {
        Analytics::state = {};
        // Set before initAnalytics, which starts an upload when the program is online. Waiting for
        // its end keeps the checks that follow from racing with it.
        KeyUtils::state.onlineFlag = isOnline;
        Analytics::initAnalytics();
        platform::waitUntil([] { return !Analytics::state.isUploading; }, 20'000);
    }
    /// The names of the waiting files, without their folder and extension.
    std::string files() const {
        // The list comes as full paths joined by ::, and is cut down to something like 000000
        // 000001.
        std::string names = fileManager::getFileList(Analytics::analyticsFolder());
        names = text::replaceAll(names, Analytics::analyticsFolder(), "");
        return text::replaceAll(text::replaceAll(names, ".txt", ""), "::", " ");
    }
    std::string counter() const {
        return xmiUtils::getTag(install.read(R"(supt\auxfiles\analytics\Map\session.txt)"), "SESSION");
    }

    const TemporaryInstallFolder install{{R"(supt\auxfiles\analytics\Map\AnalyticsMap.txt)", map}};
    const TheRegistry settings;
    std::string refused;  // what the service does not take
    WebServer server{[this](QTcpSocket& client) {
        // The request being answered is the last one recorded. An empty refused text means that
        // everything is accepted, as find would otherwise match it in every request.
        const bool isRefused = !refused.empty() && server.requests.back().find(refused) != std::string::npos;
        client.write(ok(isRefused ? "{\"success\":false}" : "{\"Success\":true}").c_str());
    }};
};

}  // namespace

TEST_F(Recorder, keepsTheEventsThatItsMapKnows) {
    start();
    // Only the first two are kept. The others name a button or screen that the map lacks, or have
    // no button at all.
    for (const char* event : {"HOME:print", "PRINT:map", "PRINT:other", "OTHER:map", "HOME", ""})
        Analytics::add(event);
    const std::string events = Analytics::makeJSONall();
    EXPECT_THAT(events, AllOf(HasSubstr(R"("SCREEN":"Home","SUBCAT":"Buttons","BUTTON":"print","MG":")"),
                              HasSubstr(R"("BUTTON":"map")"), Not(HasSubstr("other"))));
    EXPECT_EQ(Analytics::state.userId.size(), 8U);
    EXPECT_EQ(files(), "000000");
    EXPECT_THAT(install.read(R"(supt\auxfiles\analytics\000000.txt)"),
                AllOf(StartsWith("<ALYT>"), EndsWith("^</ALYT>\r\n")));
}

TEST_F(Recorder, writesNamesOfAnyKind) {
    start();
    // Commas separate names from values and ^ is kept for the file's own use, so both become
    // spaces inside a name. That is why three spaces stand before now: comma, space and ^. Quotes
    // and backslashes are escaped, and the single byte E9 comes out as é.
    Analytics::add("HOME:say \"yes\", ^now\\",
                   Analytics::parameter("PATTERN", "Rose, \"big\"\xE9") + ",MULTI,ON");
    EXPECT_THAT(Analytics::makeJSONall(),
                HasSubstr(R"("BUTTON":"say \"yes\"   now\\","PATTERN":"Rose  \"big\"é","MULTI":"ON","MG":)"));
}

TEST_F(Recorder, losesNothingInRunsWithoutANetwork) {
    // Each run without a network opens a file with the next number and leaves the earlier ones
    // alone.
    for (const char* expected : {"000000", "000000 000001", "000000 000001 000002"}) {
        start();
        Analytics::add("PRINT:map");
        EXPECT_EQ(files(), expected);
    }
    // A negative or far too large number is not believed; counting goes on behind the highest
    // waiting file, 000002. Both rounds expect 3 because no event is added and so no file 000003
    // appears.
    for (const std::string damaged : {"-1", "99999999999"}) {
        install.add(R"(supt\auxfiles\analytics\Map\session.txt)", "<SESSION>" + damaged + "</SESSION>");
        start();
        EXPECT_EQ(counter(), "3");
    }
    install.add(R"(supt\auxfiles\analytics\Map\session.txt)", "<SESSION>41</SESSION>");
    start();
    EXPECT_EQ(counter(), "42");
    // A file is full after this many characters.
    for (int i = 0; i < 12; ++i)
        Analytics::add("PRINT:map");
    // Twelve events are more than 400 characters, so the run goes on in 000043 once 000042 is
    // full.
    EXPECT_EQ(files(), "000000 000001 000002 000042 000043");
}

TEST_F(Recorder, handsItsFilesOverWhateverTheServiceRefuses) {
    for (const char* event : {"HOME:a", "HOME:bad", "HOME:c"}) {
        start();
        Analytics::add(event);
    }
    // The quotes make it match the whole button name in the JSON.
    refused = "\"bad\"";
    start(true);
    // A start sends one file, here 000000.
    EXPECT_EQ(files(), "000001 000002");
    // The oldest file, 000001, is refused and stays. The next call passes over it and sends
    // 000002, so one bad file does not hold up the others.
    EXPECT_EQ(Analytics::uploadJSON(), "{\"success\":false}");
    EXPECT_EQ(Analytics::uploadJSON(), "{\"Success\":true}");
    EXPECT_EQ(files(), "000001");
    refused.clear();
    // Runs in the background and takes 000001, which the server now accepts.
    Analytics::uploadLater();
    // An event of the same moment goes into a file of its own.
    Analytics::add("HOME:d");
    EXPECT_TRUE(platform::waitUntil([] { return !Analytics::state.isUploading; }, 20'000));
    EXPECT_EQ(files(), "000003");
    // The only file left is also the last one, and it holds a single event. Nothing is sent.
    EXPECT_EQ(Analytics::uploadJSON(), "The last file must be larger than 400 bytes in order to upload it.");
    KeyUtils::state.onlineFlag = false;
    EXPECT_EQ(Analytics::uploadJSON(), "");
    // One request each for 000000, 000001 refused, 000002 and 000001 again; the two calls just
    // before added none.
    EXPECT_THAT(server.requests, testing::SizeIs(4));
    EXPECT_THAT(server.requests[0], AllOf(StartsWith("POST /api/write-to-file "), EndsWith("}]")));
}

TEST_F(Recorder, startsAnewOnceEverythingIsHandedOver) {
    install.add(R"(supt\auxfiles\analytics\Map\session.txt)", "<SESSION>41</SESSION>");
    start(true);
    Analytics::add("HOME:a");
    const std::string file = Analytics::analyticsFolder() + "000042.txt";
    // Naming a file together with its text hands it over even though it is below the 400 bytes
    // asked for elsewhere.
    Analytics::uploadJSON(file + "::" + fileManager::readTextFile(file));
    EXPECT_EQ(files(), "");
    // With no file waiting, no number can clash, and the count returns to 0.
    EXPECT_EQ(counter(), "0");
}

TEST_F(Recorder, givesItsTokenToNobodyWhoCouldBeOverheard) {
    // The local server is reached over plain HTTP, so the header is left out. The HTTPS address
    // below is only used to build a request; nothing is sent there.
    EXPECT_THAT(analyticsService::uploadRequest("[]").headers,
                Not(Contains(Pair("Authorization", testing::_))));
    settings.SaveSetting("Analytics", "Endpoint", "https://a.example/api/write-to-file");
    EXPECT_THAT(analyticsService::uploadRequest("[]").headers,
                Contains(Pair("Authorization", "Bearer 1|secret")));
}

TEST_F(Recorder, isSwitchedOnAndOffOnlyByAnAnswer) {
    // Cancel leaves things as they were, hence off, off, on, on.
    ScriptedAnswers answers({"No", "Cancel", "Yes", "Cancel"});
    for (const bool isOn : {false, false, true, true}) {
        Analytics::analyticsEnable();
        EXPECT_EQ(Analytics::state.analyticsOn, isOn);
        // A new run shows that the answer was stored and not just held in memory.
        start();
        EXPECT_EQ(Analytics::state.analyticsOn, isOn);
        Analytics::add("PRINT:map");
        EXPECT_EQ(Analytics::makeJSONall().empty(), !isOn);
    }
    // The answer is kept in the map file, so Yes has to undo exactly what No had written.
    EXPECT_EQ(install.read(R"(supt\auxfiles\analytics\Map\AnalyticsMap.txt)"), map);
}

TEST_F(Recorder, tellsWhenItCannotBeSwitchedOff) {
    // Read-only, so the answer cannot be written. The second question is the message that says so.
    QFile::setPermissions(platform::realPath(install.path(R"(supt\auxfiles\analytics\Map\AnalyticsMap.txt)")),
                          QFile::ReadOwner);
    ScriptedAnswers answers({"No"});
    Analytics::analyticsEnable();
    ASSERT_EQ(answers.questions.size(), 2U);
    EXPECT_EQ(answers.questions[1].message, "Your answer could not be stored:\r\nPermission denied");
}

TEST_F(Recorder, collectsNamesInsteadOfEvents) {
    start();
    // Set after start(), which clears the state.
    Analytics::state.logButtonNames = true;
    for (int i = 0; i < 202; ++i)
        Analytics::add("ANY:" + std::to_string(i));
    // Of 202 names only the last is left, so the list was emptied after the first 201. Names
    // unknown to the map are taken here too.
    EXPECT_EQ(Analytics::state.buttonNames.getString("|"), "ANY:201");
    EXPECT_THAT(files(), IsEmpty());
}
