#include <csignal>
#include <filesystem>
#include <fstream>
#include <thread>

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include "Support/FullDisk.h"
#include "base/SafeFile.h"
#include "keyvalue/Store.h"

using namespace keyvalue;
using Texts = std::vector<std::string>;

namespace {

class StoreTest : public testing::Test {
protected:
    void SetUp() override { std::filesystem::remove_all(folder); }
    void TearDown() override {
        base::log::setHook({});
        std::filesystem::remove_all(folder);
    }

    const std::string folder = std::filesystem::temp_directory_path() / ("keyvalue_" + std::to_string(getpid()));
};

/// While it lives, this process may read a folder but not write to it. Root may write everywhere, and so is another
/// user for that time.
class ReadOnly {
public:
    explicit ReadOnly(std::string folder) : _folder(std::move(folder)) {
        allowWriting(false);
        EXPECT_TRUE(_user != 0 || seteuid(65534) == 0);
    }
    ~ReadOnly() {
        EXPECT_EQ(seteuid(_user), 0);
        allowWriting(true);
    }

private:
    void allowWriting(bool isAllowed) const {
        using enum std::filesystem::perms;
        const auto change = isAllowed ? std::filesystem::perm_options::add : std::filesystem::perm_options::remove;
        std::filesystem::permissions(_folder, owner_write, change);
        std::filesystem::permissions(_folder + "/values", owner_write, change);
    }

    const std::string _folder;
    const uid_t _user = geteuid();
};

}  // namespace

TEST_F(StoreTest, ReadsEachTypeAsEachOther) {
    Store store(folder, "");
    struct Case {
        Value written;
        bool isNumber;
        bool asBool;
        int32_t asInt;
        int64_t asInt64;
        double asDouble;
    };
    const Case cases[] = {
        {true, true, true, 1, 1, 1},
        {-7, true, true, -7, -7, -7},
        {int64_t(5'000'000'000), true, true, INT32_MAX, 5'000'000'000, 5e9},
        {0.5f, true, true, 0, 0, 0.5},
        {-1e300, true, true, INT32_MIN, INT64_MIN, -1e300},
        {"12", false, false, 99, 99, 99},
        {Texts{"a", ""}, false, false, 99, 99, 99},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.asDouble);
        ASSERT_TRUE(store.set("key", c.written));
        bool found = false;
        EXPECT_EQ(store.get<bool>("key", false, &found), c.asBool);
        EXPECT_EQ(found, c.isNumber);
        EXPECT_EQ(store.get<int32_t>("key", 99), c.asInt);
        EXPECT_EQ(store.get<int64_t>("key", 99), c.asInt64);
        EXPECT_EQ(store.get<double>("key", 99), c.asDouble);
        EXPECT_EQ(store.get<float>("key", 99), float(c.asDouble));
    }
    EXPECT_EQ(store.get<Texts>("key"), (Texts{"a", ""}));
    EXPECT_EQ(store.get<std::string>("key", "other"), "other");
}

TEST_F(StoreTest, SeveralChangesAreThereAllOrNone) {
    const auto read = [&] {
        const Store store(folder, "key");
        return std::pair(store.get<int>("owed"), store.get<int>("coins"));
    };
    Store(folder, "key").set("owed", 5);
    const size_t before = std::filesystem::file_size(folder + "/values");
    EXPECT_TRUE(Store(folder, "key").change({{"coins", 5}, {"owed", std::nullopt}}));
    EXPECT_EQ(read(), std::pair(0, 5));
    const std::string whole = *base::readFile(folder + "/values");
    for (size_t size = before; size < whole.size(); ++size) {
        std::ofstream(folder + "/values") << whole.substr(0, size);
        ASSERT_EQ(read(), std::pair(5, 0)) << size;
    }
}

TEST_F(StoreTest, OutlivesAKilledProcess) {
    const std::string bytes("a\0b", 3);
    EXPECT_EXIT(
        {
            Store store(folder, "");
            store.set("text", bytes);
            store.set("list", Texts{"x", "", bytes});
            store.set("gone", 1);
            store.remove("gone");
            raise(SIGKILL);
        },
        testing::KilledBySignal(SIGKILL), "");
    Store store(folder, "");
    EXPECT_EQ(store.get<std::string>("text"), bytes);
    EXPECT_EQ(store.get<Texts>("list"), (Texts{"x", "", bytes}));
    EXPECT_EQ(store.get<int>("gone", 5), 5);
}

TEST_F(StoreTest, OpensWithAWholeStateWhereverTheFileEnds) {
    {
        Store store(folder, "");
        for (int i = 1; i <= 5; ++i) store.set("number", i);
    }
    const std::string whole = *base::readFile(folder + "/values");
    for (size_t length = 0; length <= whole.size(); ++length) {
        base::replaceFile(folder + "/values", whole.substr(0, length) + (length % 2 ? "\x01\x02" : ""));
        const int expected = int(length / (whole.size() / 5));
        Store store(folder, "");
        EXPECT_EQ(store.get<int>("number"), expected);
        EXPECT_TRUE(store.set("after", 1));
        EXPECT_EQ(Store(folder, "").get<int>("after"), 1);
    }
}

