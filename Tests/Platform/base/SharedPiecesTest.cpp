/*
 * Tests small shared helpers one by one: compression, MD5, logging each text once, and a callback
 * list that may change while it is being called.
 */
#include <filesystem>

#include <gtest/gtest.h>

#include "base/CallbackList.h"
#include "base/Log.h"
#include "base/LogOnce.h"
#include "base/Md5.h"
#include "base/Packing.h"
#include "base/SafeFile.h"

using namespace base;

TEST(PackingTest, BothWrappersComeBackUnlessCutOffTooLargeOrUnwanted) {
    for (const std::string& bytes : {std::string(), std::string("a\0\xff", 3), std::string(100'000, 'x')}) {
        const std::string zlib = *deflate(bytes, Wrapper::Zlib, 9), gzip = *deflate(bytes, Wrapper::Gzip);
        EXPECT_TRUE(zlib.starts_with("\x78\xda") && gzip.starts_with("\x1f\x8b"));
        EXPECT_EQ(inflate(gzip), bytes);
        // Bytes after the end of the stream are ignored, and a limit of just the right size is
        // enough.
        EXPECT_EQ(inflate(zlib + "more", bytes.size(), Wrapper::Zlib), bytes);
        EXPECT_FALSE(inflate(gzip, bytes.size(), Wrapper::Zlib));
        EXPECT_FALSE(inflate(zlib.substr(0, zlib.size() - 1)));
        // Empty input is left out, since its size less 1 would wrap round to a huge limit.
        EXPECT_TRUE(bytes.empty() || !inflate(zlib, bytes.size() - 1));
    }
    EXPECT_FALSE(inflate("no such data"));
}

TEST(Md5Test, TextsAndFilesHaveTheKnownDigests) {
    EXPECT_EQ(md5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    const std::string path = testing::TempDir() + "md5-" + std::to_string(getpid());
    replaceFile(path, std::string(1'000'000, 'a'));
    EXPECT_EQ(md5OfFile(path), "7707d6ae4e027c70eea2a935c2296f21");
    std::filesystem::remove(path);
    EXPECT_FALSE(md5OfFile(path));
    EXPECT_FALSE(md5OfFile(testing::TempDir()));
}

TEST(LogOnceTest, EachTextIsWrittenOnceUntilAllAreForgotten) {
    std::string heard;
    // The hook refers to heard, so the former one must be back before the test ends.
    const log::Hook before = log::setHook([&](auto, auto, std::string_view text) { heard += text; });
    LogOnce log("test");
    for (const char* text : {"a", "b", "a"}) log.warn(text);
    log.forget();
    log.warn("a");
    log::setHook(before);
    EXPECT_EQ(heard, "aba");
}

TEST(CallbackListTest, CallbacksMayChangeTheListAndTheirCopies) {
    CallbackList<std::string> list;
    std::string heard;
    CallbackList<std::string>::Handle first = 0, second = 0;
    // first and second are captured by reference, since their handles exist only once append has
    // returned. The callback goes on using its captures after it has removed itself, so it has to
    // outlive its own call.
    first = list.append([&](std::string text) {
        list.remove(first);
        list.remove(second);
        list.append([&](const std::string& later) { heard += " new " + later; });
        heard += text += "!";
    });
    second = list.append([&](const std::string&) { heard += " removed"; });
    list.append([&](const std::string& text) { heard += " third " + text; });
    list("a");
    list("b");
    // In the first round second is already gone and the new callback waits for the next; text is a
    // copy, so the third hears a without the mark.
    EXPECT_EQ(heard, "a! third a third b new b");
    EXPECT_FALSE(list.remove(first));
}
