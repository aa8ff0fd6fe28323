// One page of a help document: its texts, its picture, and where they stand on the panel.
#pragma once

#include <QRectF>

#include <string>
#include <string_view>

/// Numbers stay the texts that they were read as.
struct ContextHelpScreen {
    std::string title, Text1, text2, pic, prev, nxt, link, url;
    std::string imageHeight, imageWidth;  // pixels
    // The picture's frame. All four are fractions of the page's width.
    std::string iFrameHeight, iFrameWidth, iFrameLeft, iFrametop;
    /// "L", "C" or "R" at the top, "F" where it was dragged, or one of nine places from "LT" to "RB".
    std::string iFrameAnchor;
    std::string stretchImage;  // "TRUE": it fills its frame
    std::string justify = "LEFT", fontSize = "14", text1Color = "6316128", text2Color = "6316128";
    float referenceWidth = 0, referenceHeight = 0;  // of the page, in twips; not stored

    bool operator==(const ContextHelpScreen&) const = default;

    void toObject(std::string_view text);
    std::string toString() const;
    void setNew(std::string_view newTitle);
    void setReferenceDims(float width, float height);

    /// The page's picture in a folder; empty when there is none.
    std::string pictureIn(std::string_view folder) const;

    // For authors

    /// Takes the picture of that file, in its own size at the top right.
    void initImage(std::string_view imageFile);
    /// "MOVETOPLEFT", "MOVECENTER", "MOVETOPRIGHT", or "FLOAT" by so many twips.
    void moveImage(std::string_view command, float dx = 0, float dy = 0);
    /// Makes the frame narrower by so many twips.
    void sizeImage(float delta);

    // For the panel

    /// In twips from the page's corner; what is not shown is empty.
    struct Layout {
        QRectF frame, text1, text2;
    };
    Layout layout() const;

  private:
    QRectF frame() const;
    void setFrame(const QRectF& twips);
};
