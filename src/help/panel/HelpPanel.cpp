#include "help/panel/HelpPanel.h"

#include "core/text/numbers.h"
#include "ui/PictureButton.h"
#include "ui/twips.h"

#include <QMouseEvent>

#include <algorithm>
#include <iterator>

namespace {

/// A control as every screen has it: the frame in which it stands, its words, and the command of a click.
struct Part {
    int frame = 0;
    std::string_view caption = {};
    std::string_view command = {};
};

constexpr Part frames[] = {{}, {11}, {14}, {}, {}, {}, {}, {}, {7}, {5}, {}, {}, {11}, {11}, {10}, {}, {15}};

constexpr Part buttons[] = {
    {10, "E", "SETEDITMODE"},
    {6, "All Notes", "SHOWALLNOTES"},
    {10, "X", "CLOSEWIZARD"},
    {3, "Index", "SHOWINDEX"},
    {1, "Add Next", "AUTONEXT"},
    {3, "H", "SHOWSCREENHELP"},
    {8, "Save", "SAVEEDIT"},
    {10, "?", "SHOWEDITHELP"},
    {1, "New", "NEWALL"},
    {3, "Nxt", "NEXTSCREEN"},
    {1, "Functions", "DOFUNCTIONS"},
    {1, "Rename", "RENAME"},
    {3, "Pre", "PREVSCREEN"},
    {1, "Update", "COMMITUPDATES"},
    {6, "Save", "SAVENOTES"},
    {11, "Crop an Image", "GETCROPPED"},
    {11, "Toggle Stretch", "SETSTRETCH"},
    {11, "Reset", "RESETIMAGESIZE"},
    {1, "t", "SETEDITLITE"},
    {11, "Crop Current", "CROPIMAGE"},
    {11, "TL", "MOVETOPLEFT"},
    {11, "C", "MOVECENTER"},
    {11, "TR", "MOVETOPRIGHT"},
    {11, "Remove", "REMOVEIMAGE"},
    {8, "Cancel", "CANCELEDIT"},
    {10, "S", "SHRINK"},
    {1, "Reorganize", "REORGANIZE"},
    {8, "X", "DELETEURL"},
    {8, "Development Theme OFF", "BORDERS"},
    {10, "n", "NOTES"},
};

constexpr Part fields[] = {{14}, {1}, {8}, {6}, {1}, {10}, {1}, {8}, {14}};

constexpr Part labels[] = {
    {},
    {},
    {11, "", "GETIMAGE"},
    {11, "Get Image", "GETIMAGE"},
    {10, "This is fraHelp. It is visible for development access only"},
    {3, "Link", "OPENLINK"},
    {4, "Tap to Show Help", "UNSHRINK"},
    {5},
    {3, "(tap here to return)", "TAPHERE"},
    {8, "URL"},
    {1, "Title"},
    {1, "Next"},
    {1, "Previous"},
    {8, "Link Label"},
    {10},
    {8, "0", "STATUSNUMBER"},
    {14},
    {14},
    {6, "My Notes", "MYNOTES"},
    {11, "Screen Controls"},
    {15, "Loading..."},
    {},
    {},
    {},
    {},
    {},
    {},
    {11, "Image Controls"},
};

constexpr Part images[] = {{2}, {9}, {}, {4}};

// What the mouse does on the other controls, and what it means to the manager.
struct Gesture {
    QEvent::Type type;
    char kind;  // of the control: Frame, Label or Image
    int index;
    std::string_view word;
};
constexpr Gesture gestures[] = {
    {QEvent::MouseButtonPress, 'F', 12, "GETSTARTXY"},
    {QEvent::MouseButtonPress, 'F', 13, "GETSTARTXY"},
    {QEvent::MouseButtonPress, 'F', 14, "MOVEALL,TEXTCONTAINER"},
    {QEvent::MouseMove, 'F', 12, "MOVEANDSIZEIMAGE"},
    {QEvent::MouseMove, 'F', 13, "MOVEANDSIZEIMAGE"},
    {QEvent::MouseButtonRelease, 'F', 2, "MOVEALL,IMAGEFRAME"},
    {QEvent::MouseButtonRelease, 'F', 12, "MOVEIMAGEFINISH"},
    {QEvent::MouseButtonRelease, 'F', 13, "MOVEIMAGEFINISH"},
    {QEvent::MouseButtonRelease, 'L', 0, "MOVEALL,LABELS"},
    {QEvent::MouseButtonRelease, 'L', 7, "MOVEALL,LABELS"},
    {QEvent::MouseButtonRelease, 'L', 14, "MOVEALL,LABELS"},
    {QEvent::MouseButtonRelease, 'L', 16, "MOVEALL,LABELS"},
    {QEvent::MouseButtonRelease, 'L', 17, "MOVEALL,LABELS"},
    {QEvent::MouseButtonRelease, 'I', 0, "MOVEALL,IMAGE"},
    {QEvent::MouseButtonRelease, 'I', 1, "MOVEALL,IMAGE"},
    {QEvent::MouseButtonRelease, 'I', 3, "MOVEALL,IMAGE"},
};

}  // namespace

