/*
 * Walks a ladder of pool positions that an algorithm plans from stored counters, and asks the
 * algorithm after an answer which place to try next. saveDataBeforeStart counts the run and
 * prepares the plan, start fetches the ladder and picks the first place, and the two answer
 * handlers update the counters before advance moves on. The counters are read from the settings
 * once, in _init, and written back as they change, so they carry over between launches; _runCount
 * is not stored.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyDynamic.h"

#include "base/Numbers.h"
#include "base/Texts.h"
#include "engine/files/Settings.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/values/Ref.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/RequestInfo.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/StrategyConfigUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/AlgoDataCollection.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/AlgoReleaseCandidate.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/Arithmetic.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"

namespace ad {
namespace {

constexpr int MostAttempts = 3;

// getStoredKey adds the pool and the format to these names, so renaming one, or a pool, cuts it
// off from the values already stored.
constexpr char Runs[] = "ps_preload_count";
constexpr char Loads[] = "ps_preload_success_count";
constexpr char Failures[] = "ps_preload_fail_count";
constexpr char HighestFilled[] = "ps_max_preload_success_idx";
constexpr char LastFilled[] = "ps_last_max_filled_price_key";
constexpr char LastUnfilled[] = "ps_last_min_unfilled_price_key";

}  // namespace

PreloadStrategyDynamic* PreloadStrategyDynamic::create(AdShowType showType, std::string poolName,
                                                       const AdKeys& adKeys) {
    return engine::create<PreloadStrategyDynamic>(&PreloadStrategyDynamic::_init, showType, poolName, adKeys);
}

bool PreloadStrategyDynamic::_init(AdShowType showType, const std::string& poolName, const AdKeys& adKeys) {
    setPool(showType, poolName);
    _adKeys = &adKeys;
    _preloadCount = _getUserDefaultInt(Runs, 0);
    _preloadSuccessCount = _getUserDefaultInt(Loads, 0);
    _preloadFailCount = _getUserDefaultInt(Failures, 0);
    // 0 means either no load yet or a highest load at position 0; the marks below use -1 for none.
    _maxPreloadSuccessIdx = _getUserDefaultInt(HighestFilled, 0);
    _lastMaxFilledIdx = _getUserDefaultInt(LastFilled, -1);
    _lastMinUnfilledIdx = _getUserDefaultInt(LastUnfilled, -1);

    _algorithm = createAlgorithm();
    if (!_algorithm) return false;
    const std::string placeName = getPlace();
    const mistakes::Place place(placeName);
    _algorithm->init(showType, poolName);
    _algorithm->setFloorNum(int(adKeys.size()));
    return true;
}

AlgoBase* PreloadStrategyDynamic::createAlgorithm() const {
    if (_poolName == "hollix") return StrategyAlgorithmHollix::create();
    // Video keeps to data collection even when the configuration picks AdStrategyRC.
    if (_showType != AdShowType::Video && AdConfig::_dyPricingAlgorithm == AdStrategyRC)
        return AlgoReleaseCandidate::create();
    return AlgoDataCollection::create();
}

// ---- A run

void PreloadStrategyDynamic::saveDataBeforeStart() {
    ++_runCount;
    countUp(Runs, _preloadCount);
    _algorithm->preparePlan();
}

void PreloadStrategyDynamic::start(float price) {
    _currentIdx = -1;
    _attemptCount = 0;
    _startPrice = price;
    _requestedIndices.clear();
    // _lastMaxFilledIdx still holds the mark from before this run here, which is why it is reset
    // only further down.
    _preloadFloors = fitToPool(_algorithm->getPreloadFloors(
        {price, double(_runCount), double(_preloadCount), double(_preloadSuccessCount), double(_preloadFailCount),
         double(_maxPreloadSuccessIdx), double(_lastMaxFilledIdx)}));
    _hasNext = !_preloadFloors.empty();
    if (!_hasNext) return;

    // start may run off the main thread, so the update is posted there. It captures copies and so
    // needs neither this object nor its ladder later.
    engine::Scheduler::get().runOnMainThread([showType = _showType, top = _preloadFloors.back()] {
        StrategyConfigUtils::getInstance()->updateMaxFloor(showType, top);
    });
    moveTo(_algorithm->getStartIndex(int(_preloadFloors.size())));
    // Cleared in memory only: the stored mark of the highest load stays until this run's first
    // load overwrites it.
    _lastMaxFilledIdx = _lastMinUnfilledIdx = -1;
}

// Positions outside the pool are dropped, and the whole pool steps in if that leaves none. In a
// pool of 5, {3, 7} becomes {3} and {7, 9} becomes {0, 1, 2, 3, 4}. A ladder that came empty stays
// empty, so the run requests nothing.
std::vector<int> PreloadStrategyDynamic::fitToPool(std::vector<int> ladder) const {
    const int count = int(_adKeys->size());
    const bool hasDropped = std::erase_if(ladder, [&](int position) { return position < 0 || position >= count; }) > 0;
    return hasDropped && ladder.empty() ? arange(0, count, 1) : ladder;
}

// The place must be below the ladder's length. A negative one selects position 0: at the start
// that is still requested, while advance takes it as the end of the run.
void PreloadStrategyDynamic::moveTo(int place) {
    _floorPosition = place;
    _currentIdx = place < 0 ? 0 : _preloadFloors[place];
}

std::string PreloadStrategyDynamic::getCurrentAdKey() {
    // Each call is noted as a request, so call this once for each.
    _requestedIndices.push_back(_currentIdx);
    // The cast turns -1 into a huge number, so one comparison covers both ends.
    return size_t(_currentIdx) < _adKeys->size() ? (*_adKeys)[_currentIdx] : "";
}

void PreloadStrategyDynamic::onAdPreloadSuccess(const std::string& adKey) {
    // The marks go first, as advance moves _currentIdx off the unit that loaded.
    raiseToCurrent(LastFilled, _lastMaxFilledIdx);
    raiseToCurrent(HighestFilled, _maxPreloadSuccessIdx);
    countUp(Loads, _preloadSuccessCount);
    advance(&AlgoBase::getNextIndexWithSuccess);
}

void PreloadStrategyDynamic::onAdPreloadFailed(const std::string& adKey) {
    countUp(Failures, _preloadFailCount);
    advance(&AlgoBase::getNextIndexWithFailure);
}

void PreloadStrategyDynamic::advance(int (AlgoBase::*next)(int place, int length)) {
    const int length = int(_preloadFloors.size());
    // With 5 places the run ends at the third answer, as 3 < 3 is false, and with 2 places at the
    // second. The algorithm is not asked for another place then.
    _hasNext = ++_attemptCount < std::min(MostAttempts, length);
    if (!_hasNext) return;
    moveTo((*_algorithm.*next)(_floorPosition, length));
    _hasNext = _floorPosition >= 0;
}

void PreloadStrategyDynamic::makeRequestEndInfo(RequestInfo& info) {
    info.startPrice = _startPrice;
    info.preloadFloors = _preloadFloors;
    info.requestedIndices = _requestedIndices;
    info.maxFilledIdx = _lastMaxFilledIdx;
    info.features = _algorithm->getFeaturesVector();
    info.algoRunType = _algorithm->_runType;
}

// ---- What is stored

std::string PreloadStrategyDynamic::getStoredKey(const char* name) const {
    return base::format("%s_%s_%d", name, _poolName.c_str(), int(_showType));
}

int PreloadStrategyDynamic::_getUserDefaultInt(const char* name, int missing) const {
    return engine::Settings::get().getInt(getStoredKey(name), missing);
}

void PreloadStrategyDynamic::_setUserDefaultInt(const char* name, int value) const {
    engine::Settings::get().set(getStoredKey(name), engine::Value(value));
}

void PreloadStrategyDynamic::countUp(const char* name, int& count) const {
    count = base::addClamped(count, 1);
    _setUserDefaultInt(name, count);
}

void PreloadStrategyDynamic::raiseToCurrent(const char* name, int& highest) const {
    // With a mark of 4, a load at 6 stores 6 and a load at 3 changes nothing.
    if (highest >= _currentIdx) return;
    highest = _currentIdx;
    _setUserDefaultInt(name, highest);
}

}  // namespace ad
