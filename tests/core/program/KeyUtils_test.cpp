/*
 * Checks the online services against small local web servers: the date service, the tutorial flags
 * with their cache file, the store settings and the brand names, followed by two plain helpers for
 * text and time. Tests point a service at a server by putting its address into the global
 * sysLinks. The asynchronous calls return first and report through a callback while the test
 * waits.
 */
#include "core/program/KeyUtils.h"

#include "core/program/onlineSettings.h"
#include "core/program/product.h"
#include "core/program/sysLinks.h"
#include "core/records/xmiUtils.h"
#include "platform/clock.h"
#include "support/installFolder.h"
#include "support/webServer.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

constexpr auto cacheFile = R"(supt\auxfiles\tutorialindexflags.txt)";

class Online : public testing::Test {
  protected:
    // Links, flags, names and the online state are globals, so whatever a test sets would
    // otherwise reach the next one.
    ~Online() override {
        KeyUtils::state = {};
        Utils::tutorialFlags = {};
        Defines::sysLinks.clear();
        product::names = {};
    }
    static void link(const std::string& key, const std::string& address) {
        // This replaces the whole text of links, so only the latest one exists. Note the order of
        // makeTag: value first, then tag.
        Defines::sysLinks = xmiUtils::makeTag(address, key);
    }

    const TemporaryInstallFolder install{{cacheFile, "<0>kept</0>\r\n"}};
};

}  // namespace

