#include "ui/touchStyle.h"

#include <QAbstractButton>
#include <QAbstractItemView>
#include <QComboBox>
#include <QFile>
#include <QFileDialog>
#include <QPalette>
#include <QProxyStyle>
#include <QRegularExpression>
#include <QScrollArea>
#include <QScroller>
#include <QStyledItemDelegate>
#include <QTextEdit>

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

namespace {

using Tokens = QHash<QString, QString>;

// Takes the lines "@name: value;" out of the sheet.
Tokens takeTokens(QString& sheet) {
    static const QRegularExpression line(QStringLiteral(R"(^@(\w+):\s*([^;]+);.*\n)"),
                                         QRegularExpression::MultilineOption);
    Tokens tokens;
    for (const auto& match : line.globalMatch(sheet))
        tokens[match.captured(1)] = match.captured(2);
    return sheet.remove(line), tokens;
}

QString withTokens(const QString& sheet, const Tokens& tokens) {
    static const QRegularExpression use(QStringLiteral(R"(@(\w+))"));
    QString result;
    qsizetype from = 0;
    for (const auto& match : use.globalMatch(sheet)) {
        Q_ASSERT(tokens.contains(match.captured(1)));
        result += QStringView(sheet).mid(from, match.capturedStart() - from);
        result += tokens[match.captured(1)];
        from = match.capturedEnd();
    }
    return result += QStringView(sheet).mid(from);
}

QPalette makePalette(const Tokens& tokens) {
    const auto colour = [&tokens](const char* name) { return QColor(tokens[QString::fromLatin1(name)]); };
    QPalette palette(colour("card"), colour("paper"));
    palette.setColor(QPalette::Base, colour("card"));
    palette.setColor(QPalette::AlternateBase, colour("paper"));
    palette.setColor(QPalette::Highlight, colour("accent"));
    palette.setColor(QPalette::HighlightedText, colour("card"));
    palette.setColor(QPalette::Link, colour("accent"));
    palette.setColor(QPalette::LinkVisited, colour("accent"));
    palette.setColor(QPalette::PlaceholderText, colour("soft"));
    palette.setColor(QPalette::ToolTipBase, colour("ink"));
    palette.setColor(QPalette::ToolTipText, colour("card"));
    for (const auto role : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText}) {
        palette.setColor(role, colour("ink"));
        palette.setColor(QPalette::Disabled, role, colour("faint"));
    }
    return palette;
}

/// Qt holds a press back until it knows that no scrolling follows. On a scaled monitor it then hands it on at
/// a wrong place (6.4), and the tap is lost or takes another entry. So there it goes through at once, and a
/// button is let go when the scrolling begins.
void letPressesThrough(QWidget& viewport) {
    QScroller* const scroller = QScroller::scroller(&viewport);
    QScrollerProperties properties = scroller->scrollerProperties();
    properties.setScrollMetric(QScrollerProperties::MousePressEventDelay, 0);
    scroller->setScrollerProperties(properties);
    QObject::connect(scroller, &QScroller::stateChanged, &viewport, [&viewport](QScroller::State state) {
        if (state != QScroller::Dragging) return;
        for (QAbstractButton* button : viewport.findChildren<QAbstractButton*>())
            button->setDown(false);
    });
}

/// Lists and texts to read follow the finger that moves across them; a tap chooses, as ever. A system dialog
/// for files needs its double clicks, which get lost that way.
void scrollByFinger(QWidget* widget) {
    if (qobject_cast<QFileDialog*>(widget->window())) return;
    const auto* text = qobject_cast<QTextEdit*>(widget);
    auto* list = qobject_cast<QAbstractItemView*>(widget);
    if (list) {
        list->setVerticalScrollMode(QAbstractItemView::ScrollPerPixel);
        list->setHorizontalScrollMode(QAbstractItemView::ScrollPerPixel);
    } else if ((!text || !text->isReadOnly()) && !qobject_cast<QScrollArea*>(widget)) {
        return;
    }
#ifdef __SANITIZE_ADDRESS__
    // Qt forgets a few bytes of each list that goes.
    const __lsan::ScopedDisabler forgiven;
#endif
    QWidget* const viewport = static_cast<QAbstractScrollArea*>(widget)->viewport();
    if (widget->devicePixelRatioF() != 1 && !QScroller::hasScroller(viewport)) letPressesThrough(*viewport);
    QScroller::grabGesture(viewport, QScroller::LeftMouseButtonGesture);
}

