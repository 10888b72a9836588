/*
 * Runs the event logger against a simulated cloud and checks what arrives there. Events get a
 * running number in vorn_idx, wait in a queue, leave as a batch, and stay in a stored backlog
 * until an answer settles them; the tests mostly compare the numbers sent with the numbers
 * received. One call of open is one launch: stored data passes on to the next launch of the same
 * test, while the server's records and faults start afresh. Uploads finish in the background, so a
 * test lets them settle before it looks at the server.
 */
#include <cstdlib>
#include <filesystem>
#include <numeric>
#include <thread>

#include "Online.h"
#include "base/Busy.h"
#include "base/Clock.h"
#include "hollix_sdk/HolliXClass/cloud_log/VornEventLogger.h"
#include "hollix_sdk/HolliXClass/cloud_log/VornEventStorage.h"
#include "hollix_sdk/HolliXClass/cloud_log/VornLogRequestHandle.h"
#include "hollix_sdk/HolliXClass/cloud_log/VornLogTokenHandle.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "keyvalue/Store.h"
#include "servers/services/CloudLog.h"

namespace {

using namespace vornlog;
using servers::CloudLog;
using servers::Tokens;
using Numbers = std::vector<int>;
using Backlog = std::vector<std::string>;

// Both ends are included: range(1, 3) gives 1, 2, 3 and range(4, 4) gives 4 alone. A last below
// first - 1 would turn into a huge size.
Numbers range(int first, int last) {
    Numbers numbers(size_t(last - first + 1));
    std::iota(numbers.begin(), numbers.end(), first);
    return numbers;
}

struct CloudLogTest : Online {
    static constexpr char BacklogKey[] = "VornGoogleLogEventsV2";

    /// The uploads' notices take no numbers here, unless a test switches them on.
    CloudLogTest() { asset("sdk_event.json", "{}"); }

    /// The hub has registered before, so that making it sends nothing either.
    void open(const std::string& log, const std::function<void()>& story) {
        // The text lands below the section's heading, so a line such as "project_id =" sets that
        // entry for this launch.
        online("[VornGoolgLog]\n" + log, [&] {
            settings().set("ana20201231_k1reg", true);
            story();
        });
    }
    // Settling first gets the opening traffic, the token's request included, out of the way before
    // the story counts anything. Tests that must see the first token request call the other
    // overload with an empty text.
    void open(const std::function<void()>& story) {
        open("", [&] {
            confirmLoggingState();
            settle();
            story();
        });
    }

