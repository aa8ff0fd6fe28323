// One page of a help document on the panel: its picture and its two texts, to read or to edit.
#pragma once

#include <QWidget>

#include <array>
#include <functional>
#include <string>

class HelpPicture;
class QTextEdit;
struct ContextHelpScreen;
struct HelpView;

class PageView : public QWidget {
  public:
    /// Told where a reader has tapped the page.
    explicit PageView(std::function<void(QPoint)> whenTapped);

    void display(const HelpView& view);
    void readEdits(ContextHelpScreen& page) const;

  private:
    bool eventFilter(QObject* watched, QEvent* event) override;

    std::function<void(QPoint)> onTap;
    std::array<QTextEdit*, 2> texts;
    HelpPicture* picture;
    QPoint pressedAt;
};
