// Makes the files by which "Dynamic" pools plan their floors, from a short description of a market.

#include <cstdio>
#include <map>

#include <zip.h>

#include "Training.h"
#include "base/Numbers.h"
#include "base/SafeFile.h"

using namespace floors;

namespace {

constexpr char usage[] = R"(floors MARKET TARGET [FACTOR]
  MARKET   a text like Content/ad_rules/market.txt
  TARGET   a folder, or an archive whose name ends in ".zip"
  FACTOR   multiplies all mean bids
)";

constexpr size_t AuctionsPerPool = 20'000;
constexpr int MaxLayer = 3;  ///< Ladders of seven rungs.

using Files = std::map<std::string, std::string>;

Files makeFiles(const Market& market) {
    const size_t positions = market.floors.size();
    json::Object floors, platforms;
    for (size_t position = 0; position < positions; ++position)
        floors[nameOfPosition(position, positions)] = market.floors[position];

    Files files;
    std::map<std::string, json::Object> formats;
    for (const Pool& pool : market.pools) {
        const std::vector<Auction> auctions = playAuctions(market, pool, AuctionsPerPool);
        if (pool.hasModel) files["xgb_" + pool.format + "_" + pool.platform + ".txt"] = trainModel(auctions);
        formats[pool.format][pool.platform] =
            json::Object{{"Max_layer", MaxLayer}, {"Parameters", measureCurves(auctions, positions)}};
        platforms[pool.platform] = floors;
    }
    files["config_channel_idx.json"] = json::Value(platforms).toText();
    files["config_dc.json"] = json::Value(json::Object(formats.begin(), formats.end())).toText();
    return files;
}

bool writeFolder(const Files& files, const std::string& folder) {
    return std::ranges::all_of(
        files, [&](const auto& file) { return base::replaceFile(folder + "/" + file.first, file.second); });
}

bool writeArchive(const Files& files, const std::string& path) {
    constexpr time_t Always = 1'800'000'000;  // So that the same files have the same digest.
    zip_t* const archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    if (!archive) return false;
    const auto add = [&](const auto& file) {
        zip_source_t* const source = zip_source_buffer(archive, file.second.data(), file.second.size(), 0);
        const zip_int64_t index = source ? zip_file_add(archive, file.first.c_str(), source, 0) : -1;
        if (index < 0) zip_source_free(source);
        return index >= 0 && zip_file_set_mtime(archive, index, Always, 0) == 0;
    };
    if (std::ranges::all_of(files, add) && zip_close(archive) == 0) return true;
    zip_discard(archive);
    return false;
}

}  // namespace

int main(int argc, char** argv) try {
    const double factor = argc == 4 ? base::leadingNumber(argv[3]) : 1;
    if (argc < 3 || argc > 4 || factor <= 0) return std::fputs(usage, stderr), 2;
    const auto text = base::readFile(argv[1]);
    if (!text) throw std::runtime_error("can't be read");
    Market market = readMarket(*text);
    for (Pool& pool : market.pools) pool.meanBid *= float(factor);

    const std::string target = argv[2];
    const auto write = target.ends_with(".zip") ? writeArchive : writeFolder;
    if (!write(makeFiles(market), target)) throw std::runtime_error("can't write " + target);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s: %s\n", argv[1], error.what());
    return 1;
}
