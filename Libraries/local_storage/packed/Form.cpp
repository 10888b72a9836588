#include "local_storage/packed/Form.h"

#include <array>
#include <cstdint>
#include <numeric>

namespace packed {

/// RC4, but the first step takes place 0 and goes on from the key's last swap, which the published cipher doesn't.
void cipher(std::string& bytes, std::string_view key) {
    if (key.empty()) return;
    std::array<uint8_t, 256> state;
    std::iota(state.begin(), state.end(), uint8_t(0));
    uint8_t j = 0;
    for (size_t i = 0; i < state.size(); ++i) {
        j = uint8_t(j + state[i] + uint8_t(key[i % key.size()]));
        std::swap(state[i], state[j]);
    }
    for (size_t n = 0; n < bytes.size(); ++n) {
        uint8_t& own = state[n % state.size()];
        j = uint8_t(j + own);
        std::swap(own, state[j]);
        bytes[n] = char(uint8_t(bytes[n]) ^ state[uint8_t(own + state[j])]);
    }
}

}  // namespace packed
