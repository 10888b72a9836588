#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Whole files on disk, by plain paths.
namespace base {

/// Nothing when the file can't be read; an empty file is an empty text.
std::optional<std::string> readFile(const std::string& path);

/// Replaces a file: writes beside it, checks every byte's way to the disk, and renames over the old one. So at any
/// moment the old or the new file is there, whole. Makes missing folders. False when the old one stayed.
///
/// A program that is killed meanwhile can leave the unfinished new file beside it. The next writing of that file takes
/// it.
bool replaceFile(const std::string& path, std::string_view bytes);

/// What a file's name ends in while it is unfinished. Whoever takes whole folders elsewhere leaves such files out.
inline constexpr std::string_view UnfinishedEnding = ".unfinished";

/// Replaces a file in the same way, piece by piece. Unless it is finished, it leaves nothing behind.
class NewFile {
public:
    explicit NewFile(std::string path, std::string_view unfinishedEnding = UnfinishedEnding);
    ~NewFile();
    NewFile(const NewFile&) = delete;

    /// False once anything has gone wrong.
    explicit operator bool() const { return _isWhole; }
    bool write(std::string_view bytes);
    /// Takes the old file's place. False when that one stayed.
    bool finish();

private:
    std::string _path, _beside;
    int _file;
    bool _isWhole;
};

/// Brings the names of a folder's files to the disk. Before that a cut of power may undo a replacement.
bool syncFolder(const std::string& folder);

}  // namespace base
