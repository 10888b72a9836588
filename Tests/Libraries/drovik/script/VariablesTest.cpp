/*
 * Checks the variables of scripts, their lists and the conversion between numbers and text. Reads
 * and list changes that fail do not throw: they give an empty or zero result and fill the error
 * object passed in, which successful calls leave as it was.
 */
#include <cmath>

#include <gtest/gtest.h>

#include "drovik/script/ScriptNumbers.h"
#include "drovik/script/ScriptVariables.h"

using drovik::floatToText;

TEST(ScriptVariables, AMissingOneReadsAsNothingAndIsRecorded) {
    drovik::ScriptVariables variables;
    QuiverErrorInfo error;
    variables.setCoderDataVar("P-count", "  3.5kg");
    variables.setCustomDataVar("word", "abc");
    // Leading spaces and trailing text are ignored, so "  3.5kg" gives 3.5. A text without a
    // number reads as 0 and is no error.
    EXPECT_EQ(variables.getCoderFloat("P-count", error), 3.5f);
    EXPECT_EQ(variables.getCustomFloat("word", error), 0);
    EXPECT_EQ(error.type, QuiverErrorInfo::None);

    variables.setQuiverId("map");
    // Coder and custom variables are separate: the name set above is missing here.
    EXPECT_EQ(variables.getCustomString("P-count", error), "");
    EXPECT_EQ(error.type, QuiverErrorInfo::LookUp);
    EXPECT_EQ(error.text, "[map]中的没有找到[P-count]变量");
}

TEST(ScriptVariables, ListsRefuseIndexesOutside) {
    drovik::ScriptVariables variables;
    const auto contents = [&] {
        std::string all;
        QuiverErrorInfo error;
        for (int i = 0; i < int(variables.listVarCount("l")); ++i) all += variables.listVarIndexValue("l", i, error);
        return all;
    };
    QuiverErrorInfo error;
    // Inserting needs an existing element, so even index 0 is refused while the list is empty.
    variables.listVarInsertBefore("l", 0, "x", error);
    EXPECT_EQ(error.text, "插入时，下标【0】超出的全局数组【l】的上限【0】");
    variables.listVarAdd("l", "b");
    variables.listVarAdd("l", "c");

    // Cleared by hand, or the refusal above would still be there at the check for None.
    error = {};
    variables.listVarInsertBefore("l", 0, "a", error);
    variables.listVarReplace("l", 2, "C", error);
    EXPECT_EQ(variables.listVarFindValueID("l", "C", error), 2);
    EXPECT_EQ(error.type, QuiverErrorInfo::None);
    EXPECT_EQ(contents(), "abC");

    for (int outside : {-1, 3}) {
        variables.listVarDeleteOne("l", outside, error);
        EXPECT_EQ(error.text, "删除的下标【" + std::to_string(outside) + "】超出的全局数组【l】的上限【3】");
        variables.listVarReplace("l", outside, "x", error);
        EXPECT_EQ(variables.listVarIndexValue("l", outside, error), "");
    }
    // The 0 for a missing value is also a valid index; only the error tells them apart.
    EXPECT_EQ(variables.listVarFindValueID("l", "z", error), 0);
    EXPECT_EQ(error.text, "数组【l】中没有找到【z】");
    EXPECT_EQ(contents(), "abC");
}

// Digits are cut, so 2.5 gives "2" and -0.5 keeps its sign as "-0". At six decimals the last digit
// is rounded, since cutting would give 1.234567.
TEST(ScriptNumbers, DecimalsAreCut) {
    struct {
        float number;
        int decimals;
        const char* text;
    } cases[] = {{3.14159f, 2, "3.14"},        {2.5f, 0, "2"},         {1.5f, 8, "1.50000000"}, {-0.5f, 0, "-0"},
                 {1.23456789f, 6, "1.234568"}, {INFINITY, 2, "inf.00"}};
    for (const auto& row : cases) EXPECT_EQ(floatToText(row.number, row.decimals), row.text);
    EXPECT_EQ(drovik::textToFloat("1e99"), 0);
}
