#include "ActivityLib/MagicCauldron/MagicUserData.h"

#include <optional>
#include <ranges>

namespace actlib {

namespace {

constexpr size_t CountBytes = 8, ColorBytes = 4;

void append(std::string& bytes, uint64_t value, size_t width) {
    for (size_t byte = 0; byte < width; ++byte) bytes += char(value >> 8 * byte);
}

uint64_t take(std::string_view& bytes, size_t width) {
    uint64_t value = 0;
    for (size_t byte = 0; byte < width; ++byte) value |= uint64_t(uint8_t(bytes[byte])) << 8 * byte;
    bytes.remove_prefix(width);
    return value;
}

/// Nothing unless so many things of this width can follow.
std::optional<size_t> takeCount(std::string_view& bytes, size_t width) {
    if (bytes.size() < CountBytes) return {};
    const uint64_t count = take(bytes, CountBytes);
    if (count > bytes.size() / width) return {};
    return size_t(count);
}

}  // namespace

void MagicUserData::reset() {
    StepsUserData::reset();
    saveRows({});
}

void MagicUserData::saveRows(const BottleRows& rows) {
    store({{".operate", serializeVector(rows.operates)},
           {".correctSort", toDigits(rows.correctSort)},
           {".containColor", toDigits(rows.containColor)}});
}

std::string MagicUserData::serializeVector(const std::vector<Row>& rows) {
    std::string bytes;
    append(bytes, rows.size(), CountBytes);
    for (const Row& row : rows) {
        append(bytes, row.size(), CountBytes);
        for (const int color : row) append(bytes, uint32_t(color), ColorBytes);
    }
    return bytes;
}

std::vector<MagicUserData::Row> MagicUserData::deserializeVector(std::string_view bytes) {
    std::vector<Row> rows(takeCount(bytes, CountBytes).value_or(0));
    for (Row& row : rows) {
        const auto length = takeCount(bytes, ColorBytes);
        if (!length) return {};
        row.resize(*length);
        for (int& color : row) color = int32_t(take(bytes, ColorBytes));
    }
    return rows;
}

int MagicUserData::toDigits(const Row& colors) {
    unsigned digits = 0;
    for (const int color : colors | std::views::reverse) digits = digits * 10 + unsigned(color);
    return int(digits);
}

MagicUserData::Row MagicUserData::fromDigits(int digits) {
    Row colors;
    for (; digits > 0; digits /= 10) colors.push_back(digits % 10);
    return colors;
}

}  // namespace actlib
