#pragma once

#include <bit>
#include <span>

#include "particles/archives/Archive.h"

/// Values back to back, the lowest byte first, without names.
namespace PXS {

static_assert(std::endian::native == std::endian::little);

class StreamedBinaryWrite : public Archive<StreamedBinaryWrite, false, false> {
public:
    const std::vector<uint8_t>& GetBytes() const { return _bytes; }

    template <class T>
    void TransferBasicData(const T& value) {
        for (const uint8_t byte : std::bit_cast<std::array<uint8_t, sizeof(T)>>(value)) _bytes.push_back(byte);
    }
    template <class T>
    void TransferDeepData(T& object) {
        transferFields(object);
    }
    void TransferSTLStyleArray(std::vector<Keyframe>& keys);

private:
    std::vector<uint8_t> _bytes;
};

/// When the bytes end early, the rest reads as 0 and the log says so once.
class StreamedBinaryRead : public Archive<StreamedBinaryRead, true, false> {
public:
    /// The bytes must outlive the archive.
    explicit StreamedBinaryRead(std::span<const uint8_t> bytes) : _rest(bytes) {}

    template <class T>
    void TransferBasicData(T& value) {
        std::array<uint8_t, sizeof(T)> bytes{};
        read(bytes);
        if constexpr (std::is_same_v<T, bool>)
            value = bytes[0] != 0;
        else
            value = std::bit_cast<T>(bytes);
    }
    template <class T>
    void TransferDeepData(T& object) {
        transferFields(object);
    }
    void TransferSTLStyleArray(std::vector<Keyframe>& keys);

private:
    void read(std::span<uint8_t> bytes);
    void endEarly();

    std::span<const uint8_t> _rest;
    bool _endedEarly = false;
};

}  // namespace PXS
