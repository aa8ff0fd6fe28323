#include "platform/http.h"

#include "platform/encoding.h"
#include "platform/paths.h"
#include "platform/webAddress.h"

#include <QCoreApplication>
#include <QEventLoop>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QPointer>
#include <QSaveFile>
#include <QTimer>

#include <memory>

namespace platform {

namespace {

constexpr auto noAddress = "This is no web address.";
constexpr auto notWhole = "The answer did not arrive whole.";

/// One for all requests, so that many small files from a server share a connection.
QNetworkAccessManager& network() {
    static QPointer<QNetworkAccessManager> manager;
    if (!manager) manager = new QNetworkAccessManager(QCoreApplication::instance());
    return *manager;
}

HttpAnswer failure(std::string reason) {
    HttpAnswer answer;
    answer.error = std::move(reason);
    return answer;
}

QNetworkRequest prepared(const HttpRequest& request, const QUrl& url) {
    QNetworkRequest result(url);
    // The bytes as they are: they are counted. Of a packed answer Qt takes any part for the whole.
    result.setRawHeader("Accept-Encoding", "identity");
    for (const auto& [name, value] : request.headers)
        result.setRawHeader(QByteArray::fromStdString(name), QByteArray::fromStdString(value));
    result.setAttribute(QNetworkRequest::RedirectPolicyAttribute,
                        request.headers.empty() ? QNetworkRequest::NoLessSafeRedirectPolicy
                                                : QNetworkRequest::SameOriginRedirectPolicy);
    result.setTransferTimeout(request.timeout);
    return result;
}

void waitFor(QNetworkReply& reply, QEventLoop::ProcessEventsFlags events) {
    QEventLoop loop;
    QObject::connect(&reply, &QNetworkReply::finished, &loop, &QEventLoop::quit);
    if (!reply.isFinished()) loop.exec(events);
    // The program is ending.
    if (!reply.isFinished()) reply.abort();
}

int statusOf(const QNetworkReply& reply) {
    return reply.attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
}

/// How many bytes we should get; -1 when nobody can tell. Qt does not always notice that a connection ended
/// too early: count them.
long long announcedLength(const QNetworkReply& reply) {
    // After a redirection Qt may list the lengths of both answers: "4, 5".
    bool isNumber = false;
    const auto length = reply.rawHeader("Content-Length").split(',').last().trimmed().toLongLong(&isNumber);
    return isNumber ? length : -1;
}

/// Although we asked for the bytes as they are. Some servers name the letters of a text in this place.
bool isPacked(const QNetworkReply& reply) {
    static const QByteArrayList packings{"gzip", "x-gzip", "deflate", "compress", "br", "zstd"};
    return packings.contains(reply.rawHeader("Content-Encoding").toLower());
}

/// The answer without its body, which is still to be read.
HttpAnswer answerOf(const QNetworkReply& reply) {
    const auto error = reply.error();
    if (error == QNetworkReply::OperationCanceledError) return failure("The server did not answer in time.");
    const int status = statusOf(reply);
    // Qt calls an answer like "404 Not Found" an error, too.
    const bool hasArrived =
        error == QNetworkReply::NoError || (error >= QNetworkReply::ContentAccessDenied && status >= 400);
    if (!hasArrived) return failure(toBytes(reply.errorString()));
    if (isPacked(reply)) return failure("The server sent a packed answer.");
    HttpAnswer answer;
    answer.status = status;
    return answer;
}

HttpAnswer wholeAnswerOf(QNetworkReply& reply) {
    HttpAnswer answer = answerOf(reply);
    if (!answer.error.empty()) return answer;
    answer.body = reply.readAll().toStdString();
    const auto announced = announcedLength(reply);
    const bool isWhole = announced < 0 || announced == static_cast<long long>(answer.body.size());
    return isWhole ? answer : failure(notWhole);
}

QNetworkReply* get(const HttpRequest& request, const QUrl& url) {
    return network().get(prepared(request, url));
}

QNetworkReply* post(const HttpRequest& request, const QUrl& url) {
    return network().post(prepared(request, url), QByteArray::fromStdString(request.body));
}

using Operation = QNetworkReply* (*)(const HttpRequest&, const QUrl&);

HttpAnswer ask(Operation operation, const HttpRequest& request) {
    const auto url = webAddress(request.url);
    if (!url) return failure(noAddress);
    const std::unique_ptr<QNetworkReply> reply(operation(request, *url));
    waitFor(*reply, QEventLoop::ExcludeUserInputEvents);
    return wholeAnswerOf(*reply);
}

void askLater(Operation operation, const HttpRequest& request, WhenAnswered whenDone) {
    const auto url = webAddress(request.url);
    if (!url) {
        QTimer::singleShot(0, &network(), [whenDone = std::move(whenDone)] { whenDone(failure(noAddress)); });
        return;
    }
    QNetworkReply* reply = operation(request, *url);
    QObject::connect(reply, &QNetworkReply::finished, &network(), [reply, whenDone = std::move(whenDone)] {
        reply->deleteLater();
        whenDone(wholeAnswerOf(*reply));
    });
}

/// A file on its way in. What has arrived stands beside the destination until it is whole.
class Download {
  public:
    Download(QNetworkReply& of, QSaveFile& to, const DownloadProgress& tell)
        : reply(of), file(to), progress(tell) {
        QObject::connect(&reply, &QNetworkReply::readyRead, &file, [this] { keepWhatCame(); });
        // Reported by the clock, not with the bytes: a stalled download must stop on demand, too.
        timer.callOnTimeout([this] { report(); });
        if (progress) timer.start(100);
    }

