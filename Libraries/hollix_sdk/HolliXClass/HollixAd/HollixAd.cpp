// The catalogue itself: its entries, and how a list becomes them.

#include "hollix_sdk/HolliXClass/HollixAd/HollixAd.h"

#include <ranges>

#include "base/Log.h"
#include "hollix_sdk/HolliXClass/HollixAd/AdFolders.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

using namespace house_ads;

namespace {

// Counts the items of the list before unusable ones are dropped. As each kept ad is entered twice,
// a catalogue taken from a list has at most 60 entries.
constexpr size_t MostAds = 30;

}  // namespace

// The resource is either an address or a bare folder name, and both are judged by the folder they
// lead to: an address that ends in "ad7.zip" is tested as "ad7".
bool HollixAd::Entry::isSound() const {
    const std::string folder = HollixTool::isPath(resource) ? folderNameOf(resource) : resource;
    if (!productId.empty() && !adsId.empty() && isFolderName(folder)) return true;
    base::log::warning(Tag, "An ad is left out: it lacks its package, its id or a usable path.");
    return false;
}

// Reads the three texts in the order in which `store` writes them, and tests each entry again. The
// stored list already has every ad twice, so nothing is doubled here.
HollixAd::HollixAd(std::string placementId) : _placementId(std::move(placementId)) {
    const json::Value stored = json::parse(HollixFile::getAdDataArrayString(_placementId));
    for (const json::Value& texts : stored.asList()) {
        Entry entry{texts[size_t(0)].asText(), texts[1].asText(), texts[2].asText()};
        if (entry.isSound()) _adDataArray.push_back(std::move(entry));
    }
}

// One mutex for all catalogues, never destroyed, so a thread still running at exit can lock it. It
// isn't recursive: don't call `getEntries`, `getEntry` or `store` while holding it.
std::mutex& HollixAd::lock() {
    static auto* mutex = new std::mutex;
    return *mutex;
}

// ---- A new list

void HollixAd::takeReply(Text body) {
    // A status other than 1 leaves the entries as they are. While an ad is on screen the reply is
    // put aside, so that indexes in use keep their meaning, and a later reply replaces the waiting
    // one. Storing and downloading follow in each case.
    const json::Value reply = json::parse(body);
    if (reply["status"].asNumber() == 1) {
        if (_isOnScreen)
            _waitingReply = body;
        else
            takeList(reply["data"].asText());
    }
    store();
    startDownloadTask();
}

void HollixAd::takeList(Text scrambled) {
    std::string error;
    const json::Value list = json::parse(HollixTool::decrypt(scrambled), &error);
    // An unreadable list empties the catalogue and skips the report at the end.
    if (!error.empty()) {
        base::log::warning(Tag, "The list of placement %s can't be read.", _placementId.c_str());
        return replaceEntries({});
    }
    std::vector<Entry> entries;
    std::string ids;
    for (const json::Value& item : list.asList() | std::views::take(MostAds)) {
        Entry entry{item["productId"].asText(), item["adsId"].asText(), item["Path"].asText()};
        if (!entry.isSound()) continue;
        // Noted before the test for installed apps, so the package of an ad that is skipped for
        // that reason is recorded too.
        HollixFile::addAdPackage(entry.productId);
        if (HollixPlatform::isInstalledApp(entry.productId)) continue;
        // An ad whose folder is on the disk is entered by folder name; the others keep their
        // address.
        if (const std::string folder = folderNameOf(entry.resource); hasFolder(folder)) entry.resource = folder;
        ids += "," + entry.adsId;
        // Each ad takes two neighbouring places, while `ids` names it once: ads 5 and 9 give the
        // entries 5, 5, 9, 9 and the text ",5,9".
        entries.insert(entries.end(), 2, entry);
    }
    replaceEntries(std::move(entries));
    vornAnalytics::VornGoogleAnalytics::getInstance()->onGetInternalAdConfig(_placementId, ids);
}

void HollixAd::setOnScreen(bool isOnScreen) {
    _isOnScreen = isOnScreen;
    // The flag is already down, or `takeReply` would only put the reply aside again. `exchange`
    // empties the member first and hands over its own text, so `body` doesn't refer to
    // `_waitingReply`.
    if (!isOnScreen && _waitingReply) takeReply(*std::exchange(_waitingReply, std::nullopt));
}

void HollixAd::replaceEntries(std::vector<Entry> entries) {
    const std::lock_guard guard(lock());
    _adDataArray = std::move(entries);
}

// Works on a copy, so the lock isn't held while the text is built and written.
void HollixAd::store() const {
    json::List list;
    for (const Entry& entry : getEntries()) list.push_back(json::List{entry.productId, entry.adsId, entry.resource});
    HollixFile::setAdDataArrayString(_placementId, json::Value(std::move(list)).toText(json::Spacing::Blanks));
}

// ---- Entries

std::vector<HollixAd::Entry> HollixAd::getEntries() const {
    const std::lock_guard guard(lock());
    return _adDataArray;
}

// Returns a copy, which stays valid when a new list replaces the entries. An index outside the
// list, negative ones included, gives nothing.
std::optional<HollixAd::Entry> HollixAd::getEntry(int index) const {
    const std::lock_guard guard(lock());
    if (index < 0 || index >= int(_adDataArray.size())) return std::nullopt;
    return _adDataArray[index];
}

// Finds an ad only while its resource is still the address, and returns the first of its two
// entries.
std::optional<HollixAd::Entry> HollixAd::findByAddress(Text address) const {
    const std::lock_guard guard(lock());
    const auto entry = std::ranges::find(_adDataArray, address, &Entry::resource);
    return entry == _adDataArray.end() ? std::nullopt : std::optional(*entry);
}

int HollixAd::getAdMaxNum() const {
    const std::lock_guard guard(lock());
    return int(_adDataArray.size());
}

std::string HollixAd::getAdPlacementIdByMapIndex(int index) const {
    const std::optional<Entry> entry = getEntry(index);
    return entry ? entry->adsId : "0";
}

// Unlike the ids reported in `takeList`, these repeat with the entries: 5, 5, 9, 9 gives
// ",5,5,9,9", with the leading comma.
std::string HollixAd::getAdPlacementIdSavedAll() const {
    std::string ids;
    for (const Entry& entry : getEntries()) ids += "," + entry.adsId;
    return ids.empty() ? "0" : ids;
}