HelpPanel::HelpPanel(QWidget* screen, std::string_view helpScreenName)
    : QObject(screen),
      fraContextHelp(std::size(frames), screen),
      btnContextHelp(std::size(buttons), screen),
      txtContextHelp(std::size(fields), screen),
      lblContextHelp(std::size(labels), screen),
      imgContextHelp(std::size(images), screen),
      owner(screen),
      name(helpScreenName) {
    fraContextHelp[0]->hide();
    for (int i = 1; i < fraContextHelp.size(); ++i)
        fraContextHelp[i]->setParent(fraContextHelp[frames[i].frame]);
    for (int i = 0; i < btnContextHelp.size(); ++i) {
        btnContextHelp[i]->setParent(fraContextHelp[buttons[i].frame]);
        btnContextHelp[i]->setText(displayText(buttons[i].caption));
        btnContextHelp[i]->tag = buttons[i].command;
    }
    for (int i = 0; i < txtContextHelp.size(); ++i)
        txtContextHelp[i]->setParent(fraContextHelp[fields[i].frame]);
    for (int i = 0; i < lblContextHelp.size(); ++i) {
        lblContextHelp[i]->setParent(fraContextHelp[labels[i].frame]);
        lblContextHelp[i]->setText(displayText(labels[i].caption));
    }
    for (int i = 0; i < imgContextHelp.size(); ++i)
        imgContextHelp[i]->setParent(fraContextHelp[images[i].frame]);

    btnContextHelp.on(&PictureButton::clicked,
                      [this](int index) { sendHelpCommand(btnContextHelp[index]->tag); });
    watch(fraContextHelp, 'F');
    watch(lblContextHelp, 'L');
    watch(imgContextHelp, 'I');
}

template <typename Control>
void HelpPanel::watch(const ControlArray<Control>& controls, char kind) {
    for (int i = 0; i < controls.size(); ++i) {
        controls[i]->installEventFilter(this);
        places[controls[i]] = {kind, i};
    }
}

void HelpPanel::init(std::string_view subScreen) {
    sendHelpCommand(withScreenSize("INITCONTEXTHELP," + name + ',' + std::string(subScreen)));
}

void HelpPanel::sendHelpCommand(const std::string& command) {
    if (manager) manager(command, *this);
}

std::string HelpPanel::withScreenSize(const std::string& items) const {
    return items + ',' + numbers::toText(twipsFromPixels(owner->width())) + ',' +
           numbers::toText(twipsFromPixels(owner->height()));
}

bool HelpPanel::eventFilter(QObject* watched, QEvent* event) {
    const auto type = event->type();
    if (type != QEvent::MouseButtonPress && type != QEvent::MouseMove && type != QEvent::MouseButtonRelease)
        return QObject::eventFilter(watched, event);
    report(places.value(watched), static_cast<const QMouseEvent&>(*event));
    // Or the frame behind would report it as well.
    return true;
}

void HelpPanel::report(const Place& place, const QMouseEvent& event) {
    const auto gesture = std::ranges::find_if(gestures, [&](const Gesture& known) {
        return known.type == event.type() && known.kind == place.kind && known.index == place.index;
    });
    const bool isDrag = event.buttons() == Qt::LeftButton;
    if (gesture != std::end(gestures) && (event.type() != QEvent::MouseMove || isDrag)) {
        const QPoint at = event.position().toPoint();
        sendHelpCommand(withScreenSize(std::string(gesture->word) + ',' + numbers::toText(place.index) + ',' +
                                       numbers::toText(twipsFromPixels(at.x())) + ',' +
                                       numbers::toText(twipsFromPixels(at.y()))));
        // The picture grows or shrinks under the finger.
        if (event.type() == QEvent::MouseMove && place.index == 12) owner->repaint();
    }
    const bool isClick = event.type() == QEvent::MouseButtonRelease && place.kind == 'L';
    if (isClick) sendHelpCommand(std::string(labels[place.index].command));
}
