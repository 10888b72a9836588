/*
 * Steps small behavior trees and checks the status that each step returns and the order in which
 * the actions ran. A ProbeWorkspace turns a piece of XML into a tree and hands back a probe, the
 * agent that runs it. The tests script the probe first, through `answers` or `calls`, then step it
 * and read `notes`, which grow from step to step and are not cleared between them. Time comes from
 * the workspace, so waits are tested without waiting.
 */
#include <gtest/gtest.h>

#include "Platform/behavior/Probe.h"

using behavior::Status;

namespace {

// Gives one sibling element per character and no root, so callers must wrap the result: poll("ab")
// makes the two actions a and b.
std::string poll(const std::string& names) {
    std::string xml;
    for (char name : names) xml += std::string("<action call=\"poll\">") + name + "</action>";
    return xml;
}

}  // namespace

/// Three actions under each kind of node. `answers` are what they say from step to step: 1 success, 2 failure, 3
/// running.
TEST(Step, EveryKindOfNode) {
    struct {
        const char* node;
        const char *a, *b, *c;
        // Its length also sets how often the tree is stepped: "331" asks for three steps.
        const char* results;  ///< Of the tree, step by step.
        const char* notes;    ///< The actions in the order in which they were asked.
    } cases[] = {
        {"sequence", "1", "1", "1", "1", "abc"},     {"sequence", "1", "331", "1", "331", "abbbc"},
        {"sequence", "31", "2", "1", "32", "aab"},   {"selector", "2", "2", "2", "2", "abc"},
        {"selector", "2", "31", "1", "31", "abb"},   {"selector", "1", "1", "1", "1", "a"},
        {"parallel", "1", "1", "1", "1", "abc"},     {"parallel", "331", "1", "31", "331", "abcaca"},
        {"parallel", "3", "32", "3", "32", "abcab"}, {"sequence", "0", "1", "1", "0", "a"},
    };
    ProbeWorkspace workspace;
    // In the second row b says 3, 3, 1, and the sequence goes on at b without asking a again:
    // "abbbc". In the parallel of "331", "1" and "31", b has ended in the first step and is left
    // out afterwards: "abcaca".
    for (const auto& row : cases) {
        const std::string node = row.node;
        const auto probe = workspace.run("<" + node + ">" + poll("abc") + "</" + node + ">");
        ASSERT_TRUE(probe);
        probe->answers = {{"a", row.a}, {"b", row.b}, {"c", row.c}};
        std::string results;
        for (size_t i = 0; row.results[i]; ++i) results += std::to_string(static_cast<int>(probe->step()));
        EXPECT_EQ(results, row.results) << row.node << " " << row.notes;
        EXPECT_EQ(probe->notes, row.notes) << row.node;
    }
}

TEST(Step, AnEndedTreeStartsAnewWithNothingLeftFromBefore) {
    ProbeWorkspace workspace;
    const auto probe = workspace.run("<parallel><sequence>" + poll("ab") + "</sequence>" + poll("c") + "</parallel>");
    probe->answers = {{"b", "3"}, {"c", "32"}};
    EXPECT_EQ(probe->step(), Status::Running);
    // The first step used up b's answer, and an action without answers succeeds. A new 3 keeps the
    // inner sequence running at b while c fails the parallel.
    probe->answers["b"] = "3";
    EXPECT_EQ(probe->step(), Status::Failure);
    EXPECT_EQ(probe->step(), Status::Success);
    // One line per step. The last begins with a again: had the sequence kept its place at b, it
    // would read "bc".
    EXPECT_EQ(probe->notes,
              "abc"
              "bc"
              "abc");
}

TEST(Step, Loops) {
    ProbeWorkspace workspace;
    const auto three = workspace.run("<loop times=\"3\">" + poll("a") + "</loop>");
    // The first step runs one full round and stops at the 3. The second ends that round with the 1
    // and adds a third, whose answer is the default success: four notes in two steps.
    three->answers["a"] = "131";
    EXPECT_EQ(three->step(), Status::Running);
    EXPECT_EQ(three->step(), Status::Success);
    EXPECT_EQ(three->notes, "aaaa");

    // Without `times` a step makes one round and then reports Running, so that a child that
    // succeeds at once cannot hold the step forever. A failing child ends the loop.
    const auto endless = workspace.run("<loop>" + poll("a") + "</loop>");
    endless->answers["a"] = "112";
    EXPECT_EQ(endless->step(), Status::Running);
    EXPECT_EQ(endless->step(), Status::Running);
    EXPECT_EQ(endless->step(), Status::Failure);
    EXPECT_EQ(endless->notes, "aaa");
}

