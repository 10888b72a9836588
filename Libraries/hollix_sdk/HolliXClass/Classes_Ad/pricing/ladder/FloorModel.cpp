#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/FloorModel.h"

#include <cmath>
#include <cstring>
#include <numeric>
#include <stdexcept>

#include <omp.h>
#include <rapidjson/reader.h>
#include <xgboost/c_api.h>

#include "base/Log.h"
#include "base/Texts.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"

#define CHECKED(call) check(call, #call, __LINE__)

namespace ad {
namespace {

constexpr char Tag[] = "ad models";

/// Left alone, the library starts a thread for each core, and on a busy phone waits long for them. The setting belongs
/// to the calling thread.
void stayOnThisThread() {
    omp_set_num_threads(1);
}

/// The library's text is "[time] folders/file:line: message", and then a stack trace.
std::string getLastError() {
    std::string_view text = XGBGetLastError();
    text = text.substr(0, text.find('\n'));
    return std::string(text.substr(text.substr(0, text.find(": ")).rfind('/') + 1));
}

/// What doesn't begin with a brace is read in an old binary form, where the length of a name follows the head. The
/// library asks for so much memory unseen.
bool hasAbsurdLength(std::string_view model) {
    constexpr size_t HeadSize = 136;
    if (model.starts_with('{')) return false;
    if (model.starts_with("binf")) model.remove_prefix(4);
    uint64_t length = 0;
    if (model.size() >= HeadSize + sizeof length) std::memcpy(&length, model.data() + HeadSize, sizeof length);
    return length > model.size();
}

/// Behind the end of a text that was cut off, the library may read on for ever.
bool isCutOff(const std::string& model) {
    if (!model.starts_with('{')) return false;
    rapidjson::MemoryStream text(model.data(), model.size());
    rapidjson::BaseReaderHandler<> nobody;
    return !rapidjson::Reader().Parse<rapidjson::kParseNanAndInfFlag | rapidjson::kParseIterativeFlag>(text, nobody);
}

[[noreturn]] void fail(const char* error) {
    base::log::error(Tag, "%s", error);
    throw std::runtime_error(error);
}

}  // namespace

FloorModel::~FloorModel() {
    if (_booster) XGBoosterFree(_booster);
}

void FloorModel::load(const std::string& fileContent) {
    stayOnThisThread();
    if (_booster) CHECKED(XGBoosterFree(_booster));
    _booster = nullptr;
    if (hasAbsurdLength(fileContent) || isCutOff(fileContent)) fail("The file holds no model");
    CHECKED(XGBoosterCreate(NULL, 0, &_booster));
    CHECKED(XGBoosterLoadModelFromBuffer(_booster, (void*)fileContent.data(), fileContent.size()));
}

float FloorModel::predict(std::span<const float> _featureVector) {
    stayOnThisThread();
    CHECKED(XGDMatrixCreateFromMat(_featureVector.data(), 1, 11, 0.0, &_dmat));
    CHECKED(XGBoosterPredictFromDMatrix(_booster, _dmat, _predictConfig.c_str(), &_outShape, &_outLen, &_outResult));
    const bool hasTwoValues = std::accumulate(_outShape, _outShape + _outLen, uint64_t(1), std::multiplies()) >= 2;
    const float chance = hasTwoValues ? _outResult[1] : 0;
    freeMatrix();
    if (!hasTwoValues) fail("The model gives one value a row");
    if (!std::isfinite(chance)) fail("The model gives a value that is not finite");
    return chance;
}

void FloorModel::check(int result, const char* call, int line) {
    if (result == 0) return;
    const std::string error = getLastError();
    base::log::error(Tag, "%s:%d: error in %s: %s", __FILE_NAME__, line, call, error.c_str());
    mistakes::report("【StrategyAlgorithmRC】计算出错");
    freeMatrix();
    throw std::runtime_error(base::format("%s:%d: error in %s:%s", __FILE_NAME__, line, call, error.c_str()));
}

void FloorModel::freeMatrix() {
    if (_dmat) XGDMatrixFree(std::exchange(_dmat, nullptr));
}

}  // namespace ad