    static void send(int count) {
        for (int i = 0; i < count; ++i) sendEvent("e");
    }
    void flush() {
        onResume();
        settle();
    }
    CloudLog& cloud() { return servers().state<CloudLog>(); }
    // Lists the numbers in the order of arrival, so comparing with a range reveals a loss, a
    // double or a swap at once. A record without a number counts as 0, because atoi gives 0 for an
    // empty text.
    Numbers accepted() {
        Numbers numbers;
        for (const json::Value& record : cloud().records())
            numbers.push_back(atoi(record["vorn_idx"].asText().c_str()));
        return numbers;
    }
    static Backlog backlog() { return VornEventStorage::store().get<Backlog>(BacklogKey); }
};

// ---- Records

TEST_F(CloudLogTest, ABatchAsItTravels) {
    open([this] {
        // The lone byte \xE5 begins a UTF-8 character that never ends, and must arrive as the
        // replacement character instead of spoiling the whole body.
        sendEvent("named", {{"insertId", "i"}, {"time", "mine"}, {"cut", "美\xE5"}});
        // Values travel as text: 3.0 becomes "3", while 2.5 and 5e9, which is beyond a 32-bit int,
        // get six decimals; true becomes "1" and a list becomes empty. This kind of event also
        // goes without the common fields such as user_id and ver.
        sendFirebaseEvent("hub", vornAnalytics::ANA_kUpdateCountry,
                          {{"a", 2.5}, {"b", 3.0}, {"c", true}, {"d", json::List{1}}, {"e", 5e9}, {"timestamp", "t"}});
        settle();
        const servers::Request upload = servers().requests(CloudLog::Path).at(0);
        // The local time depends on the machine's time zone, so it is taken from the received
        // record and put into the expected text.
        const std::string localTime = cloud().records().at(0)["local_time"].asText();
        EXPECT_EQ(upload.header("content-type"), "application/json");
        EXPECT_EQ(upload.body,
                  R"({"resource":{"type":"generic_node","labels":{"project_id":"gems-sample"}},"entries":[)"
                  R"({"jsonPayload":{"event_name":"named","cut":"美�","insertId":"i","time":"mine","local_time":")" +
                      localTime + R"(","vorn_idx":"1","time":"1800000000","user_id":")" +
                      HollixFile::getInstance()->getRandomUUID() +
                      R"(","ver":"1","pkg_n":"org.example.gems","group":"0","plt":"Android"},"insertId":"i"},)"
                      R"({"jsonPayload":{"event_name":"hub","vorn_idx":"2","a":"2.500000","b":"3","c":"1","d":"",)"
                      R"("e":"5000000000.000000","timestamp":"t"},"timestamp":"t"}],)"
                      R"("logName":"projects/gems-sample/logs/events"})");
        EXPECT_EQ(generateZuluTimeStamp(), "2027-01-15T08:00:00Z");
        // The id is the same moment without its separators, followed by a five-digit number that
        // doesn't start with 0.
        EXPECT_THAT(generateEventId(), testing::MatchesRegex("20270115T080000-[1-9][0-9]{4}"));
    });
}

TEST_F(CloudLogTest, ABatchGoesAtTwentyRecordsEachMinuteAndAtAPause) {
    open([this] {
        // Nineteen records must wait and the twentieth sends them. The next record goes alone when
        // its minute is full, at 59 + 1 seconds, and the one after that goes with the pause.
        send(19);
        settle();
        EXPECT_EQ(count(CloudLog::Path), 0u);
        send(1);
        settle();
        EXPECT_EQ(accepted(), range(1, 20));
        send(1);
        seconds(59);
        EXPECT_EQ(count(CloudLog::Path), 1u);
        seconds(1);
        EXPECT_EQ(accepted(), range(1, 21));
        send(1);
        onPause();
        ASSERT_TRUE(base::Busy::waitUntilIdle(60));  // No frame comes after a pause.
        EXPECT_EQ(accepted(), range(1, 22));
        settle();
        // The resume has nothing left to send, so the count stays at the three uploads made for
        // the twenty, the minute and the pause.
        flush();
        EXPECT_EQ(count(CloudLog::Path), 3u);
        EXPECT_EQ(backlog(), Backlog());
    });
}

TEST_F(CloudLogTest, TheNoticeOfAnUploadJoinsItsBatch) {
    asset("sdk_event.json", R"({"activated": {"VGL_SendToServer_Start": 1, "VGL_SendToServer_Succeed": 1,
                                              "VGL_SendToServer_Failed": 1, "VGL_SendToServer_NoResponse": 1}})");
    open([this] {
        // The upload's Start notice is added before the batch is closed, so three events arrive as
        // four records.
        send(3);
        flush();
        ASSERT_EQ(accepted(), range(1, 4));
        servers().setFault(CloudLog::Path, {Fault::Fail});
        flush();
        // A completion without a response must still produce a notice. It carries the number of
        // the latest batch, 2, but neither size nor code.
        VornLogRequestHandle::_onRequestCompleted(nullptr, {});
        servers().setFault(CloudLog::Path, {});
        flush();
        std::string notices;
        for (const json::Value& record : cloud().records() | std::views::drop(3)) {
            // Cutting 17 characters removes "VGL_SendToServer_" and leaves the kind of notice.
            notices += record["event_name"].asText().substr(17) + " " + record["vornctm_idx"].asText() + "/" +
                       record["vornctm_size"].asText() + "/" + record["vornctm_code"].asText() + ", ";
        }
        // Each entry reads batch/size/code. Batch 2 holds the Succeed of batch 1 and its own
        // Start, hence 2/2. Batch 3 holds those two again, then Failed, NoResponse and its own
        // Start, hence 3/5.
        EXPECT_EQ(notices, "Start 1/4/, Succeed 1/4/200, Start 2/2/, Failed 2/2/500, NoResponse 2//, Start 3/5/, ");
    });
}

