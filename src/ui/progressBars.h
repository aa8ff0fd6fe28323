// Progress that is drawn on picture boxes, at once and without letting any input in: for work that keeps the
// program busy.
#pragma once

class PictureBox;

namespace progressBar {

/// Fills that fraction of the box, whatever its sign, and shows the box; or hides it.
void drawProgress(PictureBox& picture, double fraction, bool hide);

}  // namespace progressBar

/// The same in percent, for loops that report far more often than anything changes.
class MyProgressBar {
  public:
    /// Binds it to its box, at 0.
    void init(PictureBox& picture);
    void setValue(double percent);
    int value() const { return percentage; }
    void setVisible(bool visible);

  private:
    PictureBox* box = nullptr;
    int percentage = 0;
};
