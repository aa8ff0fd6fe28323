/*
 * Small windows that each do their work in the constructor: it puts widgets into the content panel
 * and connects them to lambdas. The exporter and the KPF window keep the chosen paths as members,
 * so one button works on what another has selected; the others need nothing beyond their widgets
 * and captured values. The conversions themselves are done by Export, OlvendPattern and
 * PointListUtils, whose text is shown or written here.
 */
#include "service/console/screen/inspectionWindows.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/KeyUtils.h"
#include "core/program/sysLinks.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/paths/pathTools.h"
#include "geometry/paths/patternFiles.h"
#include "pattern/files/Export.h"
#include "pattern/files/OlvendPattern.h"
#include "platform/picture.h"
#include "platform/placeNames.h"
#include "service/console/plotTester.h"
#include "ui/displayText.h"
#include "ui/launchers.h"
#include "ui/panel/Panel.h"
#include "ui/TextBox.h"

#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QScrollArea>

namespace {

std::string svgFolder() {
    return Defines::installed(R"(Patterns\SVG\)");
}

}  // namespace

frmSVGexporter::frmSVGexporter() : ToolWindow("frmSVGexporter", "SVG Exporter") {
    // Made at once, so that both "Export" and "Destination Folder" have a folder to work with.
    fileManager::createFolder(svgFolder());
    content->addNote("The drawings go to " + platform::withPlaceNames(svgFolder()));
    auto* lstFiles = content->add(new QListWidget);
    addButton("Get Files", [this, lstFiles] {
        Defines::setFileDialogMode(fileDialog::readPatterns);
        // The selection is shared state that outlives the dialog. Without clearing it, a cancelled
        // dialog would look like the former choice.
        fileDialog::state.multiFileSelection.clear();
        fileDialog::show();
        // Leaves the list of the last choice as it is when nothing was selected.
        if (fileDialog::state.multiFileSelection.empty()) return;
        paths.clear();
        lstFiles->clear();
        text::forEachPiece(fileDialog::state.multiFileSelection, "####", [&](std::string_view path) {
            // The full path is kept for the export, and only the displayed text has place names in
            // it. emplace_back returns the string just stored.
            lstFiles->addItem(displayText(platform::withPlaceNames(paths.emplace_back(path))));
        });
    });
    addButton("Export", [this] { exportAll(); });
    addButton("Destination Folder", [] { Utils::shellOpen(svgFolder()); });
}

// Exports file by file and goes on after a failure, collecting the names for one message at the
// end.
void frmSVGexporter::exportAll() const {
    std::string failed;
    for (const std::string& path : paths) {
        const std::string name = fileManager::getFileName(path);
        const std::string drawing = Export::patternFileToSvg(path);
        // An empty drawing counts as a failure and is tested first, so no empty file is written
        // for it.
        if (drawing.empty() ||
            !fileManager::writeTextFile(svgFolder() + fileManager::stripExtension(name) + ".svg", drawing))
            failed += "\r\n" + name;
    }
    TsUtilities::tsMessageBox("",
                              paths.empty()    ? "There are no files to export."
                              : failed.empty() ? "Done"
                                               : "These could not be exported:" + failed,
                              "OK");
}

frmMRVEngineExport::frmMRVEngineExport() : ToolWindow("frmMRVEngineExport", "Morvane Engine Export") {
    auto* txtPattern = content->add(new TextBox);
    addButton("Select Pattern", [txtPattern] {
        const std::string list = PointListUtils::patternFileToPointList("");
        // An empty list leaves the box as it was. The pattern's path is taken from the dialog's
        // shared state, so no other dialog may be shown between the two calls.
        if (!list.empty())
            txtPattern->setBytes(
                PointListUtils::pointListToEngineScript(list, fileDialog::state.fileDialogResult));
    });
}

