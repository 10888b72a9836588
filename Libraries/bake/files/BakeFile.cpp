/*
 * Reads a bake file made of records, then their index, then eight bytes that give the index's
 * offset and size. read() gets the index through the host or from the whole bytes, and
 * readRecord() later cuts a record from the kept bytes or asks the host for it. Whether bytes is
 * empty decides between the two. Ranges are checked before use, since they come from the file
 * itself.
 */
#include "bake/files/BakeFile.h"

#include "bake/VornSpineBakeProto.pb.h"
#include "base/Log.h"
#include "engine/files/Files.h"
#include "host/Host.h"

namespace bake {

namespace {

constexpr size_t LocatorSize = 8;

uint32_t readInteger(std::string_view bytes) {
    uint32_t value = 0;
    for (size_t i = 0; i < 4; ++i) value |= uint32_t(uint8_t(bytes[i])) << 8 * i;
    return value;
}

bool liesBelow(DataInfo range, uint64_t end) {
    // Subtracts rather than adds, as offset + size could wrap round: 90 and 20 against an end of
    // 100 compares 20 with 10 and fails.
    return range.offset <= end && range.size <= end - range.offset;
}

std::optional<std::string> askHost(const std::string& path, DataInfo range) {
    // The host takes int32_t, so a larger range would not survive the casts below.
    if (!liesBelow(range, INT32_MAX)) return std::nullopt;
    auto answer =
        host::call<host::Bytes>(host::NativeUtils, "loadData", path, int32_t(range.offset), int32_t(range.size));
    if (answer.isNull || answer.value.data.size() != range.size) return std::nullopt;
    return std::move(answer.value.data);
}

void parseIndex(BakeFile& file, std::string_view bytes, uint64_t offset) {
    VornSpineBakeProto::BakeDataIndex message;
    if (bytes.size() > INT32_MAX || !message.ParseFromArray(bytes.data(), int(bytes.size()))) return;
    for (const auto& [name, range] : message.dataindex()) file.index[name] = {range.offset(), range.size()};
    file.recordsEnd = offset;
}

void readIndexByTail(BakeFile& file) {
    const host::Integers locator = host::call<host::Integers>(host::NativeUtils, "getLastTwoIntegers", file.path);
    if (locator.size() != 2) return;
    base::log::debug("test", "%d, %d", locator[0], locator[1]);
    // A negative number becomes a huge one here, which askHost() turns down.
    const DataInfo range{uint32_t(locator[0]), uint32_t(locator[1])};
    if (const auto bytes = askHost(file.path, range)) parseIndex(file, *bytes, range.offset);
}

void readIndexOfBytes(BakeFile& file) {
    const std::string_view bytes = file.bytes;
    if (bytes.size() < LocatorSize) return;
    const size_t end = bytes.size() - LocatorSize;
    const DataInfo range{readInteger(bytes.substr(end)), readInteger(bytes.substr(end + 4))};
    if (liesBelow(range, end)) parseIndex(file, bytes.substr(range.offset, range.size), range.offset);
}

}  // namespace

std::string makeLocator(DataInfo index) {
    std::string bytes;
    // Lowest byte first, as readInteger() expects: 300 becomes 44, 1, 0, 0.
    for (const uint64_t value : {index.offset, index.size})
        for (size_t i = 0; i < 4; ++i) bytes += char(value >> 8 * i);
    return bytes;
}

BakeFile BakeFile::read(const std::string& path, Reading reading) {
    BakeFile file{path};
    if (reading != Reading::Whole) readIndexByTail(file);
    if (reading == Reading::Tail && !file.index.empty()) return file;
    file.bytes = engine::Files::get().readText(path);
    if (file.index.empty()) readIndexOfBytes(file);
    if (file.index.empty()) file.bytes = {};
    return file;
}

std::optional<std::string> BakeFile::readRecord(DataInfo range) const {
    if (!liesBelow(range, recordsEnd)) return std::nullopt;
    if (bytes.empty()) return askHost(path, range);
    // The index may have come from the host, so recordsEnd alone doesn't prove that the kept bytes
    // reach this far.
    if (!liesBelow(range, bytes.size())) return std::nullopt;
    return bytes.substr(range.offset, range.size);
}

}  // namespace bake
