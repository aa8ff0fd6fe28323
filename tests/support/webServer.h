// A web server on this machine that answers as a test says.
#pragma once

#include <QTcpServer>
#include <QTcpSocket>

#include <functional>
#include <string>
#include <utility>
#include <vector>

/// A whole answer with that body.
inline std::string ok(const std::string& body) {
    // The length counts bytes, not letters, and lets the client see the end of the body while the
    // connection stays open.
    return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

class WebServer {
  public:
    using Answer = std::function<void(QTcpSocket& client)>;

    explicit WebServer(Answer ofTest) : answer(std::move(ofTest)) {
        // No port is given, so the system picks a free one, which url asks for. Servers in several
        // tests thus do not collide.
        server.listen(QHostAddress::LocalHost);
        QObject::connect(&server, &QTcpServer::newConnection, &server, [this] {
            QTcpSocket* client = server.nextPendingConnection();
            QObject::connect(client, &QTcpSocket::readyRead, &server, [this, client] {
                requests.push_back(client->readAll().toStdString());
                answer(*client);
            });
        });
    }
    // Sends the text as it stands, status line and headers included, up to the first zero byte.
    explicit WebServer(const std::string& text)
        : WebServer([text](QTcpSocket& client) { client.write(text.c_str()); }) {}

    std::string url(const std::string& path = "") const {
        return "http://127.0.0.1:" + std::to_string(server.serverPort()) + '/' + path;
    }

    std::vector<std::string> requests;

  private:
    Answer answer;
    // Declared last and so destroyed first, while the answer and the requests its handlers use
    // still exist.
    QTcpServer server;
};
