/*
 * Compares the agent type in the workspace with the tables of script actions and properties, then
 * runs single expressions in real trees and reads back what they give. The first test guards names
 * and types, the others guard results. A mismatch in the tables would let a scene name an action
 * that the workspace does not offer in that form.
 */
#include <gtest/gtest.h>

#include "Libraries/drovik/script/ScriptScene.h"
#include "scene_format/ScriptActions.h"

using scene_format::ScriptAgentType;

TEST(Vocabulary, EveryActionOfTheTableIsThere) {
    const ScriptScene scene;
    const auto* type = BTManger::getInstance()->getWorkspace().findType(std::string(ScriptAgentType));
    ASSERT_TRUE(type);
    for (const auto& action : scene_format::scriptActions()) {
        const auto* method = type->findMethod(action.name);
        ASSERT_TRUE(method) << action.name;
        EXPECT_EQ(method->result, action.result) << action.name;
        // Gathered into a list so that one comparison covers the number, the order and the types
        // of the arguments.
        std::vector<behavior::Type> arguments;
        for (const auto& argument : action.arguments) arguments.push_back(argument.type);
        EXPECT_EQ(method->arguments, arguments) << action.name;
        // An action without a poll has nothing more to find; otherwise the method that it names
        // must exist as well.
        EXPECT_TRUE(action.poll.empty() || type->findMethod(action.poll)) << action.name;
    }
    for (const auto& property : scene_format::scriptProperties()) {
        ASSERT_TRUE(type->findProperty(property.name)) << property.name;
        EXPECT_EQ(type->findProperty(property.name)->type, property.type);
    }
}

/// Each row is an expression and the text that it gives.
TEST(Vocabulary, TextsAndNumbers) {
    // Words such as "seven" are names of variables that the tree stores first. Halves round
    // upwards, 2.5 to 3 and -2.5 to -2, and 1e30 is held at the largest int. Lengths count bytes:
    // two characters of three UTF-8 bytes give 6. The remainder of 7 by -3 is 1, with the sign of
    // the first number, and a remainder by zero is 0.
    struct {
        const char* expression;
        const char* text;
    } cases[] = {
        {"<call name='floatFormat'><text>3.14159</text><text>2</text></call>", "3.14"},
        {"<call name='floatToString'>1.5</call>", "1.500000"},
        {"<text>&#32;</text>", " "},
        {"<call name='numRandOperator'>two and a half</call>", "3"},
        {"<call name='numRandOperator'>minus</call>", "-2"},
        {"<call name='numRandOperator'>huge</call>", "2147483647"},
        {"<call name='stringLink'><text>word</text><text>word</text></call>", "宝石宝石"},
        {"<call name='floatFormat'><call name='stringLen'>word</call><text>0</text></call>", "6"},
        {"<call name='floatFormat'><call name='numModOperator'><text>seven</text><text>minus three</text></call>"
         "<text>0</text></call>",
         "1"},
        {"<call name='floatFormat'><call name='numModOperator'><text>seven</text><text>zero</text></call>"
         "<text>0</text></call>",
         "0"},
        {"<call name='floatFormat'><call name='numberOperator'><text>two and a half</text><text>1</text></call>"
         "<text>1</text></call>",
         "2.0"},
        {"<call name='floatFormat'><call name='numberOperator'><text>seven</text><text>14</text></call>"
         "<text>0</text></call>",
         "0"},
    };
    for (const auto& row : cases) {
        ScriptScene scene;
        // These steps come first in the same sequence, because the expression in the last step
        // looks the names up when it runs. Numeric results are wrapped in floatFormat there, as
        // the variable that is checked takes a text.
        scene.tree("f", sequence(call("storageTemporaryVariables", "two and a half", "2.5"),
                                 call("storageTemporaryVariables", "minus", "-2.5"),
                                 call("storageTemporaryVariables", "huge", "1e30"),
                                 call("storageTemporaryVariables", "seven", "7"),
                                 call("storageTemporaryVariables", "minus three", "-3"),
                                 call("storageTemporaryVariables", "zero", "0"),
                                 call("storageTemporaryVariablesString", "word", "宝石"),
                                 "<action call='setCustomDataVar'><text/><text>told</text>" +
                                     std::string(row.expression) + "</action>"));
        scene.run("f");
        EXPECT_EQ(scene.told(), row.text) << row.expression;
    }
}

// The first step finds no variable, reports that once and counts from 0, which gives 1. The second
// finds it and adds 0.1; six decimals hide the inexactness of the float.
TEST(Vocabulary, SumsOfTenthsStayReadable) {
    ScriptScene scene;
    Reports reports;
    scene.tree("f", sequence(call("addCustomDataVar", "1", "told", "1"), call("addCustomDataVar", "2", "told", "0.1")));
    scene.run("f");
    EXPECT_EQ(scene.told(), "1.100000");
    ASSERT_EQ(reports.errors.size(), 1u);
    // The tree's name is copied from the report itself, from behind the last colon and quote to
    // the end, so the test fixes every field but that one.
    EXPECT_EQ(reports.errors[0],
              R"({"blockId":"1","errorDes":"[scene]中的没有找到[told]变量","errorType":2,"treeName":")" +
                  reports.errors[0].substr(reports.errors[0].rfind(":\"") + 2));
}