// ---- What is lost, and what isn't

TEST_F(CloudLogTest, OnlyAnAnswerOf200Or400EndsARecord) {
    const struct {
        Fault fault;
        bool isKept;
    } cases[] = {
        {{}, false},
        {{.kind = Fault::Fail, .status = 400}, false},
        {{.kind = Fault::Fail, .status = 401}, true},
        {{Fault::Fail}, true},
        {{Fault::Hang}, true},
    };
    for (const auto& [fault, isKept] : cases) {
        for (const bool pauses : {false, true}) {
            SCOPED_TRACE(testing::Message() << fault.kind << " " << fault.status << (pauses ? ", with pauses" : ""));
            // Without the data of the previous case the numbering starts at 1 again, which the
            // expected ranges rely on.
            std::filesystem::remove_all(folder() + "/data");
            open([&] {
                servers().setFault(CloudLog::Path, fault);
                send(3);
                // Two pauses in a row, ahead of the answer being settled, must neither lose a
                // record nor store it twice.
                for (int i = 0; pauses && i < 2; ++i) onPause();
                flush();
                flush();
                EXPECT_EQ(accepted(), fault.kind == Fault::None ? range(1, 3) : Numbers());
                // quick_exit runs no destructors, so the next launch finds just what was stored up
                // to here. The exit status carries a failed expectation out of the launch.
                std::quick_exit(HasFailure());
            });
            open([&] {
                send(1);
                flush();
                // The new event is number 4 in either case, as the numbering goes on across
                // launches. Kept records arrive ahead of it as 1 to 4; after a 200 or a 400 it
                // arrives alone.
                EXPECT_EQ(accepted(), range(isKept ? 1 : 4, 4));
            });
        }
    }
}

TEST_F(CloudLogTest, APauseHasWrittenWhenItReturns) {
    open([this] {
        servers().setFault(CloudLog::Path, {Fault::Hang});
        // Twenty records leave as a batch that gets no answer, and two more are still queued at
        // the pause. The exit follows without any wait, so both groups must be in the store by the
        // time onPause returns.
        send(20);
        settle();
        send(2);
        onPause();
        std::quick_exit(HasFailure());
    });
    // Opening alone sends the backlog here; no flush is needed.
    open([this] { EXPECT_EQ(accepted(), range(1, 22)); });
}

TEST_F(CloudLogTest, TheBacklogKeepsTheNewest400AndABatchMayBeLarger) {
    open([this] {
        hasNetwork = false;
        for (int i = 0; i < 450; ++i) {
            send(1);
            frames();
        }
        onPause();
        hasNetwork = true;
        flush();
        // Of 450 records the oldest 50 give way, which leaves 51 to 450.
        EXPECT_EQ(accepted(), range(51, 450));

        hasNetwork = false;
        send(400);
        seconds(1);
        hasNetwork = true;
        // Records 451 to 850 already make up the full 400 when ten more come with the network
        // back. The pause must send all 410, without the backlog's limit cutting off the oldest.
        send(10);
        onPause();
        settle();
        EXPECT_EQ(accepted(), range(51, 860));
    });
}

