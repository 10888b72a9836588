/*
 * Text, file and date helpers that keep no state and can be called in any order. Searching and
 * splitting work on bytes, numbers are read from the start of a text, and days are counted from 1
 * January 1900 so that dates can be subtracted.
 */
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"

#include <algorithm>
#include <chrono>

#include "base/Clock.h"
#include "base/Numbers.h"
#include "base/SafeFile.h"
#include "base/Texts.h"

namespace {

constexpr size_t LongestFormat = 102'399;

/// Puts the replacement for the first `length` characters of each match.
std::string replace(const std::string& text, const std::string& pattern, const std::string& replacement,
                    size_t length) {
    // An empty pattern matches everywhere without moving on, so the loop would never end.
    if (pattern.empty()) return text;
    std::string result;
    size_t from = 0;
    for (size_t match; (match = text.find(pattern, from)) != text.npos; from = match + length)
        result.append(text, from, match - from).append(replacement);
    return result.append(text, from);
}

}  // namespace

std::string GTFormat(const char* pattern, ...) {
    va_list arguments;
    va_start(arguments, pattern);
    std::string text = base::formatList(pattern, arguments);
    va_end(arguments);
    // A longer text is cut without notice, which matters for long SQL.
    text.resize(std::min(text.size(), LongestFormat));
    return text;
}

std::string GTReplace(const std::string& text, const std::string& pattern, const std::string& replacement) {
    // Just the first character of a match gives way: "--" to "+" turns "a--b" into "a+-b".
    return replace(text, pattern, replacement, 1);
}

std::string replaceString(const std::string& text, const std::string& pattern, const std::string& replacement) {
    return replace(text, pattern, replacement, pattern.size());
}

std::string deleteSubString(std::string text, const std::string& part) {
    // Searches from the start again after each cut, so a match that forms by joining goes too:
    // "aabb" without "ab" ends up empty.
    for (size_t match; !part.empty() && (match = text.find(part)) != text.npos;) text.erase(match, part.size());
    return text;
}

std::vector<std::string> split1(const std::string& text, const std::string& delimiters) {
    std::vector<std::string> pieces;
    rt_split(text, delimiters, pieces);
    return pieces;
}

void rt_split(const std::string& text, const std::string& delimiters, std::vector<std::string>& pieces) {
    // Each character of `delimiters` separates by itself. "a,,b" gives "a", an empty piece and
    // "b". The pieces are added to what the list already holds.
    size_t from = 0;
    for (size_t end; (end = text.find_first_of(delimiters, from)) != text.npos; from = end + 1)
        pieces.push_back(text.substr(from, end - from));
    pieces.push_back(text.substr(from));
}

int string2Int(const std::string& text) {
    // A number beyond 32 bits becomes the nearest int instead of wrapping.
    return int(std::clamp<int64_t>(base::leadingInteger(text), INT32_MIN, INT32_MAX));
}

float string2Float(const std::string& text) {
    return float(base::leadingNumber(text));
}

void write_string_to_file_append(const std::string& path, const std::string& text) {
    base::replaceFile(path, text + "\n");
}

std::string readFileWithPath(const std::string& path) {
    std::string text = base::readFile(path).value_or("");
    // Takes out every line break, not just the last, so several lines run together.
    std::erase(text, '\n');
    return text;
}

// ---- Dates

int getTime() {
    return int(int64_t(base::clock::wallSeconds()));
}

int daysInYear(int year) {
    return std::chrono::year(year).is_leap() ? 366 : 365;
}

int daysInMonth(int year, int month) {
    // A month outside 1 to 12 counts as 30 days instead of reaching the calendar.
    if (month < 1 || month > 12) return 30;
    return int(unsigned((std::chrono::year(year) / month / std::chrono::last).day()));
}

int daysTo19000101(int year, int month) {
    // For March 1901 this gives 365 + 31 + 28 = 424, as 1900 was no leap year.
    int days = 0;
    for (int earlier = 1900; earlier < year; ++earlier) days += daysInYear(earlier);
    for (int earlier = 1; earlier < month; ++earlier) days += daysInMonth(year, earlier);
    return days;
}

int localDayTo19000101(int64_t time) {
    const std::tm date = base::clock::toLocal(double(time));
    // tm_yday starts at 0, so 1 January 1900 is day 0 and 2 January 1901 is day 366. The date is
    // local, so the number changes at the device's midnight.
    return daysTo19000101(date.tm_year + 1900, 1) + date.tm_yday;
}

int todayTo19000101() {
    return localDayTo19000101(getTime());
}
