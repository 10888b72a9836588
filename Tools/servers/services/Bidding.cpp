// The maker's bidding service. It answers for the units that were asked, by the lines of a file such as "bids.txt"
// beside this one, and hears the notices of wins and losses itself. Tokens and ids are not printed.
//
//   bids=FILE                another file of lines; it is read for each request
//   validation_frame=TEXT    the secret that the game gets and must prove, with {user} and {time}

#include <sstream>

#include "base/Md5.h"
#include "base/Numbers.h"
#include "base/SafeFile.h"
#include "servers/services/Offers.h"

namespace servers {

namespace {

constexpr char Macros[] = "?price=${AUCTION_PRICE}&least=${AUCTION_MIN_TO_WIN}&reason=${AUCTION_LOSS}&phase=${PHASE}";

std::vector<std::string> unitsOf(const json::Value& body) {
    std::vector<std::string> units;
    for (const json::Value& point : body["meta_placements"]["placement_info"].asList())
        units.push_back(point["placement_id"].asText());
    for (const json::Value& point : body["google_bid_points"].asList())
        units.push_back(point["imp"][size_t(0)]["tagid"].asText());
    for (const json::Value& point : body["amazon_bid_points"].asList()) units.push_back(point["placement_id"].asText());
    return units;
}

bool isValid(const json::Value& body, std::string_view frame) {
    std::string text;
    for (std::string_view rest = frame.empty() ? "{user}{time}" : frame; !rest.empty();) {
        const std::string_view mark = rest.substr(0, 6);
        const bool isUser = mark == "{user}", isTime = mark == "{time}";
        text += isUser ? body["user_id"].asText() : isTime ? body["timestamp"].toText() : std::string(1, rest[0]);
        rest.remove_prefix(isUser || isTime ? mark.size() : 1);
    }
    return body["validation"].asText() == base::md5(text);
}

/// Of a line "UNIT STATUS [PRICE] [ratio=R]".
json::Object resultOf(const Servers& servers, const std::string& line) {
    std::string unit, status, price, ratio;
    std::istringstream(line.substr(0, line.find('#'))) >> unit >> status >> price >> ratio;
    json::Object result{{"placement_id", unit}, {"status", status}, {"bid_price", base::leadingNumber(price)}};
    if (status != "win") return result;
    result.insert({{"price_ratio", ratio.starts_with("ratio=") ? base::leadingNumber(ratio.substr(6)) : 1},
                   {"bid_adm", "markup of " + unit},
                   {"bid_nurl", servers.address("/notice/win/" + unit + Macros)},
                   {"bid_lurl", servers.address("/notice/loss/" + unit + Macros)}});
    return result;
}

Reply answer(Servers& servers, const Request& request) {
    const json::Value body = json::parse(request.body);
    if (!isValid(body, servers.settings().text("validation_frame"))) return {.status = 403};

    const std::vector<std::string> asked = unitsOf(body);
    std::istringstream lines(base::readFile(servers.settings().text("bids", offersFolder() + "bids.txt")).value_or(""));
    json::List results;
    for (std::string line; std::getline(lines, line);) {
        json::Object result = resultOf(servers, line);
        if (std::ranges::count(asked, result["placement_id"].asText())) results.push_back(std::move(result));
    }
    return {json::Value(json::Object{{"results", results}}).toText()};  // the listener packs JSON with gzip
}

std::string describeBid(const Request& request) {
    const json::Value body = json::parse(request.body);
    return "bids: request " + body["request_index"].toText() + " for " + json::Value(unitsOf(body)).toText();
}

std::string describeNotice(const Request& request) {
    std::string line = "bids: " + request.path.substr(std::size("/notice"));
    for (const auto& [name, value] : request.parameters)
        if (!value.starts_with('$')) line += " " + name + "=" + value;
    return line;
}

void install(Servers& servers) {
    servers.setAppValue("s2s_bidding", "vorn_server_host", servers.address(""));
    servers.setAppValue("s2s_bidding", "s2s_bidding_path", "/bids");
    servers.setAppValue("s2s_bidding", "firebase_project_id", "sample");
    servers.setAppValue("s2s_bidding", "validation_frame", servers.settings().text("validation_frame"));
    servers.route(
        BidPattern, [&](const Request& request) { return answer(servers, request); }, describeBid);
    servers.route(
        NoticePattern, [](const Request&) { return Reply{}; }, describeNotice);
}

const Service service("bidding", install);

}  // namespace

}  // namespace servers
