#include "Market.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <random>
#include <sstream>
#include <stdexcept>

namespace floors {
namespace {

// How far players differ from each other, and one player's bids among themselves, as deviations of the logarithm.
constexpr float PlayerSpread = 0.6f, BidSpread = 0.45f;
constexpr int RunsPerPlayer = 8, RunsPerLaunch = 3, RequestsPerRun = 3;

bool readLine(std::istringstream words, Market& market) {
    std::string kind;
    if (!(words >> kind)) return true;
    if (kind == "seed") return bool(words >> market.seed);
    if (kind == "floors") {
        std::copy(std::istream_iterator<float>(words), {}, std::back_inserter(market.floors));
        return words.eof() && std::ranges::is_sorted(market.floors);
    }
    Pool& pool = market.pools.emplace_back(Pool{.hasModel = kind == "model"});
    return (pool.hasModel || kind == "curves") && words >> pool.format >> pool.platform >> pool.meanBid &&
           pool.meanBid > 0;
}

class Simulation {
public:
    Simulation(const Market& market, const Pool& pool) : _floors(market.floors), _pool(pool), _chance(market.seed) {}

    void playPlayer(std::vector<Auction>& auctions) {
        const float level = scatter(_pool.meanBid, PlayerSpread);
        const int hoursBetweenLaunches = draw(1, 48);
        ad::PoolHistory history{.lastFilled = -1};
        for (int run = 0; run < RunsPerPlayer; ++run) {
            const int launch = run / RunsPerLaunch, asked = draw(0, int(_floors.size()) - 1);
            history.runs = float(run + 1);
            history.runsThisLaunch = float(run % RunsPerLaunch + 1);
            ad::FeatureRow row =
                ad::makeFeatureRow(std::log(_pool.meanBid), launch * hoursBetweenLaunches, launch + 1, history);
            row[ad::kFloorColumn] = float(asked);
            const float bid = scatter(level, BidSpread);
            auctions.push_back({history, row, bid, bid >= _floors[asked]});
            remember(bid, history);
        }
    }

private:
    int draw(int low, int high) { return std::uniform_int_distribution(low, high)(_chance); }

    float scatter(float mean, float spread) {
        return mean * std::lognormal_distribution<float>(-spread * spread / 2, spread)(_chance);
    }

    /// A run finds the highest floor that the bid reaches, with some loads and failures on the way.
    void remember(float bid, ad::PoolHistory& history) {
        history.lastFilled = float(std::ranges::upper_bound(_floors, bid) - _floors.begin() - 1);
        history.highestFilled = std::max(history.highestFilled, history.lastFilled);
        const int loads = history.lastFilled < 0 ? 0 : draw(1, RequestsPerRun);
        history.loads += float(loads);
        history.failures += float(RequestsPerRun - loads);
    }

    const std::vector<float>& _floors;
    const Pool& _pool;
    std::mt19937 _chance;
};

}  // namespace

Market readMarket(const std::string& text) {
    Market market;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);)
        if (!readLine(std::istringstream(line.substr(0, line.find('#'))), market))
            throw std::runtime_error("can't read \"" + line + "\"");
    if (market.floors.size() < 2) throw std::runtime_error("it takes two floors or more");
    return market;
}

std::vector<Auction> playAuctions(const Market& market, const Pool& pool, size_t count) {
    std::vector<Auction> auctions;
    Simulation simulation(market, pool);
    while (auctions.size() < count) simulation.playPlayer(auctions);
    auctions.resize(count);
    return auctions;
}

}  // namespace floors
