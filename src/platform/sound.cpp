#include "platform/sound.h"

#include "platform/paths.h"

#include <QAudioDevice>
#include <QAudioOutput>
#include <QFileInfo>
#include <QGuiApplication>
#include <QMediaDevices>
#include <QMediaPlayer>
#include <QPointer>
#include <QUrl>

namespace platform {

namespace {

/// A machine without sound is nothing to complain of on the console, as Qt does.
class QuietConsole {
  public:
    QuietConsole() = default;
    ~QuietConsole() { qInstallMessageHandler(usual); }
    QuietConsole(const QuietConsole&) = delete;
    QuietConsole& operator=(const QuietConsole&) = delete;

  private:
    static void ignore(QtMsgType, const QMessageLogContext&, const QString&) {}

    QtMessageHandler usual = qInstallMessageHandler(ignore);
};

bool hasLoudspeaker() {
#ifdef Q_OS_LINUX
    // Qt's usual choice crashes where not all of its parts are installed.
    if (!qEnvironmentVariableIsSet("QT_MEDIA_BACKEND")) qputenv("QT_MEDIA_BACKEND", "ffmpeg");
#endif
    return !QMediaDevices::defaultAudioOutput().isNull();
}

}  // namespace

void playSound(std::string_view path) {
    // A program without a screen has nobody to listen either.
    if (QGuiApplication::platformName() == u"offscreen") return;
    const QString file = realPath(path);
    const QuietConsole quiet;
    if (!QFileInfo(file).isFile() || !hasLoudspeaker()) return;

    // QSoundEffect swallows short sounds, and a player used again some of them. It belongs to the
    // application, so that it ends in time.
    static QPointer<QMediaPlayer> player;
    delete player;
    player = new QMediaPlayer(qApp);
    player->setAudioOutput(new QAudioOutput(player));
    player->setSource(QUrl::fromLocalFile(file));
    player->play();
}

}  // namespace platform