/// What a style sheet cannot say: the grid of the layouts, and lists that are tall enough for fingers.
class TouchMetrics : public QProxyStyle {
  public:
    TouchMetrics() : QProxyStyle(QStringLiteral("Fusion")) {}

    int pixelMetric(PixelMetric metric, const QStyleOption* option, const QWidget* widget) const override {
        switch (metric) {
            case PM_LayoutLeftMargin:
            case PM_LayoutTopMargin:
            case PM_LayoutRightMargin:
            case PM_LayoutBottomMargin:
                return 16;
            case PM_LayoutHorizontalSpacing:
            case PM_LayoutVerticalSpacing:
                return 8;
            case PM_ButtonIconSize:
                return 32;
            case PM_SliderThickness:
                return 44;
            case PM_FocusFrameHMargin:  // before and behind the texts of lists
                return 9;
            case PM_HeaderDefaultSectionSizeVertical:
                return 48;
            default:
                return QProxyStyle::pixelMetric(metric, option, widget);
        }
    }

    int styleHint(StyleHint hint, const QStyleOption* option, const QWidget* widget,
                  QStyleHintReturn* data) const override {
        switch (hint) {
            case SH_ComboBox_Popup:  // a list below the box, not a menu across it
                return 0;
            case SH_Slider_AbsoluteSetButtons:  // the handle jumps to the finger
                return Qt::LeftButton;
            case SH_ComboBox_PopupFrameStyle:
                return QFrame::NoFrame;
            default:
                return QProxyStyle::styleHint(hint, option, widget, data);
        }
    }

    void drawPrimitive(PrimitiveElement element, const QStyleOption* option, QPainter* painter,
                       const QWidget* widget) const override {
        // On a selected entry the frame of the focus says nothing new and lies on the words like a veil.
        const bool isVeil = element == PE_FrameFocusRect && option->state.testFlag(State_Selected);
        if (!isVeil) QProxyStyle::drawPrimitive(element, option, painter, widget);
    }

    QSize sizeFromContents(ContentsType type, const QStyleOption* option, const QSize& contents,
                           const QWidget* widget) const override {
        const QSize size = QProxyStyle::sizeFromContents(type, option, contents, widget);
        return type == CT_ItemViewItem ? size.expandedTo({0, 44}) : size;
    }

    using QProxyStyle::polish;
    void polish(QWidget* widget) override {
        QProxyStyle::polish(widget);
        scrollByFinger(widget);
        // The list of a combo box takes the sheet's heights only with this delegate.
        auto* box = qobject_cast<QComboBox*>(widget);
        if (box && !qobject_cast<QStyledItemDelegate*>(box->itemDelegate()))
            box->setItemDelegate(new QStyledItemDelegate(box));
    }
};

}  // namespace

void applyTouchStyle(QApplication& application) {
    Q_INIT_RESOURCE(touch);
    QFile file(QStringLiteral(":/touch/touch.qss"));
    [[maybe_unused]] const bool isThere = file.open(QIODevice::ReadOnly);
    Q_ASSERT(isThere);
    QString sheet = QString::fromUtf8(file.readAll());
    const Tokens tokens = takeTokens(sheet);

    QApplication::setStyle(new TouchMetrics);
    QApplication::setPalette(makePalette(tokens));
    QFont font({QStringLiteral("Open Sans"), QStringLiteral("Segoe UI"), QStringLiteral("Noto Sans"),
                QStringLiteral("DejaVu Sans")});
    font.setPixelSize(18);
    application.setStyleSheet(withTokens(sheet, tokens));
    // Each change of the style brings back the desktop's own fonts for lists, menus and tips. This ends them.
    QApplication::setFont(font);
    // A finger takes longer for its second tap than a mouse button.
    QApplication::setDoubleClickInterval(500);
}

void setLook(QWidget* control, const char* look) {
    control->setProperty("look", look ? QVariant(QString::fromLatin1(look)) : QVariant());
    control->style()->unpolish(control);
    control->style()->polish(control);
    control->update();
}
