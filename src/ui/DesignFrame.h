// The frame in which all design screens stand, so that who knows one knows all: the bar at the top, the
// drawing with a hint above it, the panel of tools beside it and "Sew" at its foot. See docs/screens.md.
#pragma once

#include <QWidget>

#include <array>
#include <functional>
#include <string_view>

class Form;
class Panel;
class PanelPages;
class PictureButton;
class QBoxLayout;
class QLabel;
class ZoomView;

class DesignFrame : public QWidget {
    Q_OBJECT

  public:
    using Handler = std::function<void()>;

    /// Fills the screen, which then fills the monitor. "Back" closes it as a person does: mayClose() is
    /// asked.
    DesignFrame(Form& screen, std::string_view title);

    // The bar

    void setTitle(std::string_view title);
    /// Below the title: the name of the design or pattern that is open.
    void setSubtitle(std::string_view subtitle);

    enum Action { back, open, save, undo, redo, help, sew };
    /// Shows the button, in the place that it has on all screens. A second handler replaces the first.
    PictureButton* on(Action action, Handler handler);
    /// For a screen that answers another one: "OK", or that word, with a tick stands in the place of "Sew".
    PictureButton* onAnswer(Handler handler, std::string_view caption = "OK");
    /// For a screen whose work is dropped on the way back: "Back" reads "Cancel", and has its cross.
    void showBackAsCancel();
    /// To disable it, or to give it another word or picture.
    PictureButton* button(Action action) const { return buttons.at(action); }
    /// One of the screen's own actions, with a short word. There is room for six.
    PictureButton* addAction(std::string_view caption, std::string_view picture, Handler handler);

    // The drawing

    /// A ZoomView brings its zoom bar along. What is set after the drawing stands below it.
    void setDrawing(QWidget* drawing);
    void setDrawing(ZoomView* view);

    /// One sentence that says what to do next, or what is wrong. Each replaces the other.
    void setHint(std::string_view sentence);
    void setWarning(std::string_view sentence);
    /// A few figures beside the hint: "42 × 12 in".
    void setReadout(std::string_view figures);

    /// What stands in the drawing's place while there is nothing to show: a sentence, and the button that
    /// does what it says. Without a caption there is no button.
    void setFirstStep(std::string_view sentence, std::string_view caption = {}, std::string_view picture = {},
                      Handler handler = {});
    /// Shows the first step in place of the drawing, and keeps "Sew" disabled; or the drawing again.
    void setEmpty(bool isEmpty);

    // The panel

    /// The pages with their tabs; a single page has none.
    PanelPages& pages() const { return *fraPages; }
    Panel* addPage(std::string_view caption, std::string_view picture = {});
    /// Between the pages and "Sew": for the little that belongs to all pages.
    Panel& foot() const { return *fraFoot; }

    /// Of the panel in a window of that width.
    static int panelWidth(int windowWidth);

  protected:
    void resizeEvent(QResizeEvent* event) override;

  private:
    QWidget* makeBar();
    QLayout* makeStage();
    QWidget* makePanel();
    PictureButton* makeButton(Action action, std::string_view caption, std::string_view picture);

    std::array<PictureButton*, sew + 1> buttons{};
    std::array<Handler, sew + 1> handlers;
    Handler firstStep;

    QLabel *lblTitle, *lblSubtitle, *lblHint, *lblReadout, *lblFirstStep;
    PictureButton* btnFirstStep;
    QBoxLayout *ownActions, *hintRow;
    QWidget *fraDrawing, *fraFirstStep, *fraPanel;
    QWidget* zoomBar = nullptr;
    PanelPages* fraPages;
    Panel* fraFoot;
};
