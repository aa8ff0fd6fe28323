// How GoogleTest shows Qt's texts when a comparison fails; without it they are rows of byte objects. It is
// part of the headers that every test has without asking (tests/CMakeLists.txt).
#pragma once

#include <QString>

#include <ostream>

inline void PrintTo(const QString& text, std::ostream* stream) {
    *stream << '"' << text.toStdString() << '"';
}
