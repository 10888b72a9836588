/*
 * Keeps a row for each recorded ad show in an SQLite table and answers questions about number and
 * worth with SQL put together from small parts. One part is a condition that chooses shows,
 * another the order, and `ofFirst` or `ofDays` wraps them in an aggregate. `getInstance` prepares
 * the table and its indexes before anyone can query. The reports to the server don't use the
 * table: they rest on counters in `HollixFile` and in memory.
 */
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"

#include "base/Numbers.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthStatistic.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/gateway/HollixNet.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/statistics/tables/Database.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

using namespace hollix::statistics;

namespace {

constexpr char ShowTable[] = "ad_show";
constexpr char ShowTableCreation[] =
    "CREATE TABLE ad_show (id INTEGER PRIMARY KEY AUTOINCREMENT, time_stamp INTEGER NOT NULL, type INTEGER NOT NULL, "
    "platform TEXT NOT NULL, worth REAL NOT NULL, priority INTEGER NOT NULL, bid INTEGER NOT NULL);";
// Ids grow with each insert, so they give the order of recording even if the clock was changed in
// between.
constexpr char Oldest[] = "id", Newest[] = "id DESC";
constexpr int VipClicks = 10;

// SQLite hands over a null text when an aggregate had no rows, for which the worth is 0. Returning
// 0 lets the query go on.
int _queryCallBackAvgPrice(void* worth, int, char** texts, char**) {
    *static_cast<float*>(worth) = texts[0] ? string2Float(texts[0]) : 0;
    return 0;
}

float worthOf(const std::string& query) {
    // Stays 0 if the callback never runs, so callers can't tell "no shows" from "worth nothing".
    float worth = 0;
    database().getDataInfo(query, _queryCallBackAvgPrice, &worth);
    return worth;
}

int countOf(const std::string& query) {
    const int count = database().getOneLineOneInt(query);
    // -1 sets a failed query apart from a count of 0. The error code is asked for before another
    // statement can run.
    return database().getErrorCode() == 0 ? count : -1;
}

// ---- Conditions that choose shows

std::string all(ad::AdShowType type) {
    return GTFormat("type = %d", int(type));
}

std::string paid(ad::AdShowType type) {
    return all(type) + " AND worth > 0";
}

std::string today(const std::string& shows) {
    const int from = utcMidnight();
    // The end is excluded, so a show at midnight belongs to one day only. SQLite does the
    // addition, in 64 bits.
    return shows + GTFormat(" AND time_stamp >= %d AND time_stamp < %d + %d", from, from, SecondsPerDay);
}

// ---- Statements

int countShows(const std::string& shows) {
    return countOf("SELECT COUNT(*) FROM ad_show WHERE " + shows);
}

float ofFirst(const char* aggregate, const std::string& shows, const char* order, int n) {
    // The limit sits in the inner query because outside it would act on the single aggregated row.
    // If the newest worths are 3, 1 and 8, then `n` = 2 gives an average of 2 and a maximum of 3.
    // With fewer rows than `n`, it takes those there are.
    return worthOf(GTFormat("SELECT %s(worth) FROM (SELECT worth FROM ad_show WHERE %s ORDER BY %s LIMIT %d);",
                            aggregate, shows.c_str(), order, n));
}

/// `result` selects from "firsts": day and worth of each day's first `n` shows, for so many days in that direction.
float ofDays(const char* result, const std::string& shows, const char* direction, int days, int n) {
    // Dividing by 86400 gives days of UTC. Only days with a matching show are counted towards the
    // limit, so two days may lie a week apart. The numbering starts again with each day, which is
    // what makes `n` a limit per day.
    return worthOf(
        GTFormat("WITH shows AS (SELECT time_stamp / 86400 AS day, worth, id FROM ad_show WHERE %s), "
                 "days AS (SELECT DISTINCT day FROM shows ORDER BY day %s LIMIT %d), "
                 "ranked AS (SELECT day, worth, ROW_NUMBER() OVER (PARTITION BY day ORDER BY id) AS rank "
                 "FROM shows WHERE day IN days), "
                 "firsts AS (SELECT day, worth FROM ranked WHERE rank <= %d) %s;",
                 shows.c_str(), direction, days, n, result));
}

constexpr char Average[] = "SELECT AVG(worth) FROM firsts";
// Each day weighs the same here, while `Average` weighs each show. For one day with 2 and 4 and
// another with 9, this gives 6.5 and `Average` gives 5.
constexpr char AverageOfBest[] = "SELECT AVG(best) FROM (SELECT MAX(worth) AS best FROM firsts GROUP BY day)";

void sendShowsOfDay(int day, int today) {
    const std::string query = GTFormat("packname=%s&times=%d&spareDay=%d", HollixPlatform::getPackageName().c_str(),
                                       HollixFile::getAdShowForDay(day), day);
    // The marker moves on only after the answer "1". Until then, further shows send the old day
    // again.
    const auto answered = [today](const std::string& answer) {
        if (answer == "1") HollixFile::getInstance()->setLastSendAdShowDay(today);
    };
    HollixNet::getInstance()->sendHttp(NET_ACT_AD_POSITION_DAY, query, answered);
}

}  // namespace

