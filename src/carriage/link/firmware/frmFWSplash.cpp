#include "carriage/link/firmware/frmFWSplash.h"

#include "core/program/product.h"
#include "pattern/files/Encryption.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QVBoxLayout>

frmFWSplash::frmFWSplash() : Form("frmFWSplash", "About") {
    const std::pair<std::string, const char*> lines[] = {
        {product::names.title, "title"},
        {"Firmware Updater", "heading"},
        {"Version " + Encryption::state.versionText, nullptr},
        {"Touch here to close.", "hint"}};
    QVBoxLayout* const page = dialogPage(*this);
    for (const auto& [text, look] : lines) {
        auto* label = new QLabel(displayText(text));
        setLook(label, look);
        page->addWidget(label);
    }
}
