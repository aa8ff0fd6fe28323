// A tutorial: the slides of one file, and the show that can be played of them.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct Tutorial {
    struct Slide {
        std::string image, text, linkKey;
        std::string events;  // has the words of its buttons: "BACK", "NEXT", "PLAY", "CLOSE"
    };
    struct Showing {
        int slide = 0, ticks = 1;
    };
    /// Of the show, in milliseconds.
    static constexpr int tick = 500;

    std::string title;
    std::vector<Slide> slides;  // one at least
    std::vector<Showing> playlist;

    static Tutorial fromText(std::string_view fileText);

    struct Link {
        std::string caption, address, qrPicture;  // the last is a path
    };
    /// From the table of links.
    static std::optional<Link> getSlideLink(const Slide& slide);
};
