#pragma once

#include <functional>
#include <string>

namespace house_ads {

/// Who waits for an archive.
struct Receiver {
    const void* owner;
    /// Asked again after each step. What nobody wants any more is thrown away.
    std::function<bool()> wants;
    /// The ad's folder is there, whole. It isn't new when another archive brought it first.
    std::function<void(bool isNew)> arrived;
};

/// Fetches an ad's archive and unpacks it on a worker, both out of sight; only a whole folder moves into place. Of a
/// failure nobody hears, and it leaves nothing. Who asks for an address that is under way shares that download.
void download(const std::string& address, Receiver receiver);

}  // namespace house_ads
