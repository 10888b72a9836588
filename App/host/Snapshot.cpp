// The file is one line of JSON, and then the data as it is.

#include "host/Snapshot.h"

#include <filesystem>

#include "base/SafeFile.h"
#include "json/Value.h"

namespace desktop {

namespace {

// Only the last part of the name is kept: "a/b" becomes "b.snapshot" directly in the cloud folder.
std::string fileOf(const std::string& cloud, const std::string& name) {
    return cloud / std::filesystem::path(name + ".snapshot").filename();
}

}  // namespace

std::optional<Snapshot> Snapshot::read(const std::string& cloud, const std::string& name) {
    std::string bytes = base::readFile(fileOf(cloud, name)).value_or("");
    const size_t end = bytes.find('\n');
    // A file that is missing or empty has no line end either, so it ends here too.
    if (end == bytes.npos) return std::nullopt;
    const json::Value head = json::parse(std::string_view(bytes).substr(0, end));
    // The parts in braces are evaluated from left to right, so the head is read before the erase
    // changes the bytes it was parsed from.
    return Snapshot{head["description"].asText(), head["progress"].asInt64(), head["time"].asInt64(),
                    head["playedTime"].asInt64(), std::move(bytes.erase(0, end + 1))};
}

bool Snapshot::write(const std::string& cloud, const std::string& name) const {
    const json::Value head =
        json::Object{{"description", description}, {"progress", progress}, {"time", time}, {"playedTime", playedTime}};
    base::NewFile file(fileOf(cloud, name));
    // Only the first line end divides the file, so data may hold more of them. A failed write
    // skips finish.
    return file.write(head.toText() + "\n") && file.write(data) && file.finish();
}

}  // namespace desktop
