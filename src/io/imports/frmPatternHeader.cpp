#include "io/imports/frmPatternHeader.h"

#include "core/text/text.h"
#include "pattern/files/patternFileBuilder.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/input/TouchKeys.h"
#include "ui/touchStyle.h"

#include <QCheckBox>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QVBoxLayout>

frmPatternHeader::frmPatternHeader()
    : Form("frmPatternHeader", "Pattern Header"),
      txtPatternName(new QLineEdit),
      txtArtistName(new QLineEdit),
      txtCopyrightInformation(new QPlainTextEdit),
      chkPasswordProtection(new QCheckBox(displayText("Password Protection"))),
      txtEditPassword(new QLineEdit) {
    txtEditPassword->setEchoMode(QLineEdit::Password);
    txtEditPassword->setPlaceholderText(displayText("Password"));
    // Matches the password field, which starts visible. The handler below would not adjust it, as
    // clicked is not sent for a change made by code.
    chkPasswordProtection->setChecked(true);
    // A finger on it leaves the keys with the field that they type into.
    chkPasswordProtection->setFocusPolicy(Qt::TabFocus);
    txtCopyrightInformation->setTabChangesFocus(true);
    // Its own least height would leave no room for the keys on a small monitor.
    txtCopyrightInformation->setMinimumHeight(96);
    setLook(cmdOK, "primary");

    auto* fields = new QGridLayout;
    fields->setHorizontalSpacing(16);
    fields->setVerticalSpacing(8);
    // The two columns with input fields share the spare width equally, and the labels keep to what
    // they need.
    fields->setColumnStretch(1, 1);
    fields->setColumnStretch(2, 1);
    fields->addWidget(new QLabel(displayText("Pattern Name")), 0, 0);
    fields->addWidget(txtPatternName, 0, 1);
    fields->addWidget(new QLabel(displayText("Artist Name")), 1, 0);
    fields->addWidget(txtArtistName, 1, 1);
    fields->addWidget(chkPasswordProtection, 2, 0);
    fields->addWidget(txtEditPassword, 2, 1);
    fields->addWidget(new QLabel(displayText("Copyright Information")), 0, 2);
    // One column wide and two rows high, so that it stands beside both the artist and the
    // password.
    fields->addWidget(txtCopyrightInformation, 1, 2, 2, 1);

    QVBoxLayout* const page = dialogPage(*this);
    page->addLayout(fields);
    page->addWidget(new TouchKeys);
    page->addLayout(answerRow({cmdCancel, cmdOK}));
    // The layouts have made the field a part of this window by now, so it can take the focus.
    txtPatternName->setFocus();

    connect(chkPasswordProtection, &QCheckBox::clicked, this, [this](bool isProtected) {
        // Made visible before it gets the focus, which a hidden field cannot hold. When the tick
        // is cleared the focus goes to the pattern name instead.
        txtEditPassword->setVisible(isProtected);
        (isProtected ? txtEditPassword : txtPatternName)->setFocus();
    });
    connect(cmdOK, &PictureButton::clicked, this, &frmPatternHeader::accept);
    connect(cmdCancel, &PictureButton::clicked, this, &frmPatternHeader::unload);
}

void frmPatternHeader::accept() {
    patternFileBuilder::Header typed;
    typed.title = storedText(txtPatternName->text());
    typed.artist = storedText(txtArtistName->text());
    // The box gives bare line feeds between lines, which are replaced by the program's own line
    // end.
    typed.copyright =
        text::replaceAll(storedText(txtCopyrightInformation->toPlainText()), "\n", text::lineEnd);
    // What was typed before the tick was cleared is still in the hidden field, so the tick and not
    // the text decides whether there is a password.
    if (chkPasswordProtection->isChecked()) typed.password = storedText(txtEditPassword->text());
    // Giving the optional a value is what marks the form as accepted: even with all fields blank,
    // OK returns a header.
    header = patternFileBuilder::buildHeaderText(typed);
    unload();
}

std::optional<std::string> frmPatternHeader::ask() {
    frmPatternHeader form;
    form.showModal();
    return form.header;
}
