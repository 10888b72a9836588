#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace keyvalue {

/// A file to which records are appended, each with a checksum. At any moment it opens again with all records up to the
/// last whole one. It is mapped into memory, so that appending asks nothing of the system.
class Journal {
public:
    using Reader = std::function<void(std::string_view record)>;

    /// Makes the file when it is missing and hands out its records, oldest first. What follows a damaged one is cut
    /// off. Null when the file can't be opened.
    static std::unique_ptr<Journal> open(const std::string& path, const Reader& reader);
    ~Journal();

    /// Outlives the process at once, a cut of power after `sync`. False when the disk is full; then nothing is left of
    /// it.
    bool append(std::string_view record);
    bool sync();

    size_t size() const { return _size; }

    /// One record as it stands in the file; files are also written whole, as a row of these.
    static std::string frame(std::string_view record);

    /// Hands out the records of such a row. Answers how many bytes are whole.
    static size_t read(std::string_view bytes, const Reader& reader);

    /// Makes a new file beside this one, on the disk when the call returns. Null on failure.
    std::unique_ptr<Journal> writeSuccessor(std::string_view frames) const;

    /// Takes over what `older` got after its first `known` bytes, and then its place. False, with `older` in place, on
    /// failure.
    bool replace(const Journal& older, size_t known);

private:
    Journal(std::string path, int file, size_t size, bool isNewName)
        : _path(std::move(path)), _file(file), _size(size), _isNewName(isNewName) {}

    bool appendFrames(std::string_view frames);
    bool makeRoom(size_t bytes);

    std::string _path;
    int _file;
    char* _memory = nullptr;  ///< The file's bytes, `_room` of them.
    size_t _room = 0;
    size_t _size;
    bool _isNewName;  ///< The folder doesn't know the file for good yet.
};

}  // namespace keyvalue
