#pragma once

#include <cstdint>
#include <span>
#include <string>

namespace ad {

/// A gradient-boosted model, and the only place that knows its library. One thread at a time may use it; the library
/// starts none. Whatever fails is logged, and throws a `std::runtime_error`.
class FloorModel {
public:
    FloorModel() = default;
    ~FloorModel();
    FloorModel(const FloorModel&) = delete;

    /// Takes the place of the loaded model, which is gone even when this fails.
    void load(const std::string& fileContent);
    /// The chance that a bid reaches the floor that the feature row names. Values behind the eleventh aren't read.
    float predict(std::span<const float> _featureVector);

private:
    void check(int result, const char* call, int line);
    void freeMatrix();

    void* _booster = nullptr;
    void* _dmat = nullptr;
    const std::string _predictConfig =
        R"({"type": 0,"training": false,"iteration_begin": 0,"iteration_end": 0,"strict_shape": false})";

    // The library owns what these point at.
    const uint64_t* _outShape = nullptr;
    uint64_t _outLen = 0;  ///< Of the shape.
    const float* _outResult = nullptr;
};

}  // namespace ad
