// Stands for the programs of the desktop while it lives: shows what it is asked to open.
#pragma once

#include <QDesktopServices>
#include <QTextBrowser>

#include <array>
#include <string>

class Desktop : public QTextBrowser {
  public:
    Desktop() {
        for (const char* scheme : schemes)
            QDesktopServices::setUrlHandler(QLatin1String(scheme), this, "setSource");
    }
    ~Desktop() override {
        for (const char* scheme : schemes)
            QDesktopServices::unsetUrlHandler(QLatin1String(scheme));
    }
    std::string opened() const { return source().toString(QUrl::FullyEncoded).toStdString(); }

  private:
    QVariant loadResource(int, const QUrl&) override { return QStringLiteral("a page"); }

    const std::array<const char*, 5> schemes = {"http", "https", "file", "ftp", "mailto"};
};
