#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace keyvalue {

/// A file to which records are appended, each with a checksum. At any moment it opens again with all its whole records.
/// It is mapped into memory, so that appending asks nothing of the system.
class Journal {
public:
    using Reader = std::function<void(std::string_view record)>;

    /// What is added to the name of a damaged file that is kept beside the new one. Such files stay on the device.
    static constexpr std::string_view DamagedEnding = ".damaged";

    /// Makes the file when it is missing, with its folder, and hands out its whole records, oldest first. A torn last
    /// record is cut off. Damage before it costs the records that it touches: the file is written anew without them,
    /// and a copy of it stays. The log tells of both. Null when the file can't be read.
    static std::unique_ptr<Journal> open(const std::string& path, const Reader& reader);
    ~Journal();

    /// False as long as the file can be read but not written. Each `append` tries again.
    bool isWritable() const { return _file >= 0; }

    /// Outlives the process at once, a cut of power after `sync`. False when the disk refuses it; then nothing is left
    /// of it.
    bool append(std::string_view record);
    bool sync();

    size_t size() const { return _size; }

    /// One record as it stands in the file; files are also written whole, as a row of these.
    static std::string frame(std::string_view record);

    /// Where the whole records of such a row lie.
    struct Extent {
        size_t end = 0;      ///< Behind the last of them.
        size_t damaged = 0;  ///< Bytes before that end that belong to none.
    };

    /// Hands out the whole records of such a row; after damage it reads on at the next one.
    static Extent read(std::string_view bytes, const Reader& reader);

    /// Makes a new file beside this one, on the disk when the call returns. Null on failure.
    std::unique_ptr<Journal> writeSuccessor(std::string_view frames) const;

    /// Takes over what `older` got after its first `known` bytes, and then its place. False, with `older` in place, on
    /// failure.
    bool replace(const Journal& older, size_t known);

private:
    Journal(std::string path, size_t size, bool isNewName)
        : _path(std::move(path)), _size(size), _isNewName(isNewName) {}

    bool openFile();
    bool appendFrames(std::string_view frames);
    bool makeRoom(size_t bytes);

    std::string _path;
    std::atomic<int> _file = -1;  ///< Set once, perhaps while another thread waits for the disk.
    char* _memory = nullptr;      ///< The file's bytes, `_room` of them.
    size_t _room = 0;
    size_t _size;
    bool _isNewName;  ///< The folder doesn't know the file for good yet.
};

}  // namespace keyvalue
