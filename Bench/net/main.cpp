// What the network costs: requests against bare libcurl, and the game's start and end while every server hangs. Ends
// with 1 when something takes more than it may.

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>

#include <curl/curl.h>
#include <unistd.h>

#include "base/Busy.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Program.h"
#include "net/HttpClient.h"
#include "servers/Servers.h"

namespace fs = std::filesystem;

namespace {

constexpr int Requests = 1000, Runs = 5;

double now() {
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

/// Milliseconds; without end when the work says that it failed.
double timeOf(const std::function<bool()>& work) {
    const double begin = now();
    return work() ? now() - begin : INFINITY;
}

/// The least of several runs of each, taken in turns, since all else is disturbance.
bool compare(const char* what, double limit, const std::function<double()>& ours, const std::function<double()>& peer) {
    double own = INFINITY, other = INFINITY;
    for (int run = 0; run < Runs; ++run) {
        own = std::min(own, ours());
        other = std::min(other, peer());
    }
    const bool fits = own < limit * other && std::isfinite(other);
    std::printf("%-52s %7.1f ms against %7.1f: %.2f of %g%s\n", what, own, other, own / other, limit,
                fits ? "" : "   TOO MUCH");
    return fits;
}

bool sendAll(const std::string& address) {
    int answered = 0;
    for (int i = 0; i < Requests; ++i) {
        net::HttpClient::send(
            {.url = address, .callback = [&](const auto& response) { answered += response.succeeded; }});
        base::Busy::waitUntilIdle(60);
        engine::Scheduler::get().update(0);
    }
    return answered == Requests;
}

bool sendAllBare(const std::string& address) {
    CURL* handle = curl_easy_init();
    curl_easy_setopt(handle, CURLOPT_URL, address.c_str());
    curl_easy_setopt(handle, CURLOPT_NOPROXY, "*");
    curl_easy_setopt(
        handle, CURLOPT_WRITEFUNCTION, +[](char*, size_t, size_t count, void*) { return count; });
    int answered = 0;
    for (int i = 0; i < Requests; ++i) answered += curl_easy_perform(handle) == CURLE_OK;
    curl_easy_cleanup(handle);
    return answered == Requests;
}

struct Life {
    double firstScreen = INFINITY, closing = INFINITY;
};

/// Of a new player's game. It leaves two pictures, whose times tell when it was where.
Life playOnce(const fs::path& folder, const std::string& assets) {
    fs::remove_all(folder);
    fs::create_directories(folder);
    const fs::path steps = folder / "steps", game = fs::read_symlink("/proc/self/exe").parent_path() / "game";
    std::ofstream(steps) << "wait 0.1\nsee \"pause\"\npicture first.png\nwait 2\npicture last.png\n";
    const std::string command = "'" + game.string() + "' --offscreen --size 108x208 --data '" + folder.string() +
                                "' --content '" + assets + "' --steps '" + steps.string() + "' 2>/dev/null";
    const auto begin = fs::file_time_type::clock::now();
    if (std::system(command.c_str()) != 0) return {};
    const auto end = fs::file_time_type::clock::now();
    using Milliseconds = std::chrono::duration<double, std::milli>;
    return {Milliseconds(fs::last_write_time(folder / "first.png") - begin).count(),
            Milliseconds(end - fs::last_write_time(folder / "last.png")).count()};
}

}  // namespace

int main() {
    const fs::path folder = fs::temp_directory_path() / ("bench-net-" + std::to_string(getpid()));
    servers::Servers servers(folder);
    const std::string address = servers.address("/gateway.php"), assets = engine::builtAssetsFolder(),
                      copy = folder / "assets";
    bool fits = compare(
        "1,000 requests, one after another, and bare libcurl", 1.5,
        [&] { return timeOf([&] { return sendAll(address); }); },
        [&] { return timeOf([&] { return sendAllBare(address); }); });

    servers.setFault("*", {servers::Fault::Hang});
    servers.writeContent(assets, copy);
    double closing = INFINITY;
    const auto withHangingServers = [&] {
        const size_t before = servers.requests().size();
        const Life life = playOnce(folder / "data", copy);
        if (servers.requests().size() == before) return double(INFINITY);  // nothing hung
        closing = std::min(closing, life.closing);
        return life.firstScreen;
    };
    fits &= compare("the first screen with every server hanging, and none", 1.15, withHangingServers,
                    [&] { return playOnce(folder / "data", assets).firstScreen; });
    std::printf("%-52s %7.1f ms of 300%s\n", "closing while they hang", closing, closing < 300 ? "" : "   TOO MUCH");
    fs::remove_all(folder);
    return fits && closing < 300 ? 0 : 1;
}
