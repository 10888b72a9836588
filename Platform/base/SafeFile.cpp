/*
 * Reads whole files, and replaces them without ever writing into the old one. The new bytes go
 * into a second file beside the target, `fsync` forces them to the disk, and only then does a
 * rename put them in place. `replaceFile` does all this under a lock, while a user of `NewFile`
 * calls `write` as often as needed and `finish` at the end.
 */
#include "base/SafeFile.h"

#include <array>
#include <filesystem>
#include <mutex>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace base {

namespace {

class Descriptor {
public:
    explicit Descriptor(int value) : _value(value) {}
    ~Descriptor() {
        if (_value >= 0) ::close(_value);
    }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;

    explicit operator bool() const { return _value >= 0; }
    int get() const { return _value; }

private:
    int _value;
};

bool writeAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t written = ::write(file, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        bytes.remove_prefix(size_t(written));
    }
    return true;
}

/// Writers of one file take turns, since they use the same unfinished one.
std::mutex& turnsOf(const std::string& path) {
    // Sixteen locks serve all paths. Equal paths lead to the same lock; different ones may share
    // one and then merely wait for each other.
    static std::array<std::mutex, 16> turns;
    return turns[hash_value(std::filesystem::path(path)) % turns.size()];
}

}  // namespace

std::optional<std::string> readFile(const std::string& path) {
    Descriptor file(::open(path.c_str(), O_RDONLY | O_CLOEXEC));
    struct stat facts {};
    if (!file || fstat(file.get(), &facts) != 0 || !S_ISREG(facts.st_mode)) return std::nullopt;

    std::string bytes(size_t(facts.st_size), '\0');
    size_t filled = 0;
    while (filled < bytes.size()) {
        const ssize_t count = ::read(file.get(), bytes.data() + filled, bytes.size() - filled);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return std::nullopt;
        // The file has shrunk since its size was asked, so the text is cut to what was read. Bytes
        // appended meanwhile are left out.
        if (count == 0) break;
        filled += size_t(count);
    }
    bytes.resize(filled);
    return bytes;
}

bool replaceFile(const std::string& path, std::string_view bytes) {
    const std::lock_guard turn(turnsOf(path));
    NewFile file(path);
    return file.write(bytes) && file.finish();
}

NewFile::NewFile(std::string path, std::string_view unfinishedEnding)
    : _path(std::move(path)), _beside(_path + std::string(unfinishedEnding)) {
    std::error_code ignored;
    const auto folder = std::filesystem::path(_path).parent_path();
    if (!folder.empty()) std::filesystem::create_directories(folder, ignored);
    _file = ::open(_beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    _isWhole = _file >= 0;
}

NewFile::~NewFile() {
    if (_file < 0) return;
    ::close(_file);
    ::unlink(_beside.c_str());
}

bool NewFile::write(std::string_view bytes) {
    return _isWhole = _isWhole && writeAll(_file, bytes);
}

bool NewFile::finish() {
    // When `fsync` fails, `_file` stays open, and the destructor closes it and deletes the
    // unfinished file.
    if (!std::exchange(_isWhole, false) || fsync(_file) != 0) return false;
    // From here on `_file` is -1 and the destructor does nothing, so a failed close or rename has
    // to delete the unfinished file here.
    if (::close(std::exchange(_file, -1)) == 0 && ::rename(_beside.c_str(), _path.c_str()) == 0) return true;
    ::unlink(_beside.c_str());
    return false;
}

bool syncFolder(const std::string& folder) {
    const Descriptor names(::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    return names && fsync(names.get()) == 0;
}

}  // namespace base