HollixAdStatistics* HollixAdStatistics::getInstance() {
    static auto* statistics = [] {
        auto* made = new HollixAdStatistics;
        made->_init();
        return made;
    }();
    return statistics;
}

void HollixAdStatistics::_init() {
    // The statement has no "IF NOT EXISTS", so the table is looked up first. The indexes are
    // checked one by one, which also adds them to a table that already exists.
    if (!database().tableIsExist(ShowTable)) database().createTable(ShowTableCreation, ShowTable);
    for (const std::string column : {"time_stamp", "type"})
        if (!database().indexIsExist("ad_show_" + column))
            database().createIndex("ad_show_" + column, ShowTable, column);
}

std::string HollixAdStatistics::_makeInsertAdShowSqlString(const std::string& adKey, bool bid, float worth) {
    const ad::AdIdInfo* unit = ad::AdWorthStatistic::getInstance()->getAdIdInfo(adKey);
    // The type, platform and priority come from the unit's configuration; an unknown key yields an
    // empty statement.
    if (!unit) return "";
    // Single quotes in the platform are doubled, as SQL requires inside a text literal.
    return GTFormat(
        "INSERT INTO ad_show (time_stamp, type, platform, worth, priority, bid) "
        "VALUES (%d, %d, '%s', %s, %d, %d);",
        getTime(), int(unit->showType), replaceString(unit->platform, "'", "''").c_str(), threeDecimals(worth).c_str(),
        unit->priority, bid);
}

void HollixAdStatistics::recordAdShow(const std::string& adKey, bool bid, float worth) {
    const std::string statement = _makeInsertAdShowSqlString(adKey, bid, worth);
    HXASSERT(!statement.empty(), "AdID未记录,检查配置文件");
    // One failure is met by setting up the default database again and repeating the same
    // statement. Its time was fixed when it was built, so the retry doesn't shift it.
    if (database().insertData(statement) == 0) return;
    database().initDefaultDB();
    const int code = database().insertData(statement);
    HXASSERT(code == 0, "[HollixAdStatistics]插入失败!");
}

int HollixAdStatistics::queryInterVideoShowCount(int from, int to) const {
    // Both ends are included, unlike in `today`.
    return countShows(GTFormat("(type == 1 OR type == 2) AND time_stamp >= %d AND time_stamp <= %d", from, to));
}
int HollixAdStatistics::queryAdShowCount(Type type) const {
    return countShows(all(type));
}
int HollixAdStatistics::queryAdShowCountInDay(Type type) const {
    return countShows(today(all(type)));
}
int HollixAdStatistics::queryAdShowDays() const {
    // These are local dates, while `ofDays` and `today` go by UTC. Shows at 23:30 and 00:30 local
    // time make two days here.
    return countOf("SELECT COUNT(DISTINCT date(time_stamp, 'unixepoch', 'localtime')) FROM ad_show;");
}

