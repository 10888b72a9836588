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

/// Takes a whole record from the front. False, with nothing taken, when none begins there.
bool takeRecord(std::string_view& bytes, std::string_view& record) {
    std::string_view rest = bytes;
    uint32_t sum = 0;
    if (!takeNumber(rest, sum) || !takeText(rest, record) || record.empty() || checksum(record) != sum) return false;
    bytes = rest;
    return true;
}

/// Without the empty room that a killed process leaves at the end of the file.
size_t usedSize(std::string_view bytes) {
    return bytes.find_last_not_of('\0') + 1;
}

/// Keeps a copy of a damaged file and writes it anew. Answers its new size; nothing when it stays as it is.
std::optional<size_t> mend(const std::string& path, std::string_view bytes) {
    std::string frames;
    Journal::read(bytes, [&](std::string_view record) { frames += Journal::frame(record); });
    const bool isMended =
        base::replaceFile(path + std::string(Journal::DamagedEnding), bytes) && base::replaceFile(path, frames);
    return isMended ? std::optional(frames.size()) : std::nullopt;
}

/// Reads a file's bytes and deals with their damage. Answers where the next record goes.
size_t recover(const std::string& path, std::string_view bytes, const Journal::Reader& reader) {
    const Journal::Extent extent = Journal::read(bytes, reader);
    if (extent.damaged > 0) {
        base::log::error("KeyValue", "%s is damaged: %zu bytes are lost, all other records are kept", path.c_str(),
                         extent.damaged);
        return mend(path, bytes).value_or(extent.end);
    }
    if (usedSize(bytes) > extent.end)
        base::log::warning("KeyValue", "%s: the last record is torn or damaged, all others are kept", path.c_str());
    return extent.end;
}

}  // namespace

std::string Journal::frame(std::string_view record) {
    std::string frame;
    frame.reserve(record.size() + 8);
    putNumber(frame, checksum(record));
    putText(frame, record);
    return frame;
}

Journal::Extent Journal::read(std::string_view bytes, const Reader& reader) {
    Extent extent;
    std::string_view rest = bytes, record;
    const size_t used = usedSize(bytes);
    for (size_t place = 0; place < used; place = bytes.size() - rest.size()) {
        if (!takeRecord(rest, record)) {
            rest.remove_prefix(1);
            continue;
        }
        reader(record);
        extent.damaged += place - extent.end;
        extent.end = bytes.size() - rest.size();
    }
    return extent;
}

std::unique_ptr<Journal> Journal::open(const std::string& path, const Reader& reader) {
    const std::optional<std::string> bytes = base::readFile(path);
    std::error_code ignored;
    if (!bytes && std::filesystem::exists(path, ignored))
        return nullptr;  // Unreadable now, it may be whole all the same.
    const size_t whole = bytes ? recover(path, *bytes, reader) : 0;
    std::unique_ptr<Journal> journal(new Journal(path, whole, !bytes));
    journal->openFile();
    return journal;
}

bool Journal::openFile() {
    if (_file >= 0) return true;
    std::error_code ignored;
    std::filesystem::create_directories(std::filesystem::path(_path).parent_path(), ignored);
    // A file that was hidden at first holds what nobody has read, so it isn't taken for a new one.
    const int file = ::open(_path.c_str(), O_RDWR | O_CLOEXEC | (_isNewName ? O_CREAT | O_EXCL : 0), 0644);
    if (file >= 0 && ftruncate(file, off_t(_size)) == 0) {
        _file = file;
    } else if (file >= 0) {
        ::close(file);
    }
    return _file >= 0;
}

Journal::~Journal() {
    if (_file < 0) return;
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
    if (!openFile()) return false;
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
