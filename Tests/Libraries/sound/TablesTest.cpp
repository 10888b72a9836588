/*
 * Checks how bank tables and CSV files are read and how their contents are looked up afterwards.
 * Bank text either goes straight to readBankTable, which returns the bank and puts its complaints
 * into two logs, or is stored by the stage's bank() and queried through wise(). CSV text takes the
 * way over table.csv, because LibCsv reads from a path. The expected values also fix the answers
 * for missing rows, banks and ids.
 */
#include <gmock/gmock.h>

#include "Libraries/sound/SoundStage.h"
#include "sound/LibCsv.h"
#include "sound/QWTools.h"
#include "sound/Table.h"

namespace {

using testing::ElementsAre;

TEST(BankTableTest, ReadsSectionsAsTheyCome) {
    LogLines errors, warnings;
    // The text mixes both kinds of line end, and each row starts with a tab, so its first cell is
    // empty and the id stands in the second.
    const QWBankInfo bank = readBankTable("Gem",
                                          "Event\tID\tName\r\n\t10\tPluck\t\t/a\r\n\r\n"
                                          "In Memory Audio\tID\n\t99\tpluck.wav\n\n"
                                          "Switch Group\tID\tName\n\t6\tGround\t/g\tPluck,Other\n\t7\tEmpty\t/e\n\n"
                                          "Switch\tID\tName\n\t1\tWood\tGround\n\t2\tWood\tElsewhere\n\n"
                                          "Game Parameter\tID\n\t5\tSpeed\t/s\n",
                                          errors, warnings);
    EXPECT_EQ(bank.events.at("Pluck").id, 10u);
    // Pluck's own row names no group; the link comes from the owner list "Pluck,Other" in the row
    // of Ground.
    EXPECT_THAT(bank.events.at("Pluck").switchGroups, ElementsAre("Ground"));
    EXPECT_THAT(bank.switchGroups.at("Ground").members, ElementsAre("Wood"));
    EXPECT_THAT(bank.switchGroups.at("Ground").ownerEvents, ElementsAre("Pluck", "Other"));
    // Wood has two rows, and the first one wins: it stays in Ground, and the row with Elsewhere
    // leads to the warning below.
    EXPECT_EQ(bank.switches.at("Wood").group, "Ground");
    EXPECT_TRUE(bank.gameParameters.at("Speed").ownerEvents.empty());
    EXPECT_EQ(errors.text(), "没有找到Empty(SwitchGroup)的Switch集\n");
    EXPECT_EQ(warnings.text(), "Gem.txt中,Wood(Switch)命名重复,建议更改\n");
}

TEST(BankTableTest, ReadsWhatTheBankToolWrites) {
    const auto events = sound::parseEvents(
        "event Step play a.wav switch=Ground:Wood parameter=Speed\n"
        "event Step play b.wav switch=Ground:Stone\n"
        "event Sing play c.wav state=Mood:Calm parameter=Speed\n");
    LogLines errors, warnings;
    const QWBankInfo bank = readBankTable("Gem", sound::writeTable("Gem", events), errors, warnings);
    EXPECT_EQ(bank.events.at("Step").id, sound::idOf("Step"));
    EXPECT_THAT(bank.events.at("Sing").stateGroups, ElementsAre("Mood"));
    // The input names Wood before Stone and Step before Sing, so these lists come out sorted by
    // name, not in the order of the lines.
    EXPECT_THAT(bank.switchGroups.at("Ground").members, ElementsAre("Stone", "Wood"));
    EXPECT_THAT(bank.gameParameters.at("Speed").ownerEvents, ElementsAre("Sing", "Step"));
    EXPECT_EQ(errors.text() + warnings.text(), "");
}

struct TablesTest : SoundStage {};

TEST_F(TablesTest, FindsBanksInTheOrderOfTheirNames) {
    bank("Zoo", "Event\tID\tName\n\t30\tRoar\n");
    bank("Ape",
         "Event\tID\tName\n\t31\tRoar\n\n"
         "Game Parameter\tID\n\t5\tSpeed\t/s\n");
    bank("Bee", "Event\tID\tName\n\n\nGame Parameter\tID\n\t5\tSpeed\t/s\tBuzz\n");
    EXPECT_THAT(wise().getAllBanks(), ElementsAre("Ape", "Bee", "System", "Zoo"));
    // Both Zoo (30) and Ape (31) have a Roar. Zoo was stored first, but Ape comes first by name,
    // so 31 is posted.
    EXPECT_EQ(wise().postEvent("Roar", true).eventId, 31u);

    std::string owner;
    EXPECT_TRUE(wise().searchParameter("Speed", owner));
    // Ape also has Speed, but without an owner, so the search must go on to Bee to find Buzz.
    EXPECT_EQ(owner, "Buzz");
    QWEventInfo* event = nullptr;
    EXPECT_EQ(wise().searchEventByID(30, event), 5);
    EXPECT_EQ(event->bank, "Zoo");
    // The code is 5 for a found id and 4 for an unknown one. The pointer still held Roar from the
    // call before, so null shows that a failed search resets it.
    EXPECT_EQ(wise().searchEventByID(77, event), 4);
    EXPECT_EQ(event, nullptr);
    EXPECT_EQ(wise().getEventsByBnk("Zoo.bnk").events.at(0).name, "Roar");
    EXPECT_EQ(wise().getEventsByBnk("No.bnk").errors, "Error : 找不到文件`No.bnk`!\n");
}

TEST_F(TablesTest, EventsCanBeRenamed) {
    write("names.csv", "old,new\nTap,muteBGM\n");
    VornWise::setUp({.useCsv = true, .csvPath = "names.csv"});
    // Tap is posted under its new name muteBGM, while muteSFX, which the file doesn't mention,
    // goes through unchanged.
    EXPECT_EQ(wise().postEvent("Tap", true).eventId, 1u);
    EXPECT_EQ(wise().postEvent("muteSFX", true).eventId, 3u);
}

struct CsvTest : SoundStage {
    std::shared_ptr<qw::LibCsv> read(const std::string& text) {
        // Every call overwrites the same file, so the new table must be read before the next call.
        write("table.csv", text);
        auto table = qw::LibCsv::create();
        table->setUp({false, "table.csv"});
        table->read();
        return table;
    }
};

TEST_F(CsvTest, ReadsCells) {
    // Quotes stay in the cell and a comma between them becomes a blank. Blanks are cut at the ends
    // of the line but kept beside a comma, and a comma at the end adds no cell.
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {"a,\"b,c\",d", {"a", "\"b c\"", "d"}},
        {"  a , b  \r\n", {"a ", " b"}},
        {"a,,b,", {"a", "", "b"}},
        {"a,b,c\nd", {"a", "b", "c"}},
        {"", {}},
    };
    for (const auto& [text, cells] : cases) EXPECT_EQ(read(text)->getRow(0), cells) << text;
    // A row shorter than the first is filled up with empty cells, here from one to three.
    EXPECT_THAT(read("a,b,c\nd")->getRow(1), ElementsAre("d", "", ""));
}

