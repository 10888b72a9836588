#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>

namespace bake {

/// Where something lies in a bake file.
struct DataInfo {
    uint64_t offset = 0, size = 0;
};

/// The eight bytes at a file's end, which lead to its index.
std::string makeLocator(DataInfo index);

/// A bake file as it was read. Knows no cache, so any thread may read one.
struct BakeFile {
    enum class Reading {
        Whole,
        Tail,         ///< The host reads the index now and each record when it is wanted.
        TailAndWhole  ///< The host reads the index; the bytes are kept all the same.
    };

    /// Where the host can't read the tail, the file is read whole. One that doesn't parse has no index.
    static BakeFile read(const std::string& path, Reading reading);

    /// Nothing when the range leaves the records, or the host doesn't answer.
    std::optional<std::string> readRecord(DataInfo range) const;

    std::string path;
    std::map<std::string, DataInfo> index;  ///< By animation.
    uint64_t recordsEnd = 0;
    std::string bytes;  ///< All of them, or none.
};

}  // namespace bake
