// An upright rectangle in the inches of a design, whose y grows downward: of a pattern, a row, a zone or the
// whole quilt.
#pragma once

#include "geometry/points/MyPoint.h"

#include <algorithm>
#include <optional>
#include <string>
#include <string_view>

struct DesignBox {
    float lft = 0;
    float top = 0;
    float rgt = 0;
    float btm = 0;

    /// A box around nothing, which the first thing that it is widened by replaces.
    static constexpr DesignBox none(float limit = noMinimum) { return {limit, limit, -limit, -limit}; }
    bool isEmpty() const { return lft > rgt || top > btm; }

    float wid() const { return rgt - lft; }
    float hgt() const { return btm - top; }

    /// The edges belong to the box.
    bool contains(MyPoint point) const {
        return point.x >= lft && point.x <= rgt && point.y >= top && point.y <= btm;
    }
    bool contains(const DesignBox& other) const {
        return other.lft >= lft && other.rgt <= rgt && other.top >= top && other.btm <= btm;
    }
    bool meets(const DesignBox& other) const {
        return other.rgt >= lft && other.lft <= rgt && other.btm >= top && other.top <= btm;
    }

    void widen(const DesignBox& other) {
        *this = {std::min(lft, other.lft), std::min(top, other.top), std::max(rgt, other.rgt),
                 std::max(btm, other.btm)};
    }
    void widen(MyPoint point) { widen({point.x, point.y, point.x, point.y}); }

    DesignBox moved(float dx, float dy) const {
        return isEmpty() ? *this : DesignBox{lft + dx, top + dy, rgt + dx, btm + dy};
    }
    DesignBox grown(float margin) const { return {lft - margin, top - margin, rgt + margin, btm + margin}; }
    DesignBox rounded(int decimals) const;

    /// "left,top,right,bottom".
    std::string toString() const;
    /// For reports: the elements LEFT, TOP, RIGHT and BOTTOM, a line each, with a prefix before their names.
    std::string toTags(const std::string& indent, const std::string& prefix = {}) const;
    /// Nothing unless the text is four numbers.
    static std::optional<DesignBox> read(std::string_view text);

    bool operator==(const DesignBox& other) const = default;
};
