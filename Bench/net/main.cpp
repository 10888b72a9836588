// What the network costs: requests against bare libcurl, and the game's start and end while every server hangs. Ends
// with 1 when something takes more than it may.

#include <chrono>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <fstream>

#include <curl/curl.h>
#include <unistd.h>

#include "../DeafHost.h"
#include "../Verdicts.h"
#include "base/Busy.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Program.h"
#include "net/HttpClient.h"
#include "servers/Servers.h"

namespace fs = std::filesystem;

namespace {

// Both sides take turns, so that what disturbs one disturbs the other.
constexpr int Rounds = 50, Requests = 1000 / Rounds, Starts = 5;

/// Milliseconds of processor time on all threads, the server's among them; without end when the work failed.
double timeOf(const std::function<bool()>& work) {
    // The clock counts ticks of processor time, so sleeping costs nothing: 1,500,000 ticks at
    // 1,000,000 a second are 1,500 ms. A single failed round makes the whole sum infinite.
    const std::clock_t begin = std::clock();
    return work() ? double(std::clock() - begin) * 1000 / CLOCKS_PER_SEC : INFINITY;
}

bool sendAll(const std::string& address) {
    int answered = 0;
    for (int i = 0; i < Requests; ++i) {
        // The callback counts into a local variable, so the answer has to arrive before the
        // function returns. Waiting until nothing is busy and then stepping the scheduler finishes
        // each request before the next one, as the bare side does too.
        net::HttpClient::send(
            {.url = address, .callback = [&](const auto& response) { answered += response.succeeded; }});
        base::Busy::waitUntilIdle(60);
        engine::Scheduler::get().update(0);
    }
    // A lost or failed request makes the round fail, so that it can't pass as a quick one.
    return answered == Requests;
}

bool sendAllBare(const std::string& address) {
    // One handle serves all requests of a round, which lets libcurl keep its connection open
    // between them.
    CURL* handle = curl_easy_init();
    curl_easy_setopt(handle, CURLOPT_URL, address.c_str());
    // Ignores proxies named in the environment, which would otherwise stand between the client and
    // the local server.
    curl_easy_setopt(handle, CURLOPT_NOPROXY, "*");
    // The plus turns the lambda into a plain function pointer, which a variadic function needs.
    // The answer's bytes are dropped, but their full count must be returned, or libcurl aborts the
    // transfer.
    curl_easy_setopt(
        handle, CURLOPT_WRITEFUNCTION, +[](char*, size_t, size_t count, void*) { return count; });
    int answered = 0;
    for (int i = 0; i < Requests; ++i) answered += curl_easy_perform(handle) == CURLE_OK;
    curl_easy_cleanup(handle);
    return answered == Requests;
}

struct Life {
    // Starts at infinity, so a failed run, which returns an empty Life, never lowers a minimum. If
    // all runs fail, the figure stays beyond any limit.
    double firstScreen = INFINITY, closing = INFINITY;

    void takeLeast(const Life& other) {
        firstScreen = std::min(firstScreen, other.firstScreen);
        closing = std::min(closing, other.closing);
    }
};

/// Of a new player's game. It leaves two pictures, whose times tell when it was where.
Life playOnce(const fs::path& folder, const std::string& assets) {
    fs::remove_all(folder);
    fs::create_directories(folder);
    // The game's program is expected beside the benchmark's own, wherever it was started from.
    const fs::path steps = folder / "steps", game = fs::read_symlink("/proc/self/exe").parent_path() / "game";
    // The first picture is taken once "pause" is seen, the last one two seconds later as the final
    // step, after which the program closes.
    std::ofstream(steps) << "wait 0.1\nsee \"pause\"\npicture first.png\nwait 2\npicture last.png\n";
    const std::string command = "'" + game.string() + "' --offscreen --size 108x208 --data '" + folder.string() +
                                "' --content '" + assets + "' --steps '" + steps.string() + "' 2>/dev/null";
    // The clock of file times, as its values are compared with the times at which the pictures
    // were written.
    const auto begin = fs::file_time_type::clock::now();
    if (std::system(command.c_str()) != 0) return {};
    const auto end = fs::file_time_type::clock::now();
    using Milliseconds = std::chrono::duration<double, std::milli>;
    return {Milliseconds(fs::last_write_time(folder / "first.png") - begin).count(),
            Milliseconds(end - fs::last_write_time(folder / "last.png")).count()};
}

}  // namespace

int main() {
    // The process number keeps two benchmarks that run at once out of each other's folder.
    const fs::path folder = fs::temp_directory_path() / ("bench-net-" + std::to_string(getpid()));
    servers::Servers servers(folder);
    const std::string address = servers.address("/gateway.php");
    double ours = 0, bare = 0;
    // 50 rounds of 20 requests make the 1,000 for each side.
    for (int round = 0; round < Rounds; ++round) {
        bare += timeOf([&] { return sendAllBare(address); });
        ours += timeOf([&] { return sendAll(address); });
    }
    bench::withinTimes("1,000 requests, one after another, and bare libcurl", ours, 1.5, bare);

    const std::string assets = engine::builtAssetsFolder(), inRead = folder / "read", inConnect = folder / "connect";
    const DeafHost deaf;
    // Only now, since the same servers had to answer the requests above.
    servers.setFault("*", {servers::Fault::Hang});
    // The order decides what each copy contains: the first is written before the host is changed,
    // the second after it, so that only the second leads the hot update to the deaf host.
    servers.writeContent(assets, inRead);
    servers.setAppValue("hot_update", "host", deaf.address());
    servers.writeContent(assets, inConnect);
    // Remembered to prove later that the games did send requests to the hanging servers.
    const size_t answered = servers.requests().size();
    Life reading, connecting, alone;
    for (int start = 0; start < Starts; ++start) {
        reading.takeLeast(playOnce(folder / "data", inRead));
        connecting.takeLeast(playOnce(folder / "data", inConnect));
        alone.takeLeast(playOnce(folder / "data", assets));
    }
    // An empty Life is infinite, so the comparisons fail instead of praising a start that met no
    // obstacle.
    if (servers.requests().size() == answered) reading = {};  // nothing hung
    bench::withinTimes("the first screen with every server hanging, and none", reading.firstScreen, 1.15,
                       alone.firstScreen);
    bench::withinTimes("the same with the hot update hanging in its connect", connecting.firstScreen, 1.15,
                       alone.firstScreen);
    bench::atMost("closing while they hang", std::max(reading.closing, connecting.closing), 300, "ms");
    fs::remove_all(folder);
    return bench::hasFailed;
}