TEST_F(Online, theDateServiceTellsWhetherThereIsANetwork) {
    const WebServer server(ok("<DATE>May 4</DATE>")), other(ok("Please log in."));
    // The temporary server is gone at the end of this statement, which leaves an address where
    // nobody answers.
    const std::string closed = WebServer("").url();
    const struct {
        // The cases are a proper answer, a page without a date such as a login page, a dead
        // address and no address. Only the first counts as being online.
        std::string address, date;
    } cases[] = {{server.url(), "May 4"}, {other.url(), ""}, {closed, ""}, {"", ""}};
    for (const auto& [address, date] : cases) {
        link("CLOUDDATEURL", address);
        EXPECT_EQ(KeyUtils::isInternetReachable(), !date.empty());
        EXPECT_EQ(KeyUtils::getCloudDate(), date);

        // The flag starts out wrong on purpose, so the last check of the loop proves that the
        // lookup has set it.
        KeyUtils::state.onlineFlag = date.empty();
        bool isKnown = false;
        KeyUtils::lookForInternet([&](bool isOnline) {
            isKnown = true;
            EXPECT_EQ(isOnline, !date.empty());
        });
        // The callback must not run inside the call itself; it arrives during the wait below.
        EXPECT_FALSE(isKnown);
        EXPECT_TRUE(platform::waitUntil([&] { return isKnown; }, 20'000));
        EXPECT_EQ(KeyUtils::state.onlineFlag, !date.empty());
    }
    EXPECT_EQ(KeyUtils::httpPost(closed), "CANNOT ACCESS INTERNET");

    Defines::sysLinks.clear();
    const std::string url = server.url();
    // Without a link the address is built from webSite. The last character of the server's url is
    // left off, and the recorded request shows the path that gets added.
    product::names.webSite = url.substr(0, url.size() - 1);
    EXPECT_TRUE(KeyUtils::isInternetReachable());
    EXPECT_THAT(server.requests.back(), StartsWith("POST /site/reg_dev/clouddate "));
}

TEST_F(Online, tutorialFlagsAreFetchedOnceAndOutlastANetworkThatIsGone) {
    const WebServer server(ok("<SHOWTRAININGMODE>ON</SHOWTRAININGMODE>"));
    // This server does answer, but with an error. Its body must replace neither the flags nor the
    // cache file.
    const WebServer lost("HTTP/1.1 404 Not Found\r\nContent-Length: 9\r\n\r\nNot found");
    const std::string closed = WebServer("").url();
    KeyUtils::state.onlineFlag = true;
    for (const std::string& address : {closed, lost.url()}) {
        link("UPDATESITE", address);
        Utils::loadTutorialFlags();
        EXPECT_EQ(Utils::tutorialFlags.text, "kept");
        EXPECT_EQ(install.read(cacheFile), "<0>kept</0>\r\n");
    }

    link("UPDATESITE", server.url());
    Utils::loadTutorialFlags();
    // The second call must not ask again: ElementsAre accepts exactly one request. The failed
    // attempts above did not count as a fetch, or this server would have seen none.
    Utils::loadTutorialFlags();
    EXPECT_THAT(server.requests, ElementsAre(StartsWith("POST /tutorials/tutorialindex.txt ")));
    EXPECT_EQ(Utils::tutorialFlags.text, "<SHOWTRAININGMODE>ON</SHOWTRAININGMODE>");
    EXPECT_THAT(install.read(cacheFile), HasSubstr(Utils::tutorialFlags.text));
}

TEST_F(Online, tutorialFlagsComeWhileTheStartGoesOn) {
    const WebServer server(ok("<SHOWTRAININGMODE>TRUE</SHOWTRAININGMODE>"));
    link("UPDATESITE", server.url());
    bool isTold = false;
    Utils::lookForTutorialFlags([&] { isTold = true; });
    EXPECT_FALSE(isTold);
    EXPECT_TRUE(platform::waitUntil([&] { return isTold; }, 20'000));
    EXPECT_THAT(install.read(cacheFile), HasSubstr("<SHOWTRAININGMODE>TRUE</SHOWTRAININGMODE>"));
}

TEST_F(Online, theStoreSaysWhetherItIsOpen) {
    const std::string settings =
        "<ZIRCALSTOREACCESS>ON</ZIRCALSTOREACCESS><ZIRCALSTOREURL>https://a.example</ZIRCALSTOREURL>";
    const WebServer server(ok(settings));
    link("ZIRCALSTOREACCESS", server.url());
    // The word is the end of a tag name, so "ACCESS" reads ZIRCALSTOREACCESS. "ALL" returns the
    // whole answer, and the match is case-sensitive.
    EXPECT_EQ(Utils::getStoreSettings("ACCESS"), "ON");
    EXPECT_EQ(Utils::getStoreSettings("URL"), "https://a.example");
    EXPECT_EQ(Utils::getStoreSettings("ALL"), settings);
    EXPECT_EQ(Utils::getStoreSettings("access"), "");
}

TEST_F(Online, servicesGoByTheBrandsAlias) {
    install.add(R"(supt\auxfiles\setupInfo.txt)", "<BRANDING>Set Up</BRANDING>");
    // Each name has a fallback: the alias falls back to the brand name, and that to the BRANDING
    // entry of the setup file.
    EXPECT_EQ(KeyUtils::getBrandName() + ',' + KeyUtils::getBrandAlias(), "Set Up,Set Up");
    product::names.brandName = "New";
    EXPECT_EQ(KeyUtils::getBrandName() + ',' + KeyUtils::getBrandAlias(), "New,New");
    product::names.brandAlias = "Alias";
    EXPECT_EQ(KeyUtils::getBrandName() + ',' + KeyUtils::getBrandAlias(), "New,Alias");
}

TEST(KeyUtils, cutsTextsIntoPieces) {
    EXPECT_EQ(KeyUtils::chunkString("0123456789", 4, "-"), "0123-4567-89");
    // A length that divides evenly gets no separator at the end.
    EXPECT_EQ(KeyUtils::chunkString("01234567", 4, "-"), "0123-4567");
    EXPECT_EQ(KeyUtils::chunkString("0123456789", 12, "-"), "0123456789");
    EXPECT_EQ(KeyUtils::chunkString("0123456789", 4, ""), "0123456789");
}

TEST(KeyUtils, countsTimeInDays) {
    platform::JumpingClock clock;
    clock.setDateTime(QDateTime(QDate(2000, 1, 1), QTime(18, 0)));
    // Days count from 30 December 1899, which makes 1 January 2000 day 36526; 18:00 adds 18/24 =
    // 0.75.
    EXPECT_DOUBLE_EQ(KeyUtils::getSystemTime(), 36526.75);
}
