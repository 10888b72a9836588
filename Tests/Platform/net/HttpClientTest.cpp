#include <future>

#include <arpa/inet.h>
#include <openssl/ssl.h>

#include "Loopback.h"
#include "Support/SelfSigned.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "net/Address.h"
#include "net/Certificates.h"
#include "net/HttpClient.h"

using namespace net;
using servers::Fault;
using servers::Reply;
using testing::HasSubstr;
using Method = HttpRequest::Method;

namespace {

struct HttpClientTest : Loopback {
    void send(HttpRequest request) {
        request.callback = [all = responses](const HttpResponse& response) { all->push_back(response); };
        HttpClient::send(std::move(request));
    }

    HttpResponse fetch(HttpRequest request) {
        responses->clear();
        send(std::move(request));
        EXPECT_TRUE(responses->empty()) << "never inside the call";
        deliver();
        EXPECT_EQ(responses->size(), 1u);
        HttpResponse response = responses->empty() ? HttpResponse() : responses->back();
        responses->clear();
        return response;
    }

    /// Takes one connection and lets `talk` have it.
    static std::pair<std::string, std::future<void>> acceptOne(std::function<void(int)> talk) {
        const int door = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in own{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof own;
        auto* address = reinterpret_cast<sockaddr*>(&own);
        EXPECT_EQ(bind(door, address, size) | listen(door, 1) | getsockname(door, address, &size), 0);
        return {"127.0.0.1:" + std::to_string(ntohs(own.sin_port)), std::async(std::launch::async, [=] {
                    const int connection = accept(door, nullptr, nullptr);
                    talk(connection);
                    close(connection);
                    close(door);
                })};
    }

    void TearDown() override {
        server.reset();
        deliver();
        responses->clear();
    }

    const std::shared_ptr<std::vector<HttpResponse>> responses = std::make_shared<std::vector<HttpResponse>>();
};

TEST_F(HttpClientTest, ARequestArrivesAsItWasMadeAndComesBackWithItsResponse) {
    server->route("/echo", [](const servers::Request& request) { return Reply{request.body}; });
    const std::string bytes("a\0\xff\r\n", 5);
    const HttpResponse response = fetch({.url = server->address("/echo?a={\"b c\":\"宝\"}&d=%41+\n"),
                                         .method = Method::Post,
                                         .headers = {"Content-Type: application/octet-stream"},
                                         .body = bytes,
                                         .tag = "mine",
                                         .userData = 3});
    EXPECT_TRUE(response.succeeded);
    EXPECT_EQ(response.body, bytes);
    EXPECT_EQ(response.request.tag, "mine");
    EXPECT_EQ(response.request.userData, 3);
    EXPECT_EQ(server->requests().at(0).query, "a={\"b%20c\":\"%E5%AE%9D\"}&d=%41+%0A");

    EXPECT_TRUE(fetch({.url = server->address("/echo"), .method = Method::Post}).succeeded);
    EXPECT_EQ(server->requests().at(1).method, "POST");
    EXPECT_EQ(server->requests().at(1).header("content-length"), "0");
}

TEST_F(HttpClientTest, HeadersKeepTheirOrder) {
    std::string came;
    auto [host, done] = acceptOne([&](int connection) {
        for (char letter; !came.ends_with("\r\n\r\n") && read(connection, &letter, 1) == 1;) came += letter;
    });
    fetch({.url = "http://" + host, .headers = {"Z: 1", "A: 2", "M: 3"}});
    done.wait();
    EXPECT_THAT(came, HasSubstr("Z: 1\r\nA: 2\r\nM: 3\r\n"));
}

TEST_F(HttpClientTest, ARefusalBringsItsBodyAndLogsNoSecret) {
    std::string logged;
    const auto before = base::log::setHook([&](auto, auto, std::string_view line) { logged += line; });
    server->route("/door", [](const auto&) { return Reply{"expired", 401}; });
    const HttpResponse response =
        fetch({.url = "http://me:secret@" + server->host() + "/door?key=secret", .headers = {"Token: secret"}});
    base::log::setHook(before);
    EXPECT_FALSE(response.succeeded);
    EXPECT_EQ(response.status, 401);
    EXPECT_EQ(response.body, "expired");
    EXPECT_EQ(logged, server->address("/door: status 401"));
}

TEST_F(HttpClientTest, WhatIsNoWholeAnswerHasTheStatusZero) {
    const auto redirect = [&](const char* path, const std::string& to) {
        server->route(path, [=](const auto&) { return Reply{.status = 302, .headers = {{"Location", to}}}; });
    };
    redirect("/to-file", "file:///etc/passwd");
    redirect("/circle", "/circle");
    redirect("/on", "/gateway.php");
    server->route("/large", [](const auto&) { return Reply{std::string((8 << 20) + 1, 'x')}; });
    server->setFault("/endless", {Fault::Endless});
    server->setFault("/cut.php", {Fault::CutOff});

    for (const char* path : {"/to-file", "/circle", "/large", "/endless", "/cut.php"}) {
        const HttpResponse response = fetch({server->address(path)});
        EXPECT_FALSE(response.succeeded) << path;
        EXPECT_EQ(response.status, 0) << path;
        EXPECT_EQ(response.body, "") << path;
    }
    EXPECT_TRUE(fetch({server->address("/on")}).succeeded);
}

TEST_F(HttpClientTest, WhatCannotBeSentFailsInTheNextFrameWithoutTheNetwork) {
    const uint64_t before = base::Busy::countSoFar();
    for (const std::string& url : {std::string(), std::string("file:///etc/passwd"), "http:///" + server->host(),
                                   server->host() + "/a.php", std::string("http://:80/a.php")})
        send({url});
    send({.url = server->address("/a.php"), .headers = {"A: 1\r\nB: 2"}});
    engine::Scheduler::get().update(0);
    EXPECT_EQ(responses->size(), 6u);
    EXPECT_TRUE(std::ranges::none_of(*responses, &HttpResponse::succeeded));
    EXPECT_EQ(base::Busy::countSoFar(), before);
}

TEST_F(HttpClientTest, ACertificateFailsUnlessTheHostTrustsIt) {
    const SelfSigned own;
    const std::string trusted = folder + "trusted.pem";
    own.writeTo(trusted);
    SSL_CTX* context = SSL_CTX_new(TLS_server_method());
    SSL* session = SSL_new(context);
    ASSERT_TRUE(SSL_use_certificate(session, own.certificate) && SSL_use_PrivateKey(session, own.key));

    for (const std::string& file : {std::string(), trusted}) {
        rootCertificates = file;
        SSL_clear(session);
        auto [host, done] = acceptOne([&](int connection) { SSL_set_fd(session, connection), SSL_accept(session); });
        const HttpResponse response = fetch({"https://" + host});
        done.wait();
        EXPECT_FALSE(response.succeeded);
        EXPECT_EQ(response.error.find("peer certificate") == std::string::npos, file == trusted) << response.error;
    }
    rootCertificates = "";
    SSL_free(session), SSL_CTX_free(context);
}

TEST_F(HttpClientTest, OneThatHangsOrIsSlowHoldsUpNoOther) {
    base::clock::step(0);
    server->setFault("/0.php", {Fault::Hang});
    server->setFault("/1.php", {Fault::Slow, 3});
    for (int i = 0; i < 10; ++i) send({server->address("/" + std::to_string(i) + ".php")});
    deliver();
    EXPECT_EQ(responses->size(), 8u);
    base::clock::advance(3.1);
    deliver();
    EXPECT_EQ(responses->size(), 9u);
    EXPECT_TRUE(std::ranges::all_of(*responses, &HttpResponse::succeeded));
    base::clock::run();
}

}  // namespace
