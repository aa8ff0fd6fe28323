/*
 * Checks how notices are fetched from an update site, filtered against those already kept and
 * stored encrypted in notifications.txt. The fixture points the site links at a local server that
 * serves whatever publish() has prepared. Its fetch() runs one download and tells whether
 * something new came, and kept() opens the store to list the titles. Store and server live through
 * a whole test, so successive fetches build on each other.
 */
#include "online/updates/notifications.h"

#include "core/asking/progressTexts.h"
#include "core/files/fileManager.h"
#include "core/program/KeyUtils.h"
#include "core/program/product.h"
#include "core/program/sysLinks.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "pattern/files/Encryption.h"
#include "platform/clock.h"
#include "support/installFolder.h"
#include "support/webServer.h"

#include <gmock/gmock.h>

namespace {

using testing::StartsWith;

/// An update site whose notices a test sets.
class Notices : public testing::Test {
  protected:
    Notices() {
        // The brand name is part of the address asked for, without its space: StarQuilts.
        product::names.brandName = "Star Quilts";
        Defines::sysLinks = xmiUtils::makeTag(server.url(), "UPDATESITE") +
                            xmiUtils::makeTag(server.url("date"), "CLOUDDATEURL");
    }
    ~Notices() override {
        product::names = {};
        Defines::sysLinks.clear();
        KeyUtils::state = {};
    }

    void publish(const std::vector<std::string>& titles, const std::string& keep = {}) {
        published = xmiUtils::makeTag(keep, "KEEP");
        // COUNT is three higher than the number of notices, so three titles are announced as six
        // and the reader has to cope with entries that are not there.
        published += xmiUtils::makeTag(numbers::toText(int(titles.size()) + 3), "COUNT");
        for (int i = 0; i < int(titles.size()); ++i)
            published +=
                xmiUtils::makeTag(xmiUtils::makeTag(titles[i], "TITLE") + "<MESSAGE>All titles</MESSAGE>", i);
    }
    /// The titles in the store.
    std::string kept() const {
        const std::string file = install.read(R"(supt\auxfiles\notifications.txt)");
        // Element 0 holds the encrypted store, and CURRENTIDX inside it tells how many notices to
        // read.
        const std::string store = Encryption::openDataText(xmiUtils::viewTag(file, "0"), false);
        std::string titles;
        for (const auto notice :
             xmiUtils::getItems(store, numbers::toInt(xmiUtils::viewTag(store, "CURRENTIDX"))))
            titles += xmiUtils::getTag(notice, "TITLE") + ' ';
        return titles;
    }
    /// Whether something new came, which is looked at here.
    bool fetch() const {
        Utils::downloadNotifications(false);
        const bool isNew = fileManager::fileExists(Utils::getNewNotificationFile());
        // Removes the sign of something new, so the next fetch() reports only its own result.
        Utils::clearNewNotification();
        return isNew;
    }

    const TemporaryInstallFolder install{{R"(supt\auxfiles\x)", ""}};
    std::string published;
    WebServer server{[this](QTcpSocket& client) {
        // One server plays both parts: a POST to /date gets a date, and other requests get the
        // published notices.
        const bool isDate = server.requests.back().starts_with("POST /date ");
        client.write(ok(isDate ? "<DATE>today</DATE>" : xmiUtils::makeTag(published, "NOTICE")).c_str());
    }};
};

}  // namespace

TEST_F(Notices, areNewUntilOneOfThatTitleIsKept) {
    publish({"Update", "", "Sale"});
    EXPECT_TRUE(fetch());
    EXPECT_THAT(server.requests.back(), StartsWith("GET /StarQuilts/notices/notice.txt "));
    // The notice without a title is left out.
    EXPECT_EQ(kept(), "Update Sale ");
    EXPECT_FALSE(fetch());
    // "All titles" is what every notice says.
    publish({"titles", "Sale", "sale"});
    EXPECT_TRUE(fetch());
    EXPECT_EQ(kept(), "titles sale Update Sale ");
}

TEST_F(Notices, areKeptInTheNumberThatTheSiteWants) {
    publish({"1", "2", "3"}, "ALL");
    fetch();
    // KEEP 2 applies to new and old alike: 4 and 5 of the new, then 1 and 2 of the old. With 0
    // nothing counts as new and the store is emptied.
    publish({"4", "5", "6", "7"}, "2");
    EXPECT_TRUE(fetch());
    EXPECT_EQ(kept(), "4 5 1 2 ");
    publish({"8"}, "0");
    EXPECT_FALSE(fetch());
    EXPECT_EQ(kept(), "");
}

TEST_F(Notices, surviveWhatIsDamagedOrMissing) {
    publish({"1"});
    fetch();
    // An empty answer must not wipe the store.
    published.clear();
    EXPECT_FALSE(fetch());
    EXPECT_EQ(kept(), "1 ");
    // Contents that cannot be decrypted count as no notices, and the next one starts a new store.
    install.add(R"(supt\auxfiles\notifications.txt)", "<0>CHANGED</0>");
    publish({"2"});
    EXPECT_TRUE(fetch());
    EXPECT_EQ(kept(), "2 ");

    // Without links no request goes out at all, and the store stays as it is.
    Defines::sysLinks.clear();
    server.requests.clear();
    EXPECT_FALSE(fetch());
    EXPECT_TRUE(server.requests.empty());
    EXPECT_EQ(kept(), "2 ");
}

TEST_F(Notices, comeWhileTheProgramStarts) {
    publish({"1"});
    bool isDone = false;
    // Returns before the work is done, which the empty store on the next line shows. The callback
    // refers to a local variable, so the test has to wait for it.
    Utils::lookForNotifications([&] { isDone = true; });
    EXPECT_EQ(kept(), "");
    EXPECT_TRUE(platform::waitUntil([&] { return isDone; }, 20'000));
    EXPECT_EQ(kept(), "1 ");
}