TEST_F(CloudLogTest, ADamagedTextCostsNoOtherRecord) {
    open([this] {
        hasNetwork = false;
        send(3);
        onPause();
        Backlog texts = backlog();
        // The byte \xFF occurs nowhere in valid UTF-8, so this makes the second stored text
        // unreadable.
        texts[1].replace(texts[1].find("Android"), 1, "\xFF");
        VornEventStorage::store().set(BacklogKey, texts);

        hasNetwork = true;
        // The failure sends the damaged record through the backlog once more before it is
        // accepted.
        servers().setFault(CloudLog::Path, {Fault::Fail});
        flush();
        servers().setFault(CloudLog::Path, {});
        flush();
        // The damaged record keeps its place as a null, which accepted() reads as 0, and its
        // neighbours arrive whole.
        EXPECT_EQ(accepted(), Numbers({1, 0, 3}));
        EXPECT_TRUE(cloud().records().at(1).isNull());
        EXPECT_EQ(takeLines("event log"), "Record 2 of the backlog is damaged.");
    });
}

TEST_F(CloudLogTest, AWebPageIsNoAnswer) {
    open([this] {
        reply(CloudLog::Path, WebPage);
        send(3);
        flush();
        EXPECT_EQ(backlog().size(), 3u);
        EXPECT_EQ(takeLines("event log"), "A web page has answered in place of the cloud.");

        send(1);
        // Record 4 is still in the old logger's queue and goes with it. The numbering isn't reset,
        // so the next event is 5.
        VornEventLogger::DestoryInstance();
        send(1);
        // Puts the cloud's own handler back in place of the fixed web page.
        servers().route(CloudLog::Path, std::bind_front(&CloudLog::write, &cloud()));
        flush();
        EXPECT_EQ(accepted(), Numbers({1, 2, 3, 5})) << "A new logger finds the backlog, and not the old queue.";
    });
}

TEST_F(CloudLogTest, WithoutAProjectTheQueueGoesToTheBacklog) {
    open("project_id =", [this] {
        send(3);
        settle();
        EXPECT_EQ(backlog().size(), 3u);
        // The flag must be down again although no upload has begun, or the flush would seem to be
        // still under way.
        EXPECT_FALSE(VornEventLogger::isFlushing);
        EXPECT_EQ(count(CloudLog::Path), 0u);
        EXPECT_EQ(takeLines("event log"), "projectId不可以为空! 请检查app.txt");
    });
}

TEST_F(CloudLogTest, FourThreadsSendThroughUploadsAndPauses) {
    open("", [this] {
        HollixFile::getInstance()->getRandomUUID();
        // allowed is how many events each thread may have sent, and sent is the total of the four.
        // A thread about to send its event i sleeps while allowed equals i, so none runs ahead.
        std::atomic<int> allowed = 0, sent = 0;
        const auto sendFifty = [&] {
            for (int i = 0; i < 50; ++i) {
                allowed.wait(i);
                send(1);
                ++sent;
            }
        };
        {
            // The array's end joins the threads, so the settling and counting below begin after
            // the last send.
            const std::jthread threads[] = {std::jthread(sendFifty), std::jthread(sendFifty), std::jthread(sendFifty),
                                            std::jthread(sendFifty)};
            for (int round = 0; sent < 200; ++round) {
                // Two more each are granted once the four have used up their share: at 8 sent with
                // allowed at 2, allowed becomes 4. This spreads the 200 events over many frames,
                // pauses and uploads.
                if (sent >= 4 * allowed) allowed += 2;
                allowed.notify_all();
                frames();
                if (round % 5 == 2) onPause();
                if (round % 5 == 3) onResume();
            }
        }
        settle();
        flush();
        Numbers numbers = accepted();
        // The threads' events may arrive in any order; sorted, they must still be 1 to 200 without
        // gap or double.
        std::ranges::sort(numbers);
        EXPECT_EQ(numbers, range(1, 200));
        EXPECT_GT(count(CloudLog::Path), 2u);
    });
}

// ---- The token

