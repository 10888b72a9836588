/*
 * Downloads each archive once however many owners ask for it. `download` notes the receiver under
 * the address, and the first one starts a `Download`, which fetches into a scratch folder, unpacks
 * on a worker, renames the result into place and ends by telling the receivers. Each path leads to
 * `end`, which takes the address off the shared map and clears the scratch files. The map has no
 * lock, so the worker's step keeps away from it.
 */
#include "hollix_sdk/HolliXClass/HollixAd/AdDownloads.h"

#include <cstdio>

#include "base/Log.h"
#include "base/Md5.h"
#include "base/SafeFile.h"
#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/HollixAd/AdFolders.h"
#include "hollix_sdk/HolliXClass/gateway/HollixNet.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"
#include "local_storage/Zip.h"

namespace house_ads {

namespace {

using engine::Files;

// 8 MiB, or 8,388,608 bytes, passed to the unzipper as its limit.
constexpr uint64_t LargestAd = 8 << 20;
constexpr std::string_view Endings[] = {".ccbi", ".plist", ".jpg", ".mp3", ".png"};

/// By address, from the request until the folder is in place.
auto& underWay() {
    static auto* receivers = new std::map<std::string, std::vector<Receiver>>;
    return *receivers;
}

// Lies inside the download directory, so that the final rename stays on one file system.
std::string scratchDirectory() {
    return downloadDirectory() + ".incoming/";
}

/// An ad's folder stands before all search paths, so it gets plain files of a few kinds and no more.
bool belongsTo(const std::string& folder, std::string_view entry) {
    // For the folder "ad7", "ad8/a.png" fails at the prefix and "ad7/a.txt" at the ending. Endings
    // are compared with their case, so "ad7/A.PNG" is refused too.
    if (!entry.starts_with(folder + "/")) return false;
    const std::string name(entry.substr(folder.size() + 1));
    return !HollixTool::isPath(name) && std::ranges::any_of(Endings, [&](auto end) { return name.ends_with(end); });
}

/// The steps of one download.
struct Download {
    // Must stay the first member, because the two below are computed from it.
    std::string address;
    std::string folder = folderNameOf(address);
    // The hash keeps two addresses apart even when their archives have the same file name.
    std::string scratch = scratchDirectory() + base::md5(address) + "/";

    // Lies within the scratch folder, so removing that folder removes the archive as well.
    std::string archive() const { return scratch + ".zip"; }
    // Call it only before `end` has taken the entry out: the lookup by `[]` would add an empty
    // one, and the map would no longer count as empty.
    bool isWanted() const {
        return std::ranges::any_of(underWay()[address], [](auto& one) { return one.wants(); });
    }

    void start() const {
        // Captures a copy, because the `Download` made in `download` is a temporary that is gone
        // before the answer comes.
        const auto hear = [*this](const std::string& message) {
            if (message == HollixNet::DownloadSuccess) takeArchive();
            if (message == HollixNet::DownloadFail) end(false);
        };
        if (!HollixNet::getInstance()->downloadFile(address, archive(), hear)) end(false);
    }

    void takeArchive() const {
        // Another address may lead to the same folder name and have finished first. Then there is
        // nothing to unpack, and the receivers are told of a folder that isn't new.
        if (!isWanted() || hasFolder(folder)) return end(false);
        engine::Scheduler::get().runAsync(
            "house ads", [*this] { unpack(); }, [*this] { end(isWanted() && moveIntoPlace()); });
    }

    /// On the worker. Leaves the ad's folder in the scratch folder, whole, or nothing.
    void unpack() const {
        const auto takes = [this](std::string_view entry) { return belongsTo(folder, entry); };
        // After a failure or a missing folder there is nothing at `scratch + folder`, so the later
        // rename fails and the download ends as not new. A good folder is synced before the
        // rename, so that its final name doesn't appear ahead of its contents.
        if (unzip::file(archive(), scratch, {.limit = LargestAd, .takes = takes}) != unzip::Outcome::Done)
            Files::get().remove(scratch);
        else if (!Files::get().isFolder(scratch + folder))
            base::log::error(Tag, "The archive of \"%s\" lacks that folder.", folder.c_str());
        else
            base::syncFolder(scratch + folder);
    }

    // On POSIX systems a rename onto a folder with files in it fails, so an ad that is already in
    // place isn't replaced.
    bool moveIntoPlace() const {
        return std::rename((scratch + folder).c_str(), (downloadDirectory() + folder).c_str()) == 0;
    }

    void end(bool isNew) const {
        // The entry must still exist. It is taken out before anyone is told, so a receiver may ask
        // for the same address again without disturbing this loop, and the test for an empty map
        // below doesn't count this download.
        const std::vector<Receiver> receivers = std::move(underWay().extract(address).mapped());
        Files::get().remove(underWay().empty() ? scratchDirectory() : scratch);
        if (!hasFolder(folder)) return;
        for (const Receiver& receiver : receivers) receiver.arrived(isNew);
    }
};

}  // namespace

void download(const std::string& address, Receiver receiver) {
    if (underWay().empty()) Files::get().remove(scratchDirectory());  // what a killed program left
    std::vector<Receiver>& receivers = underWay()[address];
    // An owner waits once per address; its second receiver is dropped and the first stays.
    if (std::ranges::count(receivers, receiver.owner, &Receiver::owner)) return;
    receivers.push_back(std::move(receiver));
    // A size of one means that this receiver opened the entry. It is added before the start,
    // because a request that fails at once runs `end` inside this call. That removes the entry, so
    // `receivers` must not be used afterwards.
    if (receivers.size() == 1) Download{address}.start();
}

}  // namespace house_ads