TEST(Step, WaitsByTheClockOfTheWorkspace) {
    ProbeWorkspace workspace;
    const auto probe =
        workspace.run("<sequence><wait>0.5</wait><action call=\"note\">a</action><wait>0.5</wait></sequence>");
    workspace.setSeconds(10);
    EXPECT_EQ(probe->step(), Status::Running);
    workspace.setSeconds(10.4);
    EXPECT_EQ(probe->step(), Status::Running);
    EXPECT_EQ(probe->notes, "");
    // Reaching the exact end of a wait counts as over. The same step goes on to the note and
    // starts the second wait at 10.5, which therefore ends at 11.
    workspace.setSeconds(10.5);
    EXPECT_EQ(probe->step(), Status::Running);
    EXPECT_EQ(probe->notes, "a");
    workspace.setSeconds(11);
    EXPECT_EQ(probe->step(), Status::Success);
}

TEST(Step, ValuesReachActionsAndProperties) {
    ProbeWorkspace workspace;
    // 1.25 alone would fail the test against 2.4, so passing it shows that the call's result
    // reached the property. The comparison of -7 with -7 covers equality, and isOpen fails the
    // sequence before the last note.
    const auto probe = workspace.run(R"(
        <sequence>
          <set property="speed"><call name="twice">1.25</call></set>
          <set property="count">-7</set>
          <set property="name">
            <call name="join"><text>é x</text><text>true</text><property>count</property><property>speed</property></call>
          </set>
          <condition test=">"><property>speed</property><text>2.4</text></condition>
          <condition test=">="><text>-7</text><property>count</property></condition>
          <condition test="!="><property>name</property><text>other</text></condition>
          <action call="note"><property>name</property></action>
          <condition call="isOpen">closed</condition>
          <action call="note">never</action>
        </sequence>)");
    ASSERT_TRUE(probe);
    EXPECT_EQ(probe->step(), Status::Failure);
    EXPECT_EQ(probe->notes, "é x+-7/25");
}

TEST(Step, AnActionMayStopReplaceOrDropItsAgent) {
    ProbeWorkspace workspace;
    const std::string body = "<sequence><action call=\"call\">a</action><action call=\"note\">b</action></sequence>";

    const auto stopped = workspace.run(body);
    // This resets the agent, by arrow; further down `dropped.reset()`, by dot, lets go of the
    // pointer to it.
    stopped->calls["a"] = [&] { stopped->reset(); };
    EXPECT_EQ(stopped->step(), Status::Invalid);
    EXPECT_EQ(stopped->notes, "a");
    EXPECT_EQ(stopped->step(), Status::Invalid);

    const auto replaced = workspace.run(body);
    workspace.files["other.xml"] = "<tree agent=\"Probe\"><action call=\"note\">c</action></tree>";
    // The old tree must not go on to b, and the new one starts with the next step, hence "a" first
    // and "ac" later.
    replaced->calls["a"] = [&] { replaced->setTree("other"); };
    replaced->step();
    EXPECT_EQ(replaced->notes, "a");
    EXPECT_EQ(replaced->step(), Status::Success);
    EXPECT_EQ(replaced->notes, "ac");

    // Counted before the agent exists, so equality at the end means that it and what it held are
    // gone.
    const size_t living = base::Ref::livingObjects();
    auto dropped = workspace.run(body);
    std::string notes;
    dropped->calls["a"] = [&] { dropped.reset(); };
    dropped->calls["b"] = [&] { ADD_FAILURE() << "ran after its agent was dropped"; };
    // The pointer is empty once this returns, so nothing may be read through it afterwards.
    dropped.get()->step();
    EXPECT_EQ(base::Ref::livingObjects(), living);
}

TEST(Step, AgentsStepEachOtherButNoneItself) {
    ProbeWorkspace workspace;
    const std::string body = "<sequence><action call=\"call\">a</action><action call=\"note\">b</action></sequence>";
    const auto first = workspace.run(body);
    const auto second = workspace.run(body);
    first->calls["a"] = [&] { EXPECT_EQ(second->step(), Status::Success); };
    // Here first is still inside its own step. The inner call answers Running and asks no action,
    // or first would note a twice.
    second->calls["a"] = [&] { EXPECT_EQ(first->step(), Status::Running); };
    EXPECT_EQ(first->step(), Status::Success);
    EXPECT_EQ(first->notes, "ab");
    EXPECT_EQ(second->notes, "ab");
}