    HttpAnswer finish() {
        waitFor(reply, progress ? QEventLoop::AllEvents : QEventLoop::ExcludeUserInputEvents);
        timer.stop();
        if (!isStopped) keepWhatCame();
        if (!isStopped) report();
        if (isStopped) return failure("The download was stopped.");
        if (file.error() != QFileDevice::NoError) return failure(toBytes(file.errorString()));

        HttpAnswer answer = answerOf(reply);
        if (!answer.error.empty()) return answer;
        if (answer.status != 200) {
            answer.body = reply.readAll().toStdString();
            answer.error = "The server did not send the file.";
        } else if (file.pos() != announcedLength(reply)) {
            answer.error = notWhole;
        } else if (!file.commit()) {
            answer.error = toBytes(file.errorString());
        }
        return answer;
    }

  private:
    void keepWhatCame() {
        if (statusOf(reply) != 200 || !reply.isOpen() || file.error() != QFileDevice::NoError) return;
        // A full disk takes a part first, and tells why it takes no more with the rest.
        QByteArray bytes = reply.readAll();
        while (!bytes.isEmpty()) {
            const auto written = file.write(bytes);
            if (written <= 0) return reply.abort();
            bytes.remove(0, written);
        }
    }

    void report() {
        if (!progress || isReporting) return;
        isReporting = true;
        isStopped = !progress(file.pos(), announcedLength(reply));
        isReporting = false;
        if (isStopped) reply.abort();
    }

    QNetworkReply& reply;
    QSaveFile& file;
    const DownloadProgress& progress;
    QTimer timer;
    bool isReporting = false;
    bool isStopped = false;
};

}  // namespace

HttpAnswer httpGet(const HttpRequest& request) {
    return ask(get, request);
}
HttpAnswer httpPost(const HttpRequest& request) {
    return ask(post, request);
}

void httpGetLater(const HttpRequest& request, WhenAnswered whenDone) {
    askLater(get, request, std::move(whenDone));
}
void httpPostLater(const HttpRequest& request, WhenAnswered whenDone) {
    askLater(post, request, std::move(whenDone));
}

HttpAnswer download(const HttpRequest& request, std::string_view destination,
                    const DownloadProgress& progress) {
    const auto url = webAddress(request.url);
    if (!url) return failure(noAddress);
    QSaveFile file(realPath(destination));
    // What waits in a buffer when the disk is full would be missing from the file.
    if (!file.open(QIODevice::WriteOnly | QIODevice::Unbuffered)) return failure(toBytes(file.errorString()));
    const std::unique_ptr<QNetworkReply> reply(get(request, *url));
    return Download(*reply, file, progress).finish();
}

}  // namespace platform
