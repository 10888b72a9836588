#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/Clock.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"
#include "json/Value.h"

namespace net {
class Downloader;
struct DownloadTask;
}  // namespace net

namespace ad {

struct AlgoRCParas {
    float ecpmUnset = 0;  ///< The lowest floor worth asking for. Not a number when the country's entry lacks it.
    float ecpmAvg = 1526.0057f;
    int countryIndex = 30;
};

/// The files of the folder "dynamic_ad", by which "Dynamic" pools plan: floors, parameters and models. Downloaded ones
/// come before those of the package. It also counts the player's sessions.
class StrategyConfigUtils {
    using Text = const std::string&;

public:
    static constexpr const char* kAlgoRCFiles[] = {"config_rc.json", "xgb_banner_admob.txt", "xgb_inter_admob.txt",
                                                   "xgb_inter_unity.txt", "xgb_inter_ironsource.txt"};

    static StrategyConfigUtils* getInstance();

    // ---- Floors and parameters. A platform that the files don't know gets those of "admob".

    bool isAlgoRCAvailable() const;
    /// Before the pools are made. The floors stay for good, the parameters until `dropConfigCache`.
    void initConfigFile();
    void dropConfigCache();

    /// Rising; empty without any.
    const std::vector<float>& getPriceVector(Text platform) const;
    /// Of the platform's own list only; else 0.
    float getPrice(Text platform, int index) const;
    /// Empty without any.
    const json::Object& getAlgoDCParas(Text platform, AdShowType showType) const;
    /// For the player's country, or else "All". A format that is missing has the defaults.
    AlgoRCParas getAlgoRCParas(Text platform, AdShowType showType) const;
    /// "" when there is no such file.
    std::string getConfigPath(Text fileName) const;

    // ---- New models. A failure leaves the files in use as they are.

    /// Whether the last archive has this digest, and could be unpacked again.
    bool isDownLoadConfigExisting(Text md5);
    /// `done` comes inside the call for an empty address or digest, and never when a newer download takes over.
    void startDownloadRCConfigFile(Text url, Text md5, std::function<void(bool success)> done);
    /// Of the files on the disk.
    int getModelConfigVersion() const;
    void setModelConfigVersion(int version);
    /// Of the models that are loaded.
    int getModelCurVersion() const { return _curModelVersion; }
    void updateModelCurVersion() { _curModelVersion = getModelConfigVersion(); }

    // ---- The highest position that ever ended a ladder

    void updateMaxFloor(AdShowType showType, int index);
    int getMaxFloor(AdShowType showType) const;
    static std::string _getMaxFloorKey(AdShowType showType);

    // ---- Sessions: one for each launch, and one for each return after half an hour

    void onPause();
    void onResume();
    static inline int _sessionNum = 0;         ///< From the first `getInstance` on.
    static inline bool _isNewSession = false;  ///< Whether any return of this launch began one.

    bool isUserAllowATT() const;

private:
    static constexpr char Folder[] = "dynamic_ad/";

    // StrategyConfigUtils.cpp
    StrategyConfigUtils();
    ~StrategyConfigUtils();
    void _init();
    bool _isFileExist(Text fileName) const { return !getConfigPath(fileName).empty(); }
    json::Value readConfig(Text fileName) const;
    void _initPriceFloors();
    void _initDCParaConfig();
    void _initRCParaConfig();

    // ModelDownload.cpp
    static std::string getDownloadFolder();
    void _downloadFiles(Text url, Text md5);
    void _downloadSucceed(const net::DownloadTask& task);
    void _downloadFailed(const net::DownloadTask& task, int error, int internalError, Text message);
    void finishDownload(bool success);
    static bool _verifyFile(Text path, Text md5);
    static bool _unzipFile(Text archivePath);

    static inline std::optional<base::clock::Moment> _paused;  ///< Until the next return.
    static inline int _curModelVersion = -1;
    static inline std::map<AdShowType, int> _maxShowTypeOutputFloor;

    std::map<std::string, std::vector<float>> _priceFloorMap;
    json::Value _dcParaMap, _rcParaMap;
    std::unique_ptr<net::Downloader> _downloader;
    std::function<void(bool)> _downloadCallback;
};

}  // namespace ad
