#pragma once

#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "json/Value.h"

/// The files of an ad's icon.
struct IconCcbiPathData {
    std::string plistPath, ccbiPath;
    int adIndex = -1;  ///< -1, with empty paths, for no icon.
};

/// The catalogue of one placement: the maker's own ads as the gateway lists them, and their files. Every ad stands in
/// it twice. Answers and downloads refer to it, so it must live as long as the program.
///
/// It belongs to the main thread, but for `getAdResData` and `getAdMaxNum`.
class HollixAd {
    using Text = const std::string&;

public:
    /// Begins with the catalogue that was stored last.
    explicit HollixAd(std::string placementId);
    virtual ~HollixAd() = default;

    /// Asks for a new list, unless the phone has little memory. Whatever the answer, the downloads follow it.
    void requestAdArray(Text deviceId);
    void startDownloadTask();
    /// While one of its ads is on the screen, a new list waits: the indexes must keep their meaning.
    void setOnScreen(bool isOnScreen);

    int getAdMaxNum() const;
    Text getAdPlacementId() const { return _placementId; }
    /// The ad's id at the gateway; "0" for an index without one.
    std::string getAdPlacementIdByMapIndex(int index) const;
    /// All ids, each behind a comma; "0" for none.
    std::string getAdPlacementIdSavedAll() const;

    // ---- An ad's files. A folder that lacks what is asked for is deleted.

    /// The folder's path, and lists of the names of its sheets, JPEGs, sounds and PNGs. Null when the ad can't be
    /// shown.
    json::Value getAdResData(int index);
    IconCcbiPathData getIconCcbiPath(int index);
    /// Finds the icons, one for each folder.
    void updateIconCcbiPathArray();
    std::vector<IconCcbiPathData> getIconCcbiPathArray() const { return _iconCcbiPathArray; }

    // ---- What the player did; see Requests.cpp

    void showAd(int index);
    /// Also opens the store.
    void clickAd(int index);
    virtual void closeAd() {}

    // ---- What follows a gateway's address

    static std::string getRequestAdUrl(Text placementId, Text orientation, Text deviceId);
    static std::string getShowAdUrl(Text placementId, Text deviceId, Text adsId);
    static std::string getClickAdUrl(Text placementId, Text deviceId, Text adsId);
    static std::string getClickAdUrl_s2s(Text productId, Text placementId, Text deviceId, Text adsId);

    /// Guards all catalogues and their positions. Nothing else is called while it is held.
    static std::mutex& lock();

private:
    struct Entry {
        std::string productId, adsId;
        std::string resource;  ///< The archive's address, and once that is unpacked the name of its folder.

        bool isSound() const;
    };

    void takeReply(Text body);
    void takeList(Text scrambled);
    void replaceEntries(std::vector<Entry> entries);
    void store() const;

    std::vector<Entry> getEntries() const;
    std::optional<Entry> getEntry(int index) const;
    std::optional<Entry> findByAddress(Text address) const;
    bool settle(Text address);
    std::string findFolder(int index);

    const std::string _placementId;
    std::string _deviceId;
    std::vector<Entry> _adDataArray;
    std::vector<IconCcbiPathData> _iconCcbiPathArray;
    bool _isOnScreen = false;
    std::optional<std::string> _waitingReply;
};
