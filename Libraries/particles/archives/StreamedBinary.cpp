#include "particles/archives/StreamedBinary.h"

#include <utility>

#include "base/Log.h"

namespace PXS {

void StreamedBinaryWrite::TransferSTLStyleArray(std::vector<Keyframe>& keys) {
    TransferBasicData(uint64_t(keys.size()));
    for (Keyframe& key : keys) TransferDeepData(key);
}

void StreamedBinaryRead::TransferSTLStyleArray(std::vector<Keyframe>& keys) {
    constexpr size_t KeySize = 4 * sizeof(float);
    uint64_t count = 0;
    TransferBasicData(count);
    if (count > _rest.size() / KeySize) endEarly();
    keys.assign(_endedEarly ? 0 : count, {});
    for (Keyframe& key : keys) TransferDeepData(key);
}

void StreamedBinaryRead::read(std::span<uint8_t> bytes) {
    if (bytes.size() > _rest.size()) return endEarly();
    std::ranges::copy(_rest.first(bytes.size()), bytes.begin());
    _rest = _rest.subspan(bytes.size());
}

void StreamedBinaryRead::endEarly() {
    _rest = {};
    if (!std::exchange(_endedEarly, true)) base::log::warning("particles", "The archive of an effect ends early.");
}

}  // namespace PXS