frmDecryptKPF::frmDecryptKPF() : ToolWindow("frmDecryptKPF", "Decrypt KPF") {
    auto* txtKPF = content->add(new TextBox);
    addButton("Read KPF", [this, txtKPF] {
        if (chooseFile()) txtKPF->setBytes(OlvendPattern::recryptKPFfile(path));
    });
    addButton("Decrypt", [this, txtKPF] {
        // Shows the file twice, one reading below the other; the two differ only in the last
        // argument, which plainText sets to true.
        txtKPF->setBytes(plainText() + "\r\n\r\n" + OlvendPattern::unEncryptKPFfile(path, true, false));
    });
    addButton("DeArc", [this, txtKPF] {
        // The text before and after the arcs are removed, for comparison.
        txtKPF->setBytes(plainText() + "\r\n\r\n" + OlvendPattern::removeKpfArcs(plainText()));
    });
    addButton("Plot deArc", [this, txtKPF] {
        // Kept in a variable so that the box and the plot show the same lines.
        const std::string lines = OlvendPattern::removeKpfArcs(plainText());
        txtKPF->setBytes(lines);
        Utils::showPlotTester(PointListUtils::textLinesToPointList(lines), "", "TEST");
    });
    addButton("dArc to SVG", [this, txtKPF] {
        if (chooseFile()) txtKPF->setBytes(Export::patternFileToSvg(path));
    });
}

bool frmDecryptKPF::chooseFile() {
    Defines::setFileDialogMode(fileDialog::readPattern);
    const std::string chosen = fileDialog::show();
    // A cancelled dialog keeps the former path for the other buttons, while the result false tells
    // the caller to leave the box alone.
    if (!chosen.empty()) path = chosen;
    return !chosen.empty();
}

std::string frmDecryptKPF::plainText() const {
    // Converted anew from the current path on each call; nothing is kept between clicks.
    return OlvendPattern::unEncryptKPFfile(path, true, true);
}

frmWebLinks::frmWebLinks() : ToolWindow("frmWebLinks", "Web Links") {
    content->addNote(Defines::sysLinks.empty() ? "This installation has no links."
                                               : "Click below to test URL");
    auto* lstWebLinks = content->add(new QListWidget);
    std::vector<std::string> addresses;
    text::forEachPiece(xmiUtils::getTagNames(Defines::sysLinks), ",", [&](std::string_view name) {
        // Each name adds one row and one address, so a row number is also the index of its
        // address.
        lstWebLinks->addItem(
            displayText(std::string(name) + ":  " + addresses.emplace_back(Defines::getSysLink(name))));
    });
    // The addresses are copied into the handler at this moment, so the connection has to be made
    // after the loop has filled them.
    connect(lstWebLinks, &QListWidget::clicked, this,
            [addresses](const QModelIndex& link) { Utils::openWebLink(addresses.at(link.row())); });
}

frmDownLoadText::frmDownLoadText() : ToolWindow("frmDownLoadText", "Download Text") {
    auto* txtURL = content->add(new QLineEdit);
    auto* txtDownloaded = content->add(new TextBox);
    // Copies the two pointers; captured by reference, they would dangle once the constructor has
    // returned.
    addButton("Go", [=] { txtDownloaded->setBytes(KeyUtils::httpPost(storedText(txtURL->text()))); });
}

frmShowPic::frmShowPic(const platform::Picture& source) : ToolWindow("frmShowPic", "Show Picture") {
    auto* pic = new QLabel;
    // The pixmap is a copy of the image, so the source need not live as long as the window.
    pic->setPixmap(QPixmap::fromImage(source.image()));
    auto* room = new QScrollArea;
    room->setWidget(pic);
    const auto line = [](const char* name, double value) {
        // Rounded to three decimals, so 12.34567 is shown as 12.346. The labels are padded to 14
        // characters each to line the numbers up.
        return name + numbers::toText(numbers::roundTo(value, 3)) + "\r\n";
    };
    const platform::Scale& scale = source.scale();
    auto* txtDims = new TextBox;
    txtDims->setFixedWidth(320);
    txtDims->setBytes(line("Width:        ", source.width()) + line("Height:       ", source.height()) +
                      "\r\n" + line("Scale Width:  ", scale.width) + line("Scale Height: ", scale.height) +
                      line("Scale Left:   ", scale.left) + line("Scale Top:    ", scale.top));
    content->addRow({room, txtDims});
}
