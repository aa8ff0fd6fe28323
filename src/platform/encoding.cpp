/*
 * Decodes bytes as UTF-8, or as Windows-1252 if that fails, and encodes only as UTF-8, so text
 * read the second way comes back as different bytes.
 */
#include "platform/encoding.h"

#include <QStringConverter>

#include <array>

namespace platform {

namespace {

// Where Windows-1252 differs from Latin-1: the bytes 0x80 to 0x9F. Its five gaps keep their own number.
constexpr std::array<char16_t, 32> differences{
    0x20AC, 0x0081, 0x201A, 0x0192, 0x201E, 0x2026, 0x2020, 0x2021, 0x02C6, 0x2030, 0x0160,
    0x2039, 0x0152, 0x008D, 0x017D, 0x008F, 0x0090, 0x2018, 0x2019, 0x201C, 0x201D, 0x2022,
    0x2013, 0x2014, 0x02DC, 0x2122, 0x0161, 0x203A, 0x0153, 0x009D, 0x017E, 0x0178};

QString fromWindows1252(QByteArrayView bytes) {
    QString result = QString::fromLatin1(bytes);
    // Latin-1 keeps each byte's number, so 0x93 picks entry 19, 0x201C.
    for (QChar& c : result)
        if (c >= u'\x80' && c <= u'\x9F') c = differences[c.unicode() - 0x80U];
    return result;
}

}  // namespace

QString toCharacters(std::string_view bytes) {
    const QByteArrayView view(bytes.data(), static_cast<qsizetype>(bytes.size()));
    // Stateless makes a sequence cut off at the end an error.
    QStringDecoder decoder(QStringDecoder::Utf8, QStringDecoder::Flag::Stateless);
    // The conversion to QString does the decoding; with auto, hasError() would be asked too early.
    QString result = decoder(view);
    return decoder.hasError() ? fromWindows1252(view) : result;
}

std::string toBytes(const QString& characters) {
    return characters.toStdString();
}

}  // namespace platform