TEST_F(CsvTest, FindsByNameAndNumber) {
    const auto table = read("x,12ab\nx,2\n,3\ny,zz\n");
    EXPECT_EQ(table->getString("x", 1), "12ab");
    // A repeated row name gets a number, so the second x is found as x0.
    EXPECT_EQ(table->getString("x0", 1), "2");
    // Columns go by the cells of the first row: 12ab names column 1, where y has zz.
    EXPECT_EQ(table->getCell("y", "12ab"), "zz");
    EXPECT_EQ(table->getInt(0, 1), 12);
    EXPECT_EQ(table->getInt(3, "12ab"), 0);
    // A missing name gives the largest 32-bit int, not a negative number.
    EXPECT_EQ(table->getRowIndex("none"), 2147483647);
    EXPECT_EQ(table->getRow("none"), nullptr);
    EXPECT_EQ(table->getString("none", 1) + table->getString(0, 9) + table->getString(-1, 0), "");
    EXPECT_EQ(table->getRowSize(), 3);
    // The column holds x, x, an empty cell and y; the list in the last argument drops the empty
    // one.
    EXPECT_THAT(table->getCol(0, true, {""}), ElementsAre("x", "y"));
}

TEST_F(CsvTest, SplitsAndWritesATemplate) {
    EXPECT_THAT(qw::LibCsv::splitStr(" a ; ;b;", ';'), ElementsAre("a", "", "b"));
    // Just neighbours are compared, so the last a stays because b stands between.
    EXPECT_THAT(qw::LibCsv::getUnique({"a", "a", "b", "a"}), ElementsAre("a", "b", "a"));
    const auto table = read("x,y");
    table->createTemplate(folder + "template.csv");
    EXPECT_EQ(engine::Files::get().readText("template.csv"), "文件名,时间线,自定义函数,函数内容,缺失后果\n");
}

TEST(QWToolsTest, CutsPaths) {
    using namespace qw::QWTools;
    EXPECT_EQ(removeExtension("a.b/c"), "a");
    EXPECT_EQ(removeExtension("name"), "name");
    EXPECT_EQ(removeLastPathComponent("a/b/c.bnk"), "a/b");
    EXPECT_EQ(removeLastPathComponent("c.bnk"), "");
    EXPECT_EQ(getLastPathComponent("a/b/c.bnk"), "c.bnk");
    EXPECT_EQ(getLastPathComponent("a/"), "");
    std::string text = "a\t\tb\r\n";
    std::vector<std::string> pieces;
    // The text itself is changed too: it loses its line end. Unlike splitStr, this drops the empty
    // piece between two tabs.
    splitString(text, '\t', pieces);
    EXPECT_EQ(text, "a\t\tb");
    EXPECT_THAT(pieces, ElementsAre("a", "b"));
}

}  // namespace
