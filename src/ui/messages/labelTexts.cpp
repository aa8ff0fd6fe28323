/*
 * Fills labels from small tagged files and lets a tap open the editor on them. useLabelText()
 * loads a label and hangs a TapToEdit on it, which calls editLabelText() at each press. That one
 * checks the developer switch at the time of the tap, and loads the label again after the editor
 * has closed.
 */
#include "ui/messages/labelTexts.h"

#include "core/files/fileManager.h"
#include "core/program/developerSwitches.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "platform/paths.h"
#include "ui/displayText.h"
#include "ui/messages/frmEditMe.h"
#include "ui/messages/textFont.h"

#include <QEvent>
#include <QFontInfo>
#include <QLabel>

namespace Utils {

namespace {

/// Font name, size in points and alignment, as the editor takes them.
std::string fontParms(const QLabel& label) {
    const int justify = label.alignment().testFlag(Qt::AlignRight)     ? 1
                        : label.alignment().testFlag(Qt::AlignHCenter) ? 2
                                                                       : 0;
    const QFontInfo font(label.font());
    // Pixels become points at 96 to the inch: 32 pixels are given as 24. textFont() turns them
    // back.
    return storedText(font.family()) + "," + numbers::toText(font.pixelSize() * 72 / 96.0) + "," +
           numbers::toText(justify);
}

}  // namespace

std::string labelFile(std::string_view labelName) {
    return platform::installFolder() + R"(supt\resources\EmbeddedText\LabelsAndText\)" +
           std::string(labelName) + ".txt";
}

void loadLabelText(QLabel& label, std::string_view labelName) {
    const std::string file = fileManager::readTextFile(labelFile(labelName));
    if (file.empty()) return;
    label.setText(displayText(xmiUtils::getTag(file, "TEXT")));
    const std::string fontName = xmiUtils::getTag(file, "FONTNAME");
    // A file without a font name changes the words alone; size and alignment stay as designed.
    if (fontName.empty()) return;
    label.setFont(textFont(label.font(), fontName, xmiUtils::getTag(file, "FONTSIZE")));
    // The file knows only left, right and centre, so the vertical part is carried over from the
    // design.
    const Qt::Alignment vertical = label.alignment() & Qt::AlignVertical_Mask;
    label.setAlignment(textAlignment(xmiUtils::getTag(file, "JUSTIFY")) | vertical);
}

void editLabelText(QLabel& label, std::string_view labelName) {
    if (!EnableHandler::getTrap("EDITFORMS")) return;
    frmEditMe editor;
    editor.init(labelName, storedText(label.text()), fontParms(label));
    editor.showModal();
    loadLabelText(label, labelName);
}

}  // namespace Utils

namespace {

class TapToEdit : public QObject {
  public:
    // As a child of the label it is deleted with it, and useLabelText() can find it there.
    explicit TapToEdit(QLabel& label) : QObject(&label) { label.installEventFilter(this); }

    std::string labelName;

  private:
    bool eventFilter(QObject* label, QEvent* event) override {
        if (event->type() == QEvent::MouseButtonPress)
            Utils::editLabelText(*static_cast<QLabel*>(label), labelName);
        // The press still reaches the label itself.
        return false;
    }
};

}  // namespace

void Utils::useLabelText(QLabel& label, std::string_view labelName) {
    loadLabelText(label, labelName);
    TapToEdit* tap = nullptr;
    // A second filter would open the editor twice for one tap, so an earlier one is kept and only
    // gets the new name.
    for (QObject* child : label.children()) {
        if (auto* const earlier = dynamic_cast<TapToEdit*>(child)) tap = earlier;
    }
    (tap ? tap : new TapToEdit(label))->labelName = labelName;
}
