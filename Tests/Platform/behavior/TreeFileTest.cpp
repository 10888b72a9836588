/*
 * Checks how tree files are loaded: how often they are read, what is logged for a broken one, and
 * that trees which contain each other or are cut short are refused. The files exist as texts in
 * the workspace's `files`, and probes load them by path without the extension. Where the messages
 * matter, a Lines object catches the log for the length of the test. The last test pins the hash
 * by which members are known.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Platform/behavior/Probe.h"
#include "base/Log.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

/// Gathers the log's lines while it lives.
struct Lines : std::vector<std::string> {
    // The hook holds `this`, so the object must stay where it is until its destructor has put the
    // former hook back.
    Lines() {
        before = base::log::setHook([this](auto, auto, std::string_view text) { emplace_back(text); });
    }
    ~Lines() { base::log::setHook(before); }
    base::log::Hook before;
};

}  // namespace

TEST(TreeFile, IsReadOnceAndShared) {
    ProbeWorkspace workspace;
    // The subtree is named "inner" but found as a/inner.xml, so names count from the folder of the
    // file that uses them.
    workspace.files["a/outer.xml"] =
        "<tree agent=\"Probe\"><sequence><subtree name=\"inner\"/><subtree name=\"inner\"/></sequence></tree>";
    workspace.files["a/inner.xml"] = "<tree agent=\"Probe\"><action call=\"note\">x</action></tree>";
    for (int i = 0; i < 3; ++i) {
        const auto probe = workspace.makeProbe();
        ASSERT_TRUE(probe->setTree("a/outer"));
        EXPECT_EQ(probe->step(), behavior::Status::Success);
        EXPECT_EQ(probe->notes, "xx");
    }
    // One read per file, although three probes load the outer tree and it names the inner one
    // twice.
    EXPECT_EQ(workspace.reads, 2);
}

/// Each tree is wrapped so that its text begins in line 2.
TEST(TreeFile, ABrokenOneNamesLineAndReason) {
    struct {
        const char* body;
        int line;
        const char* reason;
    } cases[] = {
        {"<sequence>\n<jump/>\n</sequence>", 3, "unknown node <jump>"},
        {"<action call=\"fly\">1</action>", 2, "unknown action \"fly\""},
        {"<action>1</action>", 2, "lacks call"},
        {"<action call=\"note\"/>", 2, "takes 1 values, not 0"},
        {"<action call=\"note\"><text>1</text><text>2</text></action>", 2, "takes 1 values, not 2"},
        {"<action call=\"note\">\n<property>nose</property></action>", 3, "unknown property \"nose\""},
        {"<action call=\"note\">\n<call name=\"twice\">1</call></action>", 3, "a float, not a text"},
        {"<set property=\"count\">1.5</set>", 2, "\"1.5\" is not an int"},
        {"<condition call=\"twice\">1</condition>", 2, "not a bool"},
        {"<condition test=\"&lt;\"><text>1</text><text>2</text></condition>", 2, "unknown test"},
        {"<condition test=\">\"><property>name</property><text>2</text></condition>", 2, "compares numbers"},
        {"<loop times=\"x\"><wait>1</wait></loop>", 2, "no number"},
        {"<loop/>", 2, "is empty"},
        {"<wait>1</wait>\n<wait>1</wait>", 3, "one element only"},
        {"<subtree name=\"gone\"/>", 2, "\"gone\" does not load"},
        {"<sequence>\n</sequenc>", 2, "no XML"},
    };
    for (const auto& row : cases) {
        // A new workspace for each row makes its tree "tree0" again.
        ProbeWorkspace workspace;
        Lines lines;
        EXPECT_FALSE(workspace.run(row.body));
        // Asks a second time for the tree that has just failed. The count of one below shows that
        // the failure is remembered and not logged again.
        workspace.makeProbe()->setTree("tree0");
        ASSERT_FALSE(lines.empty()) << row.body;
        EXPECT_THAT(lines.back(), StartsWith("tree0.xml:" + std::to_string(row.line) + ": ")) << row.body;
        EXPECT_THAT(lines.back(), HasSubstr(row.reason));
        EXPECT_EQ(std::count_if(lines.begin(), lines.end(), [](auto& line) { return line.starts_with("tree0"); }), 1);
    }
}

TEST(TreeFile, NoneHoldsItself) {
    ProbeWorkspace workspace;
    Lines lines;
    workspace.files["a.xml"] = "<tree agent=\"Probe\"><subtree name=\"b\"/></tree>";
    workspace.files["b.xml"] = "<tree agent=\"Probe\"><subtree name=\"a\"/></tree>";
    EXPECT_FALSE(workspace.makeProbe()->setTree("a"));
    // The inner file complains first, because a is still being loaded when b asks for it; then a
    // fails for want of b.
    EXPECT_THAT(lines, ElementsAre(StartsWith("b.xml:1"), StartsWith("a.xml:1")));
}

TEST(TreeFile, CutOffAnywhereItDoesNotLoad) {
    const std::string whole =
        "<tree agent=\"Probe\"><sequence><loop times=\"2\"><action call=\"note\"><call name=\"join\"><text>a</text>"
        "<text>1</text><property>count</property><text>1.5</text></call></action></loop><!-- x --></sequence></tree>";
    ProbeWorkspace workspace;
    // Starting at the remainder makes the last round hit the full length: with 100 characters the
    // sizes would be 2, 9 and so on up to 100. That last one must load.
    for (size_t size = whole.size() % 7; size <= whole.size(); size += 7) {
        // Each length needs a path of its own, since a path that was read once is not read again.
        const std::string path = "cut" + std::to_string(size);
        workspace.files[path + ".xml"] = whole.substr(0, size);
        EXPECT_EQ(workspace.makeProbe()->setTree(path), size == whole.size()) << size;
    }
}

TEST(AgentType, KnowsMembersByTheHashOfTheirName) {
    // Written out as numbers, because comparing two calls of nameId would still pass after a
    // change to the hash.
    EXPECT_EQ(behavior::nameId("LogMessage"), 1045109914u);
    EXPECT_EQ(behavior::nameId("VectorAdd"), 2521019022u);
}
