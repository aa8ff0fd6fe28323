// What a person sees on the screen and could touch, and by which names.
#pragma once

#include <QPointer>
#include <QStringList>
#include <QWidget>

#include <vector>

class PictureBox;

struct Thing {
    enum class Kind {
        control,  // also a tab, or an entry of a list or a menu
        cell,     // of the file dialog's page
        other     // a text, or a widget that has a name
    };

    QPointer<QWidget> widget;
    QRect place;  // in the widget
    QStringList names;
    Kind kind = Kind::control;
    int row = -1;  // of a list
    bool isEnabled = true;

    /// Scrolls to it.
    void bringIntoSight();
    bool isCovered() const;
};

/// An open menu or list, else the modal window, else the one that was opened last. Null without any.
QWidget* windowInFront();

/// All that is shown in a window, in the order in which it is read; also what a finger has to scroll to.
std::vector<Thing> thingsIn(QWidget& window);

/// Those of the best kind that go by a name: a caption, an object name or an accessible name. "Size > Reset"
/// are those nearest to the text "Size", "Reset#2" is the second.
std::vector<Thing> thingsCalled(QWidget& window, const QString& name);

/// The file or folder of that name in the file dialog, which turns to its page.
std::vector<Thing> cellsCalled(QWidget& window, const QString& name);

/// The largest picture of the window, or the one of that name.
PictureBox* drawingIn(QWidget& window, const QString& name = {});

/// All that can be read in a window, its caption first.
QStringList textsIn(QWidget& window);

/// A name for messages.
QString nameOf(const QWidget& widget);