TEST_F(CloudLogTest, ATokenIsRenewedWhenDueAndForgottenWhenOver) {
    open([this] {
        const std::string first = VornLogTokenHandle::getToken();
        EXPECT_GT(first.size(), 128u);
        EXPECT_EQ(servers().requests(Tokens::Path).at(0).header("content-type"), "text/plain");

        servers().setFault(Tokens::Path, {Fault::Fail});
        // At 2990 seconds the token isn't due yet; ten more make it 3000, and a second request
        // goes out. That one fails, and the old token must stay in use.
        base::clock::jump(2990);
        send(1);
        settle();
        EXPECT_EQ(count(Tokens::Path), 1u);
        base::clock::jump(10);
        send(1);
        settle();
        EXPECT_EQ(count(Tokens::Path), 2u);
        EXPECT_EQ(VornLogTokenHandle::getToken(), first);
        settle();

        base::clock::jump(601);
        servers().setFault(Tokens::Path, {});
        // After more than an hour the old token is dropped. The call answers with an empty text
        // straight away, and the new token comes with the request it starts.
        EXPECT_EQ(VornLogTokenHandle::getToken(), "");
        settle();
        EXPECT_EQ(accepted(), range(1, 2));
    });
}

TEST_F(CloudLogTest, ARefusedTokenIsReplacedWithoutALoop) {
    asset("sdk_event.json", R"({"activated": {"VGL_SendToServer_Failed": 1}})");
    open([this] {
        cloud().revokeTokens();
        send(20);
        seconds(5);
        EXPECT_EQ(count(CloudLog::Path), 1u);
        // One request was made at the opening and one after the refusal. The batch itself isn't
        // repeated within the five seconds, and waits for the flush.
        EXPECT_EQ(count(Tokens::Path), 2u);
        flush();
        // The 21st record is the Failed notice, which carries the refusal's 401.
        EXPECT_EQ(accepted(), range(1, 21));
        EXPECT_EQ(cloud().records().back()["vornctm_code"], "401");
    });
}

TEST_F(CloudLogTest, ATokenThatCannotBeUsedCostsALineAndNoRecord) {
    open("", [this] {
        const Tokens& tokens = servers().state<Tokens>();
        const auto tokenWith = [&](const std::string& times) {
            return R"({"access_token": ")" + cloud().newToken() + R"(", "timestamp_expire": 1.9e9, )" + times + "}";
        };
        const std::string good = tokenWith(R"("timestamp_get": 1.8e9, "expires_in": 60)"), sealed = tokens.seal(good);
        int sent = 0;
        // In order: sealed by another instance's key, cut short, a web page, empty, and sealed
        // well but without expires_in, for which timestamp_expire is no substitute. Each costs one
        // request and one line, and its event stays in the queue.
        for (const std::string& body : {Tokens(servers()).seal(good), sealed.substr(0, 77 * 4), std::string(WebPage),
                                        std::string(), tokens.seal(tokenWith(R"("timestamp_get": 1.8e9)"))}) {
            reply(Tokens::Path, body);
            send(1);
            settle();
            EXPECT_EQ(count(Tokens::Path), size_t(++sent));
            EXPECT_EQ(takeLines("event log"), "The token service's answer can't be read.") << sent;
        }
        reply(Tokens::Path, tokens.seal(tokenWith(R"("timestamp_get": 1, "expires_in": -1)")));
        send(1);
        seconds(1);
        EXPECT_EQ(count(Tokens::Path), 6u) << "One that is over already must not be asked for again and again.";

        // By the server's own times this token ended long before the clock's 1.8e9. Its 60 seconds
        // must count from its arrival, so it serves now and is gone after 61.
        reply(Tokens::Path, tokens.seal(tokenWith(R"("timestamp_get": 1.7e9, "expires_in": 60)")));
        flush();
        EXPECT_EQ(accepted(), range(1, 6)) << "It comes to a clock that runs ahead.";
        base::clock::jump(61);
        EXPECT_EQ(VornLogTokenHandle::getToken(), "");
    });
}

TEST_F(CloudLogTest, NoTokenIsAskedForWithoutItsSettings) {
    for (const char* missing : {"token_url =", "key_file = gone.pem", "digest_chars = ab"}) {
        open(missing, [&] {
            send(20);
            settle();
            // No path is given, so this covers requests to any address, the token service
            // included.
            EXPECT_EQ(servers().requests().size(), 0u) << missing;
            EXPECT_NE(takeLines("event log"), "");
        });
    }
}

}  // namespace
