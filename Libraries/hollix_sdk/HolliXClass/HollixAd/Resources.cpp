// How a catalogue gets and finds the files of its ads.

#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/HollixAd/AdDownloads.h"
#include "hollix_sdk/HolliXClass/HollixAd/AdFolders.h"
#include "hollix_sdk/HolliXClass/HollixAd/HollixAd.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

using namespace house_ads;
using engine::Files;

/// The address becomes a folder, in all entries that have it. False while there is no such folder.
bool HollixAd::settle(Text address) {
    const std::string folder = folderNameOf(address);
    // Looked up before the lock is taken, since nothing else may be called under it.
    if (!hasFolder(folder)) return false;
    const std::lock_guard guard(lock());
    // Each ad stands in the list twice, so the loop goes on after the first match. The change is
    // only in memory: the callers see to `store`.
    for (Entry& entry : _adDataArray)
        if (entry.resource == address) entry.resource = folder;
    return true;
}

void HollixAd::startDownloadTask() {
    // A copy, which `settle` doesn't touch: an ad's second entry still has the address here, and
    // just settles again.
    for (const Entry& entry : getEntries()) {
        const std::string address = entry.resource;
        if (!HollixTool::isPath(address)) continue;
        if (settle(address)) {
            store();
            continue;
        }
        const auto arrived = [this, address, adsId = entry.adsId](bool isNew) {
            if (settle(address)) store();
            if (isNew) vornAnalytics::VornGoogleAnalytics::getInstance()->onDownloadInternalAd(_placementId, adsId);
        };
        // The second item tells `download` whether an entry still waits for this address. It turns
        // false once `settle` has replaced the address or a new list lacks it.
        download(address, {this, [this, address] { return findByAddress(address).has_value(); }, arrived});
    }
}

/// The name of an entry's folder, or "" when there is none on the disk.
std::string HollixAd::findFolder(int index) {
    const std::optional<Entry> entry = getEntry(index);
    if (!entry) return "";
    if (!HollixTool::isPath(entry->resource)) return hasFolder(entry->resource) ? entry->resource : "";
    if (!settle(entry->resource)) return "";
    // `getAdResData` may run on another thread, but the storing belongs to the main one.
    engine::Scheduler::get().runOnMainThread([this] { store(); });
    // `entry` is a copy from before `settle` and still holds the address.
    return folderNameOf(entry->resource);
}

json::Value HollixAd::getAdResData(int index) {
    const std::string folder = findFolder(index);
    if (folder.empty()) return nullptr;
    const std::string path = downloadDirectory() + folder;

    std::map<std::string, json::List> bySuffix;
    bool isUsable = false;
    for (const std::string& name : HollixTool::getFilePathVector(path)) {
        const std::string suffix = HollixTool::getSuffix(name);
        isUsable |= name == InterstitialScene;
        // The icon's files are left out: `x_adIcon.plist` stays off the list, `x.plist` goes on
        // it.
        if (name.find("_adIcon") != name.npos || (suffix == "png" && name.find("vornAdPng") != name.npos)) continue;
        bySuffix[suffix].push_back(name);
    }
    // The parts are told apart by position, with the path at 0, so a missing kind leaves an empty
    // list in its place.
    if (isUsable) return json::List{path, bySuffix["plist"], bySuffix["jpg"], bySuffix["mp3"], bySuffix["png"]};
    Files::get().remove(path);
    return nullptr;
}

IconCcbiPathData HollixAd::getIconCcbiPath(int index) {
    const std::string folder = findFolder(index);
    if (folder.empty()) return {};
    // A folder `abc` has its icon in `abc/abc_adIcon.ccbi`.
    const std::string path = downloadDirectory() + folder, icon = path + "/" + folder;
    const IconCcbiPathData data{icon + "_adIcon.plist", icon + "_adIcon.ccbi", index};

    const Files& files = Files::get();
    // The icon's own files are not enough: the ad behind it must be showable too.
    if (files.isFile(data.ccbiPath) && files.isFile(data.plistPath) && files.isFile(path + "/" + InterstitialScene))
        return data;
    files.remove(path);
    return {};
}

void HollixAd::updateIconCcbiPathArray() {
    _iconCcbiPathArray.clear();
    for (int index = 0; index < getAdMaxNum(); ++index) {
        IconCcbiPathData icon = getIconCcbiPath(index);
        // If entries 0 and 3 share a folder, only 0 is kept. A position in this array can thus
        // differ from the entry's index, which `adIndex` keeps.
        if (icon.adIndex != -1 && !std::ranges::count(_iconCcbiPathArray, icon.ccbiPath, &IconCcbiPathData::ccbiPath))
            _iconCcbiPathArray.push_back(std::move(icon));
    }
}