float HollixAdStatistics::getAvgPriceOfAdShow(Type type, int n) const {
    // Shows with a worth of 0 are included and lower the average.
    return ofFirst("AVG", all(type), Newest, n);
}
float HollixAdStatistics::getMaxPriceOfAdShow(Type type, int n) const {
    return ofFirst("MAX", all(type), Newest, n);
}
float HollixAdStatistics::getAvgPriceOfAdShowAfterRegister(Type type, int n) const {
    return ofFirst("AVG", all(type), Oldest, n);
}
float HollixAdStatistics::getMaxPriceOfBeginAdShow(Type type, int n) const {
    return ofFirst("MAX", all(type), Oldest, n);
}
float HollixAdStatistics::getHistoryMaxPriceOfAdShow(Type type) const {
    return worthOf("SELECT MAX(worth) FROM ad_show WHERE " + all(type));
}
float HollixAdStatistics::getAvgPriceOfTodayBeginAdSHow(Type type, int n) const {
    // The condition applies before the limit, so `n` counts paid shows only. Worths of 0, 2 and 4
    // with `n` = 2 give 3, not 1.
    return ofFirst("AVG", today(paid(type)), Oldest, n);
}
float HollixAdStatistics::getMaxPriceOfTodayBeginAdShow(Type type, int n) const {
    return ofFirst("MAX", today(paid(type)), Oldest, n);
}
float HollixAdStatistics::getAvgPriceOfTodayRecentAdShow(Type type, int n) const {
    return ofFirst("AVG", today(paid(type)), Newest, n);
}
float HollixAdStatistics::getMaxPriceOfTodayRecentAdShow(Type type, int n) const {
    return ofFirst("MAX", today(paid(type)), Newest, n);
}
float HollixAdStatistics::getAvgPriceOfAdShowAfterRegisterInDays(Type type, int n, int days) const {
    return ofDays(Average, all(type), "ASC", days, n);
}
float HollixAdStatistics::getAvgInitialEcpmOfRecentDays(Type type, int n, int days) const {
    // Today is among these days as soon as it has a paid show.
    return ofDays(AverageOfBest, paid(type), "DESC", days, n);
}
float HollixAdStatistics::getAvgEcpmOfPreviousActiveDay(Type type, int n) const {
    // Cutting off today and taking one day in descending order finds the latest earlier day with a
    // paid show, however long ago it was.
    return ofDays(Average, paid(type) + GTFormat(" AND time_stamp < %d", utcMidnight()), "DESC", 1, n);
}

// ---- Reports

void HollixAdStatistics::sendAdPositionShow(const std::string& page) {
    // When switched off, shows aren't counted for the day either.
    if (!_openAdPositionShow) return;
    HollixFile& file = *HollixFile::getInstance();
    const int day = HollixTool::getIntervalDayForFirstLaunch(), reported = file.getLastSendAdShowDay();
    file.setAdShowForDay(day, base::addClamped(file.getAdShowForDay(day), 1));
    // 0 stands for no marked day, so the current one is marked and nothing is sent. With day 3
    // marked, the first show on day 5 sends the count of day 3, and its acceptance marks day 5.
    if (reported == 0)
        file.setLastSendAdShowDay(day);
    else if (reported != day)
        sendShowsOfDay(reported, day);

    const std::string query = GTFormat("packname=%s&pos=%s_%d", HollixPlatform::getPackageName().c_str(), page.c_str(),
                                       ++_adPositionShowCounts[page]);
    HollixNet::getInstance()->sendHttp(NET_ACT_AD_POSITION, query, nullptr);
}

void HollixAdStatistics::sendAdVipUser() {
    HollixFile& file = *HollixFile::getInstance();
    // Nine clicks aren't enough, ten are. The flag is set only by an accepted answer, so after a
    // failure the next call tries again.
    if (file.getAdVipUserSend() || file.getTotalInterstitialAdClickNum() < VipClicks) return;
    const json::Value record = json::Object{{"pn", HollixPlatform::getPackageName()}, {"gghm", file.getDeviceId()}};
    const auto answered = [](const std::string& answer) {
        if (isAccepted(answer)) HollixFile::setAdVipUserSend();
    };
    HollixNet::getInstance()->sendHttp(NET_ACT_AD_VIP_USER, HollixTool::encrypt(record.toText()), answered);
}
