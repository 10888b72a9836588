/*
 * Writes a bank as one string of bytes and reads it back. After the mark come the text of the
 * events, the number of recordings, and then a name and a recording for each; every text or
 * recording has its length in four bytes before it. Reading cuts pieces off the front of a view,
 * so both directions must keep the same order.
 */
#include "sound/Bank.h"

#include <algorithm>
#include <cstdint>

#include "sound/Id.h"

namespace sound {

namespace {

constexpr std::string_view mark = "SOUNDS1\n";

/// Little-endian, so that banks are the same on every machine.
void appendNumber(std::string& bytes, size_t value) {
    // Keeps the low 32 bits: 300 becomes the bytes 44, 1, 0, 0.
    for (int shift = 0; shift < 32; shift += 8) bytes += char(value >> shift);
}

void appendPiece(std::string& bytes, std::string_view piece) {
    appendNumber(bytes, piece.size());
    bytes += piece;
}

std::optional<size_t> takeNumber(std::string_view& rest) {
    if (rest.size() < 4) return std::nullopt;
    size_t value = 0;
    // Without the cast to uint8_t, a byte above 127 could turn negative and spoil the higher bits.
    for (size_t i = 0; i < 4; ++i) value |= size_t(uint8_t(rest[i])) << (8 * i);
    rest.remove_prefix(4);
    return value;
}

std::optional<std::string_view> takePiece(std::string_view& rest) {
    const auto size = takeNumber(rest);
    // substr would quietly shorten a piece that runs past the end, so a cut-off bank has to be
    // caught here.
    if (!size || *size > rest.size()) return std::nullopt;
    const std::string_view piece = rest.substr(0, *size);
    rest.remove_prefix(*size);
    return piece;
}

}  // namespace

const Event* Bank::find(uint32_t eventId) const {
    const auto found = std::ranges::find(events.list, eventId, [](const Event& event) { return idOf(event.name); });
    return found == events.list.end() ? nullptr : &*found;
}

std::string packBank(std::string_view events, const std::vector<std::pair<std::string, std::string>>& recordings) {
    std::string bytes(mark);
    appendPiece(bytes, events);
    appendNumber(bytes, recordings.size());
    for (const auto& [name, recording] : recordings) {
        appendPiece(bytes, name);
        appendPiece(bytes, recording);
    }
    return bytes;
}

std::optional<Bank> unpackBank(std::string bytes) {
    // The bytes move to their shared owner before any view is taken, as views into the old string
    // might not survive the move.
    const auto owner = std::make_shared<const std::string>(std::move(bytes));
    std::string_view rest = *owner;
    if (!rest.starts_with(mark)) return std::nullopt;
    rest.remove_prefix(mark.size());

    Bank bank;
    const auto events = takePiece(rest);
    if (!events) return std::nullopt;
    // Lines that can't be read don't refuse the bank; the first is told in events.error.
    bank.events = parseEvents(*events);

    const auto count = takeNumber(rest);
    if (!count) return std::nullopt;
    for (size_t i = 0; i < *count; ++i) {
        const auto name = takePiece(rest);
        const auto recording = name ? takePiece(rest) : std::nullopt;
        if (!recording) return std::nullopt;
        // When a name comes twice, emplace keeps the first recording.
        bank.recordings.emplace(*name, Recording(owner, *recording));
    }
    return bank;
}

}  // namespace sound
