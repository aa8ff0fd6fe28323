#include "core/text/timeHelpers.h"

#include "core/text/numbers.h"
#include "core/text/textHelpers.h"
#include "platform/clock.h"

#include <algorithm>

namespace Export {

void waitUntilTick(qint64 tick) {
    platform::sleep(std::max<qint64>(tick - platform::now(), 0));
}

}  // namespace Export

namespace Utils {

std::string dateAndTime() {
    return platform::dateTime().toString(QStringLiteral("yyyy-MM-dd HH:mm:ss")).toStdString();
}

std::string getElapsedText() {
    const qint64 now = platform::now();
    if (!elapsedSince) {
        elapsedSince = now;
        return "    0";
    }
    if (now - *elapsedSince >= 1'000'000) elapsedSince = now;
    const double seconds = static_cast<double>(now - *elapsedSince) / 1000;
    return padString(numbers::toText(numbers::roundTo(seconds, 1)), 6, 2, " ");
}

}  // namespace Utils
