#include "keyvalue/Journal.h"

#include <filesystem>

#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>
#include <zlib.h>

#include "base/Log.h"
#include "base/SafeFile.h"
#include "keyvalue/Bytes.h"

namespace keyvalue {

namespace {

uint32_t checksum(std::string_view bytes) {
    return uint32_t(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

}  // namespace

std::string Journal::frame(std::string_view record) {
    std::string frame;
    frame.reserve(record.size() + 8);
    putNumber(frame, checksum(record));
    putText(frame, record);
    return frame;
}

size_t Journal::read(std::string_view bytes, const Reader& reader) {
    std::string_view rest = bytes, record;
    size_t whole = 0;
    uint32_t sum = 0;
    while (takeNumber(rest, sum) && takeText(rest, record) && !record.empty() && checksum(record) == sum) {
        reader(record);
        whole = bytes.size() - rest.size();
    }
    return whole;
}

std::unique_ptr<Journal> Journal::open(const std::string& path, const Reader& reader) {
    const std::optional<std::string> bytes = base::readFile(path);
    std::error_code ignored;
    if (!bytes && std::filesystem::exists(path, ignored))
        return nullptr;  // Unreadable now, it may be whole all the same.
    const int file = ::open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    if (file < 0) return nullptr;

    const size_t whole = bytes ? read(*bytes, reader) : 0;
    std::unique_ptr<Journal> journal(new Journal(path, file, whole, !bytes));
    return ftruncate(file, off_t(whole)) == 0 ? std::move(journal) : nullptr;
}

Journal::~Journal() {
    if (_memory) munmap(_memory, _room);
    if (ftruncate(_file, off_t(_size)) != 0) base::log::warning("KeyValue", "%s keeps empty room", _path.c_str());
    ::close(_file);
}

bool Journal::append(std::string_view record) {
    return appendFrames(frame(record));
}

bool Journal::appendFrames(std::string_view frames) {
    if (_size + frames.size() > _room && !makeRoom(frames.size())) return false;
    memcpy(_memory + _size, frames.data(), frames.size());
    _size += frames.size();
    return true;
}

/// Room that the disk has promised: writing to memory could not report that it is full.
bool Journal::makeRoom(size_t bytes) {
    constexpr size_t Step = 64 << 10;
    const size_t room = (_size + bytes + Step) / Step * Step;
    if (posix_fallocate(_file, 0, off_t(room)) != 0) return false;
    void* memory = mmap(nullptr, room, PROT_READ | PROT_WRITE, MAP_SHARED, _file, 0);
    if (memory == MAP_FAILED) return false;
    if (_memory) munmap(_memory, _room);
    _memory = static_cast<char*>(memory);
    _room = room;
    return true;
}

bool Journal::sync() {
    if (fdatasync(_file) != 0) return false;
    if (_isNewName) _isNewName = !base::syncFolder(std::filesystem::path(_path).parent_path());
    return !_isNewName;
}

std::unique_ptr<Journal> Journal::writeSuccessor(std::string_view frames) const {
    const std::string path = _path + std::string(base::UnfinishedEnding);
    ::unlink(path.c_str());
    std::unique_ptr<Journal> successor = open(path, [](std::string_view) {});
    if (successor && successor->appendFrames(frames) && successor->sync()) return successor;
    ::unlink(path.c_str());
    return nullptr;
}

bool Journal::replace(const Journal& older, size_t known) {
    const bool isComplete = known == older._size || appendFrames({older._memory + known, older._size - known});
    if (!isComplete || ::rename(_path.c_str(), older._path.c_str()) != 0) {
        ::unlink(_path.c_str());
        return false;
    }
    _path = older._path;
    _isNewName = true;
    return true;
}

}  // namespace keyvalue
