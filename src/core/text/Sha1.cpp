#include "core/text/Sha1.h"

#include "core/text/text.h"
#include "core/text/textHelpers.h"

#include <QCryptographicHash>
#include <QtEndian>

namespace Sha1 {

std::string sha1String(std::string_view text) {
    if (text.empty()) return {};
    return text::replaceAll(sha1Bytes(text), " ", "");
}

std::string sha1Bytes(std::string_view bytes) {
    return sha1WordsToHex(sha1Digest(bytes));
}

Words sha1Digest(std::string_view bytes) {
    const auto digest =
        QCryptographicHash::hash(QByteArray::fromRawData(bytes.data(), static_cast<qsizetype>(bytes.size())),
                                 QCryptographicHash::Sha1);
    Words words;
    qFromBigEndian<std::uint32_t>(digest.data(), words.size(), words.data());
    return words;
}

std::string sha1WordsToHex(const Words& words) {
    std::string text;
    for (const auto word : words) {
        if (!text.empty()) text += ' ';
        text += Utils::toHexPadded(word, 8);
    }
    return text;
}

}  // namespace Sha1
