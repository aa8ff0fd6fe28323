// The base of all screens and dialogs. A screen is a class of its own:
//
//     class frmSelectFrame : public Form {
//       public:
//         frmSelectFrame();                     // makes the controls and lays them out
//       private:
//         bool mayClose(Closer closer) override;
//         PictureButton* btnHoopFrame = new PictureButton("Hoop Frame", this);
//     };
//
//     frmSelectFrame form;                      // a new object for each showing
//     form.showModal();                         // returns when the screen has closed
//     if (form.wasChosen) ...                   // the object is still there: read its results
//
// Controls get their texts and tips in the constructor. That is why callers make a new object for each
// showing: every showing then starts as designed, with nothing left over from the one before. What has to
// outlive a showing belongs to the engine behind the screen. A screen that is one object for the whole run
// (the home screen is one) keeps its fields and texts, and sets in onLoad() what must start afresh.
#pragma once

#include <QWidget>

#include <string_view>
#include <vector>

class Form : public QWidget {
    Q_OBJECT

  public:
    /// `name` is the class's own ("frmSelectFrame"), by which the form is found while it is loaded; `caption`
    /// stands in the window's frame.
    explicit Form(std::string_view name, std::string_view caption = {});

    /// A form that is destroyed while it is loaded just disappears: no question, no onUnload().
    ~Form() override;

    /// Loads and shows the form in front of all others and returns when it has been unloaded. show() does the
    /// same without waiting; then the others can still be used.
    void showModal();

    /// Closes the form from code. False when it stays open because mayClose() refused, or because it is being
    /// closed already. Modal forms in front of it are closed first. Can be called from any of the form's own
    /// handlers; showModal() returns when they have ended. Called from onLoad(), the form never appears.
    bool unload();

    /// Loads without showing, for those who need only what a loaded form holds. show() and showModal() load
    /// by themselves.
    void load();
    bool isLoaded() const;

    /// All loaded forms in the order in which they were loaded, and the first of them with that name.
    static const std::vector<Form*>& loadedForms();
    static Form* findLoaded(std::string_view name);

  protected:
    enum class Closer {
        person,  // the window's frame, the Escape key, the end of the desktop session
        program  // unload()
    };

    // The life of a form, in this order. Any of these may open other forms, unload this one, or wait.

    /// Before the form is visible.
    virtual void onLoad() {}
    /// With every showing, and whenever the size has changed. The controls have their new places by then.
    virtual void onResize() {}
    /// When the form has appeared, and again whenever a modal form in front of it has closed. Comes after the
    /// handler that opened that form has ended, and not at all if yet another one is in front by then.
    virtual void onActivate() {}
    /// Asked before the form closes: false keeps it open. The place for "Do you wish to save ...?".
    virtual bool mayClose(Closer) { return true; }
    /// The form will close now. It is still visible.
    virtual void onUnload() {}

    void setVisible(bool visible) override;
    void closeEvent(QCloseEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    /// Draws the edge of a dialog that has no frame: on a desktop without a window manager nothing else tells
    /// it from what lies behind.
    void paintEvent(QPaintEvent* event) override;
    /// Escape closes a dialog as its frame does; a screen that fills the monitor stays. Return presses the
    /// button that the window is there for, the one with the look "primary".
    void keyPressEvent(QKeyEvent* event) override;

  private:
    enum class Stage { unloaded, loading, loaded, closing };
    struct Showing;

    bool tryToClose(Closer closer);
    void finish();
    void appear();
    void activate();
    static void activateUnblocked();

    Stage stage = Stage::unloaded;
    Showing* showing = nullptr;  // the call of showModal() that waits for this form
};
