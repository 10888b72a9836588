#include "Training.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <stdexcept>

#include <omp.h>
#include <xgboost/c_api.h>

#include "base/Texts.h"

namespace floors {
namespace {

constexpr int Rounds = 20;
constexpr size_t BidsPerCurve = 500;

// Two classes, as "binary:logistic" would give one value a row.
constexpr std::pair<const char*, const char*> Parameters[] = {
    {"objective", "multi:softprob"}, {"num_class", "2"}, {"max_depth", "4"}, {"tree_method", "hist"}, {"nthread", "1"}};

using Handle = std::unique_ptr<void, int (*)(void*)>;

void check(int result) {
    if (result != 0) throw std::runtime_error(XGBGetLastError());
}

Handle makeMatrix(const std::vector<Auction>& auctions) {
    std::vector<float> rows, labels;
    for (const Auction& auction : auctions) {
        rows.insert(rows.end(), auction.row.begin(), auction.row.end());
        labels.push_back(auction.isFilled);
    }
    DMatrixHandle matrix = nullptr;
    check(XGDMatrixCreateFromMat(rows.data(), auctions.size(), ad::FeatureRow().size(), 0, &matrix));
    Handle owner(matrix, XGDMatrixFree);
    check(XGDMatrixSetFloatInfo(matrix, "label", labels.data(), labels.size()));
    return owner;
}

json::List measureCurve(const std::vector<std::vector<float>>& bidsByPosition, size_t position) {
    std::vector<float> bids;
    for (size_t distance = 0; bids.size() < BidsPerCurve && distance < bidsByPosition.size(); ++distance)
        for (size_t other = 0; other < bidsByPosition.size(); ++other)
            if (other + distance == position || position + distance == other)
                bids.insert(bids.end(), bidsByPosition[other].begin(), bidsByPosition[other].end());
    std::ranges::sort(bids);
    json::List tenths;
    for (size_t tenth = 1; tenth <= 10; ++tenth)
        tenths.emplace_back(std::round(bids[(bids.size() - 1) * tenth / 10] * 100.0) / 100);
    return tenths;
}

}  // namespace

std::string trainModel(const std::vector<Auction>& auctions) {
    omp_set_num_threads(1);
    const Handle matrix = makeMatrix(auctions);
    DMatrixHandle cached = matrix.get();
    BoosterHandle booster = nullptr;
    check(XGBoosterCreate(&cached, 1, &booster));
    const Handle owner(booster, XGBoosterFree);
    for (const auto& [name, value] : Parameters) check(XGBoosterSetParam(booster, name, value));
    for (int round = 0; round < Rounds; ++round) check(XGBoosterUpdateOneIter(booster, round, cached));

    bst_ulong size = 0;
    const char* bytes = nullptr;
    check(XGBoosterSaveModelToBuffer(booster, R"({"format": "json"})", &size, &bytes));
    return {bytes, size};
}

json::Value measureCurves(const std::vector<Auction>& auctions, size_t positions) {
    std::vector<std::vector<float>> bidsByPosition(positions);
    for (const Auction& auction : auctions)
        bidsByPosition[size_t(auction.history.highestFilled)].push_back(auction.bid);
    json::Object curves;
    for (size_t position = 0; position < positions; ++position)
        curves[nameOfPosition(position, positions)] = measureCurve(bidsByPosition, position);
    return curves;
}

std::string nameOfPosition(size_t position, size_t positions) {
    return base::format("%0*zu", int(std::to_string(positions - 1).size()), position);
}

}  // namespace floors
