// What happens to files on their way, for the tests of their readers.
#pragma once

#include <algorithm>
#include <random>
#include <string>
#include <vector>

/// The file wiped and doubled; and at so many places each cut off, with wrong bytes, and with a huge number.
inline std::vector<std::string> damaged(const std::string& good, std::size_t places = 40) {
    std::mt19937 random(7);
    const auto anywhere = [&](const std::string& file) { return random() % file.size(); };
    std::vector<std::string> files{"", std::string(1000, '\0'), std::string(1000, '\xFF'), good + good};
    for (std::size_t i = 0; i < places; ++i) {
        files.push_back(good.substr(0, good.size() * i / places));
        auto& changed = files.emplace_back(good);
        for (std::size_t k = 0; k <= i % 4; ++k)
            changed[anywhere(good)] = static_cast<char>(random());
        const auto number = good.find_first_of("0123456789", anywhere(good));
        files.emplace_back(good).insert(std::min(number, good.size()),
                                        i % 2 == 0 ? "4000000" : "99999999999999999999");
    }
    return files;
}
