#include "online/analytics/analyticsService.h"

#include "core/program/TheRegistry.h"
#include "core/text/text.h"
#include "platform/encoding.h"

#include <QJsonArray>
#include <QJsonDocument>

#include <array>

namespace analyticsService {

namespace {

std::string quote(std::string_view text) {
    const QJsonArray single{platform::toCharacters(text)};
    const std::string array = QJsonDocument(single).toJson(QJsonDocument::Compact).toStdString();
    return array.substr(1, array.size() - 2);
}

std::string eventToJSON(std::string_view line) {
    constexpr std::array<std::string_view, 4> firstNames = {"TIMESTAMP", "SCREEN", "SUBCAT", "BUTTON"};
    const auto fields = text::split(line, ",");
    std::vector<std::string> members;
    for (std::size_t i = 0; i < fields.size(); ++i) {
        if (i < firstNames.size())
            members.push_back(member(firstNames[i], fields[i]));
        else if (i + 1 < fields.size())
            members.push_back(member(fields[i], fields[i + 1])), ++i;
    }
    return '{' + text::join(members, ",") + '}';
}

}  // namespace

std::string member(std::string_view name, std::string_view value) {
    return quote(name) + ':' + quote(value);
}

std::string eventsToJSON(std::string_view eventLines) {
    constexpr std::size_t shortest = 21;
    std::vector<std::string> events;
    text::forEachPiece(eventLines, "^", [&](std::string_view line) {
        if (line.size() >= shortest) events.push_back(eventToJSON(line));
    });
    return events.empty() ? std::string() : '[' + text::join(events, ",\r\n") + ']';
}

platform::HttpRequest uploadRequest(const std::string& json) {
    const TheRegistry settings;
    platform::HttpRequest request;
    request.url = settings.GetSetting("Analytics", "Endpoint", "");
    request.headers = {{"Content-Type", "application/json"}};
    request.body = json;
    const std::string token = settings.GetSetting("Analytics", "AccessToken", "");
    if (text::startsWithIgnoringCase(request.url, "https://") && !token.empty())
        request.headers.emplace_back("Authorization", "Bearer " + token);
    return request;
}

bool isAccepted(const platform::HttpAnswer& answer) {
    const std::string reply = text::lowerCase(text::replaceAll(answer.body, "\"", ""));
    return reply.starts_with("{success:true");
}

}  // namespace analyticsService
