#include <gtest/gtest.h>
#include <zip.h>

#include "Support/FullDisk.h"
#include "base/SafeFile.h"
#include "local_storage/Zip.h"

namespace fs = std::filesystem;
using unzip::Outcome;

namespace {

struct UnzipTest : testing::Test {
    UnzipTest() { fs::create_directories(folder); }
    ~UnzipTest() override { fs::remove_all(folder); }

    void pack(const char* name, const char* password = nullptr) {
        zip_t* zip = zip_open(archive.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
        zip_file_add(zip, name, zip_source_buffer(zip, bytes.data(), bytes.size(), 0), 0);
        if (password) zip_file_set_encryption(zip, 0, ZIP_EM_AES_128, password);
        ASSERT_EQ(zip_close(zip), 0);
    }

    const fs::path folder = testing::TempDir() + "unzip-" + std::to_string(getpid());
    const fs::path archive = folder / "archive.zip", target = folder / "target";
    const std::string bytes = std::string(100'000, '\0');
};

TEST_F(UnzipTest, AFileIsThereWholeOrNotAtAll) {
    struct Row {
        const char *name, *password;
        unzip::Options options;
        Outcome outcome;
    };
    for (const Row& row : {
             Row{"below/a", nullptr, {.limit = 100'000}, Outcome::Done},
             Row{"a", nullptr, {.limit = 99'999}, Outcome::TooLarge},
             Row{"a", "word", {.password = "word"}, Outcome::Done},
             Row{"a", "word", {.password = "other"}, Outcome::CannotOpenEntry},
             Row{"a", "word", {}, Outcome::CannotOpenEntry},
             Row{"below/a", nullptr, {.isFlat = true}, Outcome::BadName},
             Row{"../a", nullptr, {}, Outcome::BadName},
         }) {
        pack(row.name, row.password);
        EXPECT_EQ(unzip::file(archive, target, row.options), row.outcome) << row.name;
        EXPECT_EQ(base::readFile(target / row.name) == bytes, row.outcome == Outcome::Done);
        EXPECT_EQ(fs::is_empty(target), row.outcome != Outcome::Done);
        fs::remove_all(target);
    }
    fs::resize_file(archive, 40);
    EXPECT_EQ(unzip::file(archive, target), Outcome::CannotOpen);
    EXPECT_EQ(unzip::file(folder / "missing", target), Outcome::CannotOpen);
}

TEST_F(UnzipTest, AFullDiskLeavesTheOldFile) {
    pack("a");
    base::replaceFile(target / "a", "old");
    {
        const FullDisk full(20'000);
        EXPECT_EQ(unzip::file(archive, target), Outcome::CannotWrite);
    }
    EXPECT_EQ(base::readFile(target / "a"), "old");
}

}  // namespace
