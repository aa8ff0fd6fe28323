// Uses the program as a person does, in a test program and, through the plugin, in the built one.
//
// Screens are modal and handlers block, so each call only notes a step. The steps are taken one after another
// while the program runs, each when the program has come to rest and the step is possible, or has been busy
// for two seconds: so also inside its waits. Under a JumpingClock the finger lets the time pass.
//
// Of every window that it meets it leaves a picture, and reports its faults (windowFaults.h). When it cannot
// go on it says what was on the screen.
#pragma once

#include <QPointF>
#include <QString>

#include <functional>
#include <memory>
#include <source_location>
#include <string_view>
#include <vector>

class Hand;
class QWidget;

class Finger {
  public:
    using Where = std::source_location;

    Finger();
    virtual ~Finger();

    // Steps. Things are in the window in front, and go by the names of thingsCalled() in things.h.

    void touch(std::string_view name, Where where = Where::current());
    /// On the keypad that is open, with its "OK": "12.5", "-3".
    void enterNumber(std::string_view number, Where where = Where::current());
    /// Touches the number, then the same.
    void setNumber(std::string_view name, std::string_view number, Where where = Where::current());
    /// In place of the text of the keyboard or the question that is open, with Enter.
    void enterName(std::string_view name, Where where = Where::current());
    /// In the file dialog, with the button that takes it: "Block\Garden Snail". What stands before the name
    /// are folders on the page, or buttons of the dialog.
    void chooseFile(std::string_view path, Where where = Where::current());
    /// In the file dialog for saving, in the folder that it shows.
    void saveAs(std::string_view name, Where where = Where::current());
    void pressKey(Qt::Key key, Where where = Where::current());

    /// In the units of the drawing, mostly inches: the largest picture in the window, or the one of that
    /// name.
    void touchAt(QPointF place, std::string_view drawing = {}, Where where = Where::current());
    void drag(std::vector<QPointF> way, std::string_view drawing = {}, Where where = Where::current());

    /// Waits until it is in front: "frmSettings".
    void expectWindow(std::string_view name, Where where = Where::current());
    /// Waits until it is part of something that can be read.
    void expectText(std::string_view text, Where where = Where::current());
    void expectNoText(std::string_view text, Where where = Where::current());

    /// Runs code: to look at what the program has done, or to push the carriage.
    void then(std::function<void()> code, Where where = Where::current());
    /// Waits, for half an hour of the program's time at most. The next step follows at once, however busy the
    /// program is: `when([&] { return moves() >= 50; }); touch("Stop");`
    void when(std::function<bool()> condition, Where where = Where::current());
    void wait(int milliseconds, Where where = Where::current());
    /// One more picture, of the window in front as it is then.
    void takePicture(std::string_view name, Where where = Where::current());

    /// A step of one's own. It is tried with the window in front until it answers with no obstacle.
    using Attempt = std::function<QString(QWidget& window, Hand& hand)>;
    void step(const QString& what, Attempt attempt, Where where = Where::current());

  protected:
    /// From now on the steps are taken whenever the program handles events.
    void begin();
    void end();
    bool hasStepsLeft() const;
    /// The step that comes next, and where it was noted.
    void reportNextStep(const QString& obstacle);

    virtual void report(const QString& failure, Where where) = 0;
    virtual void reportFault(const QString& fault, Where where) { report(fault, where); }
    /// After the last step, or the one that failed.
    virtual void finish() = 0;

    QString pictureFolder;  // with its slash; empty for the working folder

  private:
    class Walk;
    std::unique_ptr<Walk> walk;
};
