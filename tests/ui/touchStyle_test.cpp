/*
 * Applies the touch style to the whole application, draws controls and dialogs with it, and checks
 * Qt's messages and the drawn pixels. Both tests take the style off again at the end, since it
 * would change the look of widgets in later tests.
 */
#include "ui/touchStyle.h"

#include "support/ModalWindow.h"
#include "ui/Form.h"

#include <QtWidgets>

#include <gmock/gmock.h>

// Qt only complains about a fault in a style sheet and then draws what it understood.
TEST(TouchStyle, isUnderstoodByEveryControl) {
    // Static, because a message handler is a plain function pointer and its lambda can't capture a
    // local list.
    static QStringList complaints;
    const auto previous = qInstallMessageHandler(
        [](QtMsgType, const QMessageLogContext&, const QString& text) { complaints += text; });
    applyTouchStyle(*qApp);
    QWidget window;
    auto* layout = new QVBoxLayout(&window);
    for (QWidget* control :
         std::initializer_list<QWidget*>{new QPushButton,        new QToolButton, new QCheckBox,
                                         new QRadioButton,       new QLineEdit,   new QTextEdit,
                                         new QPlainTextEdit,     new QComboBox,   new QSpinBox,
                                         new QDoubleSpinBox,     new QListWidget, new QTreeWidget,
                                         new QTableWidget(2, 2), new QScrollBar,  new QSlider,
                                         new QProgressBar,       new QGroupBox,   new QTabWidget,
                                         new QMenuBar,           new QMenu,       new QLabel})
        layout->addWidget(control);
    // Drawing makes Qt apply the style to the controls, which is when complaints come up.
    window.grab();
    qInstallMessageHandler(previous);
    EXPECT_EQ(complaints.join(u'\n').toStdString(), "");
    qApp->setStyleSheet({});
}

TEST(TouchStyle, drawsTheEdgeOfADialogThatHasNoFrame) {
    applyTouchStyle(*qApp);
    for (const bool hasFrame : {true, false}) {
        Form form("frmTest");
        form.resize(200, 100);
        form.setWindowFlag(Qt::FramelessWindowHint, !hasFrame);
        const ModalWindow window("frmTest", [&](QWidget&) {
            const QImage picture = form.grab().toImage();
            // Compares the left edge with the middle: without a window frame they must differ, as
            // the style then draws an edge.
            EXPECT_EQ(picture.pixel(0, 50) == picture.pixel(100, 50), hasFrame);
            form.unload();
        });
        form.showModal();
    }
    qApp->setStyleSheet({});
}
