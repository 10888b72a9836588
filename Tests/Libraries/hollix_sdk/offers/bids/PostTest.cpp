/*
 * Checks that asyncPost() reports each post once, from another thread, with either a response or
 * none. post() turns that callback into a future, so a test can wait for the outcome as plain
 * text. The first test runs through answers and addresses of many kinds, the second plays a server
 * by hand that never finishes its headers.
 */
#include <future>

#include <httplib.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include "../Offers.h"
#include "base/Packing.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AsyncPost.h"

namespace {

using servers::Fault;
using servers::Reply;

struct PostTest : Offers {
    /// As "status body", or "none".
    static std::future<std::string> post(Text host, Text path) {
        // The promise is shared because the callback runs after post() has returned and a
        // std::promise can't be copied. A second call of the callback would make set_value()
        // throw.
        const auto outcome = std::make_shared<std::promise<std::string>>();
        ad::asyncPost(host, path, "{}", [outcome, caller = std::this_thread::get_id()](const httplib::Result& result) {
            EXPECT_NE(std::this_thread::get_id(), caller);
            outcome->set_value(result ? std::to_string(result->status) + " " + result->body : "none");
        });
        return outcome->get_future();
    }
    // The header tells the client to unpack the body, so a post that hears "yes" has unpacked it.
    static Reply packed(Text text) {
        return {.body = *base::deflate(text, base::Wrapper::Gzip),
                .type = "application/octet-stream",
                .headers = {{"Content-Encoding", "gzip"}}};
    }
};

TEST_F(PostTest, EveryPostHearsOfAResponseOrOfNone) {
    play([this] {
        const std::string host = servers().address("");
        servers().route("/packed", [](const auto&) { return packed("yes"); });
        servers().route("/sorry", [](const auto&) { return Reply{"sorry", 500}; });
        // Nine MiB of spaces pack into very little, so it is the unpacked size that makes this
        // answer count as none.
        servers().route("/bomb", [](const auto&) { return packed(std::string(9 << 20, ' ')); });
        servers().setFault("/endless", {Fault::Endless});

        const std::string rows[][3] = {
            {host, "/packed", "200 yes"},
            {host, "/sorry", "500 sorry"},
            {host, "/bomb", "none"},
            {host, "/endless", "none"},
            {"ftp://x", "/", "none"},
            {"http://127.0.0.1:99999999999999", "/", "none"},
            {"", "/", "none"},
            {"https://" + servers().host(), "/packed", "none"},
        };
        // get() waits, so the posts run one after another, and one that never reported would block
        // here.
        for (const auto& [to, path, outcome] : rows) EXPECT_EQ(post(to, path).get(), outcome) << to << path;

        const servers::Request first = servers().requests("/packed").at(0);
        EXPECT_EQ(first.method + " " + first.body, "POST {}");
        EXPECT_EQ(first.header("accept-encoding"), "deflate, gzip");
        EXPECT_EQ(first.header("content-type"), "application/json");
    });
}

TEST_F(PostTest, AnAnswerThatOnlyDripsIsGivenUpAfterAMinute) {
    play([] {
        // Binding to port 0 lets the system choose a free port, which getsockname() then reads
        // back.
        const int listener = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        ASSERT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), size), 0);
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        listen(listener, 1);

        auto outcome = post("http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)), "/");
        const int connection = accept(listener, nullptr, nullptr);
        engine::Scheduler& scheduler = engine::Scheduler::get();
        // Each drip moves the scheduler on by one second but waits a millisecond at most, so the
        // minute passes quickly. MSG_NOSIGNAL matters for the last drips: without it, writing to a
        // connection the client has closed could end the process with SIGPIPE.
        const auto drip = [&](std::string_view bytes) {
            send(connection, bytes.data(), bytes.size(), MSG_NOSIGNAL);
            scheduler.beginFrame();
            scheduler.update(1);
            return outcome.wait_for(std::chrono::milliseconds(1)) == std::future_status::ready;
        };
        // Counts the drips, and so the scheduler's seconds, the first line included. No empty line
        // is ever sent, so the headers stay open and only giving up ends the loop.
        int passed = 1;
        for (bool isOver = drip("HTTP/1.1 200 OK\r\n"); !isOver; ++passed) isOver = drip("More: to come\r\n");

        EXPECT_GE(passed, 60);
        EXPECT_EQ(outcome.get(), "none");
    });
}

}  // namespace
