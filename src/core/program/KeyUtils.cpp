/*
 * Sends requests to the web services and picks the wanted element out of their tagged answers. The
 * date service doubles as the test for a connection: isInternetReachable waits for it,
 * lookForInternet gets its answer later, and both leave the result in onlineFlag. getCloudDate
 * goes by that flag, so one of the two has to run before it. The time, text and brand helpers need
 * no network.
 */
#include "core/program/KeyUtils.h"

#include "core/files/fileManager.h"
#include "core/program/product.h"
#include "core/program/sysLinks.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "platform/clock.h"
#include "platform/http.h"
#include "platform/paths.h"

#include <utility>

namespace KeyUtils {

namespace {

std::string textOf(const platform::HttpAnswer& answer) {
    // A failed request yields a text without tags, so the search for DATE finds nothing in it and
    // the service counts as not reached.
    return answer.error.empty() ? answer.body : std::string(noAnswer);
}

std::string dateServiceAddress() {
    // The address from the system links goes first, and the seller's site serves only where none
    // is set. With neither, httpPost gets an empty address and sends nothing.
    std::string address = Defines::getSysLink("CLOUDDATEURL");
    if (address.empty() && !product::names.webSite.empty())
        address = product::names.webSite + "/site/reg_dev/clouddate";
    return address;
}

}  // namespace

std::string httpPost(std::string_view address) {
    return address.empty() ? std::string() : textOf(platform::httpPost({std::string(address)}));
}

std::string getServerDate(std::string_view address) {
    return xmiUtils::getTag(httpPost(address), "DATE");
}

bool isInternetReachable() {
    state.onlineFlag = !getServerDate(dateServiceAddress()).empty();
    return state.onlineFlag;
}

void lookForInternet(std::function<void(bool)> whenKnown) {
    // The callback is moved into the handler because the answer comes after this function has
    // returned.
    platform::httpPostLater({dateServiceAddress()}, [whenKnown = std::move(whenKnown)](const auto& answer) {
        state.onlineFlag = !xmiUtils::viewTag(textOf(answer), "DATE").empty();
        if (whenKnown) whenKnown(state.onlineFlag);
    });
}

std::string getCloudDate() {
    return state.onlineFlag ? getServerDate(Defines::getSysLink("CLOUDDATEURL")) : std::string();
}

double getSystemTime() {
    constexpr double msPerDay = 24 * 60 * 60 * 1000;
    const QDateTime now = platform::dateTime();
    const auto days = QDate(1899, 12, 30).daysTo(now.date());
    // Noon on 1 January 1900 gives 2.5: two whole days plus 43,200,000 / 86,400,000 of a day.
    return static_cast<double>(days) + now.time().msecsSinceStartOfDay() / msPerDay;
}

std::string chunkString(std::string_view text, int length, std::string_view separator) {
    // A length of 0 would keep the loop below from advancing. With length 3 and "-", "ABCDEFG"
    // becomes "ABC-DEF-G", and "ABCDEF" becomes "ABC-DEF" without a separator at the end.
    if (separator.empty() || length < 1) return std::string(text);
    const auto size = static_cast<std::size_t>(length);
    std::string pieces(text.substr(0, size));
    for (auto start = size; start < text.size(); start += size)
        (pieces += separator) += text.substr(start, size);
    return pieces;
}

std::string removeBlanks(std::string_view text) {
    return text::replaceAll(text, " ", "");
}

std::string getBrandName() {
    if (!product::names.brandName.empty()) return product::names.brandName;
    const auto setup =
        fileManager::readTextFile(platform::installFolder() + R"(supt\auxfiles\setupInfo.txt)");
    return xmiUtils::getTag(setup, "BRANDING");
}

std::string getBrandAlias() {
    return product::names.brandAlias.empty() ? getBrandName() : product::names.brandAlias;
}

}  // namespace KeyUtils
