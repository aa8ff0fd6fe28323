/*
 * Lets QUrl judge whether a text is a web address, and percent-encodes names that are to become
 * part of one.
 */
#include "platform/webAddress.h"

#include "platform/encoding.h"

namespace platform {

std::optional<QUrl> webAddress(std::string_view text) {
    const QUrl url(toCharacters(text).trimmed());
    const bool isWeb = url.scheme() == u"https" || url.scheme() == u"http";
    if (!isWeb || !url.isValid() || url.host().isEmpty()) return std::nullopt;
    return url;
}

std::string nameInAddress(std::string_view name) {
    return QUrl::toPercentEncoding(toCharacters(name)).toStdString();
}

}  // namespace platform