TEST_F(StoreTest, AFlippedBitCostsOneRecordAndIsToldOnce) {
    constexpr int Keys = 50;
    {
        Store store(folder, "");
        for (int i = 0; i < Keys; ++i) store.set(std::to_string(i), i);
    }
    const auto countKept = [&] {
        const Store store(folder, "");
        int kept = 0;
        for (int i = 0; i < Keys; ++i) kept += store.get<int>(std::to_string(i), -1) == i;
        return kept;
    };
    int told = 0;
    base::log::setHook([&](auto, auto, std::string_view text) { told += text.find("damaged") != text.npos; });
    const std::string file = folder + "/values", whole = *base::readFile(file);
    for (size_t place = 0; place < whole.size(); ++place) {
        SCOPED_TRACE(place);
        std::string damaged = whole;
        damaged[place] ^= char(1 << place % 8);
        std::ofstream(file, std::ios::binary) << damaged;
        told = 0;
        ASSERT_EQ(countKept(), Keys - 1);
        ASSERT_EQ(countKept(), Keys - 1);
        ASSERT_EQ(told, 1);
        if (place < whole.size() / 2) {
            ASSERT_EQ(base::readFile(file + ".damaged"), damaged);
        }
    }
}

TEST_F(StoreTest, KeepsInMemoryWhatAFullDiskRefuses) {
    const auto read = [](const Store& store) { return std::pair(store.get<int>("coins"), store.get<int>("owed")); };
    const auto readAfterAKill = [&] {
        base::replaceFile(folder + "/killed/values", *base::readFile(folder + "/values"));
        return read(Store(folder + "/killed", ""));
    };
    Store store(folder, "");
    store.change({{"coins", 20}, {"owed", 30}});
    {
        const FullDisk full(std::filesystem::file_size(folder + "/values"));
        EXPECT_FALSE(store.set("picture", std::string(100'000, 'x')));
        EXPECT_FALSE(store.set("coins", 50));
        EXPECT_FALSE(store.remove("owed"));
        EXPECT_FALSE(store.sync());
        EXPECT_EQ(read(store), std::pair(50, 0));
    }
    EXPECT_EQ(readAfterAKill(), std::pair(20, 30)) << "both as before";
    EXPECT_TRUE(store.sync());
    EXPECT_EQ(readAfterAKill(), std::pair(50, 0)) << "there is room again";
    EXPECT_EQ(Store(folder, "").get<std::string>("picture").size(), 100'000u);
}

TEST_F(StoreTest, ReadsWhatItMayNotWrite) {
    Store(folder, "").set("coins", 20);
    const std::string missing = folder + "/missing";
    {
        const ReadOnly locked(folder);
        for (const auto& [place, coins] : {std::pair(folder, 20), {missing, 0}}) {
            Store store(place, "");
            EXPECT_EQ(store.get<int>("coins"), coins);
            EXPECT_FALSE(store.set("coins", 50));
            EXPECT_EQ(store.get<int>("coins"), 50);
        }
    }
    EXPECT_EQ(Store(folder, "").get<int>("coins"), 20);

    std::optional<Store> store;
    {
        const ReadOnly locked(folder);
        store.emplace(missing, "").set("coins", 50);
    }
    EXPECT_TRUE(store->set("level", 2));
    EXPECT_EQ(Store(missing, "").get<int>("coins"), 50) << "it may be written by now";
}

TEST_F(StoreTest, StaysSmallWhileOthersWrite) {
    Store store(folder, "");
    std::thread writer([&] {
        for (int i = 1; i <= 3000; ++i) store.set("big", std::string(1000, 'x') + std::to_string(i));
    });
    for (int i = 0; i < 20; ++i) EXPECT_TRUE(store.sync());
    writer.join();
    EXPECT_TRUE(store.sync());
    EXPECT_LT(std::filesystem::file_size(folder + "/values"), 300'000);
    EXPECT_TRUE(Store(folder, "").get<std::string>("big").ends_with("x3000"));
}

TEST_F(StoreTest, OpensOnlyWithItsKey) {
    Store(folder, "right").set("secret", "treasure");
    EXPECT_EQ(base::readFile(folder + "/values")->find("treasure"), std::string::npos);
    const std::string before = *base::readFile(folder + "/values");
    for (const char* key : {"wrong", ""}) {
        Store store(folder, key);
        EXPECT_EQ(store.get<std::string>("secret", "nothing"), "nothing");
        EXPECT_FALSE(store.set("secret", "mine"));
    }
    EXPECT_EQ(base::readFile(folder + "/values"), before);
    EXPECT_EQ(Store(folder, "right").get<std::string>("secret"), "treasure");
}

TEST_F(StoreTest, RegistryClosesReopensAndRestores) {
    start(folder);
    const auto store = open("progress");
    store->set("level", 7);
    EXPECT_EQ(open("progress", folder + "/elsewhere", "key"), store) << "it is open already";

    const std::string backUp = folder + "/back up";
    EXPECT_FALSE(store->restore(backUp));
    EXPECT_TRUE(store->backUp(backUp));
    store->set("level", 8);
    EXPECT_TRUE(store->restore(backUp));
    EXPECT_EQ(store->get<int>("level"), 7);
    EXPECT_TRUE(store->set("level", 9));

    store->close();
    EXPECT_EQ(store->get<int>("level", -1), -1);
    EXPECT_FALSE(store->set("level", 10));
    EXPECT_EQ(open("progress")->get<int>("level"), 9);
    open("progress")->close();
}
