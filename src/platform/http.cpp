#include "platform/http.h"

#include "platform/encoding.h"
#include "platform/paths.h"
#include "platform/webAddress.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QEventLoop>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QPointer>
#include <QSaveFile>
#include <QScopedValueRollback>
#include <QTimer>

#include <algorithm>
#include <optional>

namespace platform {

namespace {

constexpr auto noAddress = "This is no web address.";
constexpr auto notWhole = "The answer did not arrive whole.";
constexpr auto tooLong = "The answer is too long.";
constexpr auto wasStopped = "The transfer was stopped.";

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

constexpr const char* refusal = "refusal";

/// Ends a transfer for a reason of our own.
void refuse(QNetworkReply& reply, const char* reason) {
    reply.setProperty(refusal, QString::fromLatin1(reason));
    reply.abort();
}

/// For what stays in memory until it has all arrived.
void limitSize(QNetworkReply& reply, long long mostBytes) {
    // Qt reads on as long as there is something, and would not hear of an end while a server is quick enough.
    constexpr long long room = 1'000'000;  // that buffer never gets quite full
    reply.setReadBufferSize(mostBytes + room);
    QObject::connect(&reply, &QNetworkReply::readyRead, &reply, [&reply, mostBytes] {
        if (reply.bytesAvailable() > mostBytes) refuse(reply, tooLong);
    });
}

/// Of the outermost Wait.
struct Patience {
    QElapsedTimer time;
    std::shared_ptr<void> window;
    QNetworkReply* awaited = nullptr;
    bool isOver = false;
};
std::optional<Patience> patience;

void stopWaiting() {
    patience->isOver = true;
    if (patience->awaited) refuse(*patience->awaited, wasStopped);
}

/// Touches are held back only until the window is there: it keeps them from all others.
void waitInSight(QNetworkReply& reply, QEventLoop& loop) {
    constexpr qint64 unnoticed = 1000;
    const Wait wait;
    if (patience->isOver) return refuse(reply, wasStopped);
    const QScopedValueRollback awaiting(patience->awaited, &reply);
    if (waitWindow.show && !patience->window) {
        const auto left = static_cast<int>(std::max(unnoticed - patience->time.elapsed(), qint64{0}));
        QTimer::singleShot(left, &loop, &QEventLoop::quit);
        if (!reply.isFinished()) loop.exec(QEventLoop::ExcludeUserInputEvents);
        if (!reply.isFinished()) patience->window = waitWindow.show(stopWaiting);
    }
    if (!reply.isFinished())
        loop.exec(patience->window ? QEventLoop::AllEvents : QEventLoop::ExcludeUserInputEvents);
}

using Received = std::function<long long()>;

void waitFor(QNetworkReply& reply, const TransferProgress& progress, const Received& received) {
    QEventLoop loop;
    QObject::connect(&reply, &QNetworkReply::finished, &loop, &QEventLoop::quit);
    if (!progress) {
        waitInSight(reply, loop);
    } else {
        bool isReporting = false;
        const auto report = [&] {
            if (reply.property(refusal).isValid() || std::exchange(isReporting, true)) return;
            if (!progress(received(), announcedLength(reply))) refuse(reply, wasStopped);
            isReporting = false;
        };
        // By the clock, not with the bytes: a stalled transfer must stop on demand, too.
        QTimer timer;
        timer.callOnTimeout(report);
        timer.start(100);
        if (!reply.isFinished()) loop.exec();
        timer.stop();
        report();
    }
    // The program is ending.
    if (!reply.isFinished()) reply.abort();
}

/// Although we asked for the bytes as they are. Some servers name the letters of a text in this place.
bool isPacked(const QNetworkReply& reply) {
    static const QByteArrayList packings{"gzip", "x-gzip", "deflate", "compress", "br", "zstd"};
    return packings.contains(reply.rawHeader("Content-Encoding").toLower());
}

/// The answer without its body, which is still to be read.
HttpAnswer answerOf(const QNetworkReply& reply) {
    const QVariant reason = reply.property(refusal);
    if (reason.isValid()) return failure(toBytes(reason.toString()));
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
    // Of a file, any other success brings a piece or nothing.
    constexpr int wholeFile = 200, firstFailure = 300;
    if (reply.operation() == QNetworkAccessManager::GetOperation && answer.status > wholeFile &&
        answer.status < firstFailure)
        return failure(notWhole);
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

HttpAnswer ask(Operation operation, const HttpRequest& request, const TransferProgress& progress = {}) {
    const auto url = webAddress(request.url);
    if (!url) return failure(noAddress);
    const std::unique_ptr<QNetworkReply> reply(operation(request, *url));
    limitSize(*reply, request.mostBytes);
    waitFor(*reply, progress, [&reply] { return reply->bytesAvailable(); });
    return wholeAnswerOf(*reply);
}

void askLater(Operation operation, const HttpRequest& request, WhenAnswered whenDone) {
    const auto url = webAddress(request.url);
    if (!url) {
        QTimer::singleShot(0, &network(), [whenDone = std::move(whenDone)] { whenDone(failure(noAddress)); });
        return;
    }
    QNetworkReply* reply = operation(request, *url);
    limitSize(*reply, request.mostBytes);
    QObject::connect(reply, &QNetworkReply::finished, &network(), [reply, whenDone = std::move(whenDone)] {
        reply->deleteLater();
        whenDone(wholeAnswerOf(*reply));
    });
}

/// What has arrived of a file goes beside the destination until it is whole.
void keepWhatCame(QNetworkReply& reply, QSaveFile& file, long long mostBytes) {
    if (statusOf(reply) != 200 || !reply.isOpen() || file.error() != QFileDevice::NoError) return;
    const long long announced = announcedLength(reply);
    if (announced > mostBytes) return refuse(reply, tooLong);
    // Without an announcement nobody could tell whether it is whole.
    if (file.pos() + reply.bytesAvailable() > announced) return refuse(reply, notWhole);
    // A full disk takes a part first, and tells why it takes no more with the rest.
    QByteArray bytes = reply.readAll();
    while (!bytes.isEmpty()) {
        const auto written = file.write(bytes);
        if (written <= 0) return reply.abort();
        bytes.remove(0, written);
    }
}

}  // namespace

HttpAnswer httpGet(const HttpRequest& request, const TransferProgress& progress) {
    return ask(get, request, progress);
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
                    const TransferProgress& progress) {
    const auto url = webAddress(request.url);
    if (!url) return failure(noAddress);
    QSaveFile file(realPath(destination));
    // What waits in a buffer when the disk is full would be missing from the file.
    if (!file.open(QIODevice::WriteOnly | QIODevice::Unbuffered)) return failure(toBytes(file.errorString()));
    const std::unique_ptr<QNetworkReply> reply(get(request, *url));
    const auto keep = [&] { keepWhatCame(*reply, file, request.mostBytes); };
    limitSize(*reply, HttpRequest().mostBytes);  // of the page that comes instead
    QObject::connect(reply.get(), &QNetworkReply::readyRead, &file, keep);
    waitFor(*reply, progress, [&] {
        keep();
        return file.pos();
    });
    keep();
    if (file.error() != QFileDevice::NoError) return failure(toBytes(file.errorString()));

    HttpAnswer answer = answerOf(*reply);
    if (!answer.error.empty()) return answer;
    if (answer.status != 200) {
        answer.body = reply->readAll().toStdString();
        answer.error = "The server did not send the file.";
    } else if (file.pos() != announcedLength(*reply)) {
        answer.error = notWhole;
    } else if (!file.commit()) {
        answer.error = toBytes(file.errorString());
    }
    return answer;
}

Wait::Wait() : isOutermost(!patience) {
    if (!isOutermost) return;
    patience.emplace();
    patience->time.start();
}

Wait::~Wait() {
    if (isOutermost) patience.reset();
}

}  // namespace platform
