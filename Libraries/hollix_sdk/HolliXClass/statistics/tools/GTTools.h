#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Texts, files and dates as the statistics keep them. Texts are bytes; an empty pattern leaves a text as it is.

/// At most 102,399 characters.
[[gnu::format(printf, 1, 2)]] std::string GTFormat(const char* pattern, ...);
/// Of each match only the first character gives way.
std::string GTReplace(const std::string& text, const std::string& pattern, const std::string& replacement);
std::string replaceString(const std::string& text, const std::string& pattern, const std::string& replacement);
/// Also removes what a removal has joined.
std::string deleteSubString(std::string text, const std::string& part);

/// Each of the delimiters ends a piece, so there is always one piece more than there are of them.
std::vector<std::string> split1(const std::string& text, const std::string& delimiters);
/// Appends the same pieces.
void rt_split(const std::string& text, const std::string& delimiters, std::vector<std::string>& pieces);

/// The number at the start, whatever the locale: 0 without one, and the nearest value when out of range.
int string2Int(const std::string& text);
float string2Float(const std::string& text);
inline std::string int2String(int number) {
    return std::to_string(number);
}
inline std::string long2String(int64_t number) {
    return std::to_string(number);
}

/// Replaces the file, despite its name, with the text and a line feed.
void write_string_to_file_append(const std::string& path, const std::string& text);
/// Without its line feeds.
std::string readFileWithPath(const std::string& path);

/// The device's seconds since 1970.
int getTime();
int daysInYear(int year);
int daysInMonth(int year, int month);
/// Days from 1900-01-01 to the first of a month, and to local dates.
int daysTo19000101(int year, int month);
int localDayTo19000101(int64_t time);
int todayTo19000101();
