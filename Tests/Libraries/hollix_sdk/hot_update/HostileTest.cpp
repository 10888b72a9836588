// Archives, disks and servers that mean harm or are at their end. Each costs one event, and the old version stays.

#include <atomic>
#include <csignal>
#include <thread>

#include <httplib.h>
#include <zlib.h>

#include "HotUpdateTest.h"
#include "Support/FullDisk.h"
#include "Support/SelfSigned.h"
#include "base/Md5.h"
#include "net/Certificates.h"
#include "servers/services/Downloads.h"

namespace {

using servers::Servers;

std::string number(uint32_t value, int bytes) {
    return std::string(reinterpret_cast<const char*>(&value), size_t(bytes));
}

/// An archive whose one entry holds so many MiB of zeros.
std::string archiveOf(const std::string& name, int mebibytes) {
    std::string zeros(1 << 20, '\0');
    std::string block(zeros.size(), '\0'), packed;
    z_stream stream{};
    deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, -MAX_WBITS, 8, Z_DEFAULT_STRATEGY);
    stream.next_in = reinterpret_cast<Bytef*>(zeros.data());
    stream.next_out = reinterpret_cast<Bytef*>(block.data());
    stream.avail_in = stream.avail_out = uInt(zeros.size());
    deflate(&stream, Z_FULL_FLUSH);
    block.resize(stream.total_out);
    deflateEnd(&stream);

    const uLong ofBlock = crc32(0, reinterpret_cast<const Bytef*>(zeros.data()), uInt(zeros.size()));
    uLong check = 0;
    for (int i = 0; i < mebibytes; ++i) {
        packed += block;
        check = crc32_combine(check, ofBlock, 1 << 20);
    }
    packed += number(3, 2);  // the last block, empty

    const std::string facts = number(20, 4) + number(Z_DEFLATED, 2) + number(0, 4) + number(uint32_t(check), 4) +
                              number(uint32_t(packed.size()), 4) + number(uint32_t(mebibytes) << 20, 4) +
                              number(uint32_t(name.size()), 4);
    const std::string entry = "PK\3\4" + facts + name + packed;
    const std::string listing = "PK\1\2" + number(20, 2) + facts + std::string(14, '\0') + name;
    return entry + listing + "PK\5\6" + number(0, 4) + number(0x10001, 4) + number(uint32_t(listing.size()), 4) +
           number(uint32_t(entry.size()), 4) + number(0, 2);
}

struct HostileTest : HotUpdateTest {
    HostileTest() {
        publish("p", {{"a", "old"}});
        withServers([this](Servers&) { run(); });
    }

    void offerArchive(Servers& servers, const std::string& bytes) {
        const json::Object download{
            {"file_id", base::md5(bytes)}, {"md5", base::md5(bytes)}, {"url", offerFile(servers, "archive", bytes)}};
        const json::Object patch{{"patch_name", "p"}, {"to_version", 2}, {"zip_download_list", json::List{download}}};
        servers.settings().set("hot_update_answer", json::Value(json::Object{{"patch", json::List{patch}}}).toText());
    }

    void expectFailure(const char* line) {
        EXPECT_THAT(takeReports(), testing::MatchesRegex("HotUpdateFail[^H]*patch_info=p:1"));
        EXPECT_THAT(takeLines("hot update"), testing::HasSubstr(line));
        EXPECT_EQ(read("a"), "old");
    }
};

TEST_F(HostileTest, AnArchiveStaysInItsFolderAndWithinItsSize) {
    withServers([this](Servers& servers) {
        offerArchive(servers, archiveOf("../x", 1));
        run();
        expectFailure("Could not open destination file");
        EXPECT_FALSE(std::filesystem::exists(root() + "/x"));

        offerArchive(servers, archiveOf("x", 1024));
        run();
        expectFailure("The archive holds too much");

        offerArchive(servers, archiveOf("x", 1));
        run();
        EXPECT_EQ(updates().getCurrentHotUpdatePatchInfo(), "p:2") << "A harmless one of the same make";
    });
}

TEST_F(HostileTest, AFullDiskOnlyPutsTheNewVersionOff) {
    const std::string large(3 << 20, 'n');
    publish("p", {{"a", large}});
    withServers([&](Servers&) {
        {
            const FullDisk full(1 << 20);
            run();
        }
        expectFailure("Could not write");

        run();
        EXPECT_TRUE(read("a") == large);
    });
}

TEST_F(HostileTest, AServiceIsHeardOnlyWhenItsCertificateIsTrusted) {
    launch([this] {
        std::signal(SIGPIPE, SIG_IGN);
        const SelfSigned own;
        httplib::SSLServer service(own.certificate, own.key);
        std::atomic<int> requests = 0;
        service.Post(".*", [&](const auto&, httplib::Response& response) {
            ++requests;
            response.set_content(R"({"patch": [{"patch_name": "p", "to_version": 0}]})", "application/json");
        });
        const int port = service.bind_to_any_port("127.0.0.1");
        std::thread listener([&] { service.listen_after_bind(); });
        asset("app.txt", "version = 3\n[hot_update]\nhost = https://127.0.0.1:" + std::to_string(port));
        run(15);
        expectFailure(to_string(httplib::Error::SSLServerVerification).c_str());
        EXPECT_EQ(requests, 0);

        net::rootCertificates = folder() + "/trusted.pem";
        own.writeTo(net::rootCertificates);
        run();
        EXPECT_EQ(requests, 1);
        HXHotUpdate::HotUpdateController::stop();
        service.stop();
        listener.join();
    });
}

}  // namespace
