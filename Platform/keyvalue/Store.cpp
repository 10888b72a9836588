/*
 * Holds the values in a map and mirrors every change to a journal file. `put` alters the map and
 * notes the key in `_unwritten`, `write` appends the noted keys as one record, and `load` plays
 * the records back through `apply`. `sync` also swaps in a shorter journal once replaced records
 * take up too much of the file. `put`, `write` and `toFrames` count on the caller to hold
 * `_mutex`; `_journal` is exchanged only under both locks, except in the constructor.
 */
#include "keyvalue/Store.h"

#include "base/SafeFile.h"
#include "keyvalue/Bytes.h"
#include "keyvalue/Journal.h"
#include "keyvalue/Log.h"
#include "keyvalue/Seal.h"

namespace keyvalue {

namespace {

// It is appended to the folder as it stands, so "/data" gives "/data/values".
constexpr char FileName[] = "/values";

// A record is a kind, the key, and the value's bytes. The kind is the value's index, marked when it is sealed.
// A record of the kind `Several` holds other records, as texts.
constexpr uint8_t Several = 0x7E, Removed = 0x7F, Sealed = 0x80;

/// How much of what was replaced the file may hold besides as much as it has content.
constexpr size_t Slack = 256 << 10;

// Carries no value bytes: when played back, the kind alone makes `apply` erase the key.
std::string removalOf(std::string_view key) {
    std::string record(1, char(Removed));
    putText(record, key);
    return record;
}

}  // namespace

Store::Store(std::string folder, std::string_view sealingKey)
    : _folder(std::move(folder)), _seal(sealingKey.empty() ? nullptr : std::make_unique<Seal>(sealingKey)) {
    load();
}

// Stands here because the header only declares `Journal` and `Seal`, and destroying a `unique_ptr`
// needs the whole type.
Store::~Store() = default;

// Runs in the constructor, before other threads know the store, or in `restore` under both locks.
void Store::load() {
    bool isReadable = true;
    _values.clear();
    _unwritten.clear();
    _journal =
        Journal::open(_folder + FileName, [&](auto record) { isReadable = isReadable && apply(record, _values); });
    if (isReadable && _journal && _journal->isWritable()) return;
    tell(base::log::Priority::Error, (isReadable ? "can't open " : "wrong key for ") + _folder);
    if (isReadable) return;
    // With a wrong key both go: values read so far would be a mere part, and without a journal
    // `write` can't append to a file sealed differently.
    _values.clear();
    _journal.reset();
}

// The kind and the key stay readable and serve as the seal's context, so a sealed value opens only
// under its own key and type. A text has index 2, so its kind is 0x82 when sealed and 0x02
// otherwise.
std::string Store::toRecord(std::string_view key, const Value& value) const {
    std::string record(1, char(value.index() | (_seal ? Sealed : 0)));
    putText(record, key);
    if (!_seal) return record + toBytes(value);
    const std::string sealed = _seal->close(toBytes(value), record);
    return sealed.empty() ? "" : record + sealed;
}

// Later records win over earlier ones, as each overwrites or erases in `values`. On false,
// `values` may already be partly changed, so callers discard it.
bool Store::apply(std::string_view record, Values& values) const {
    const std::string_view whole = record;
    uint8_t kind = 0;
    std::string_view key;
    if (!takeNumber(record, kind)) return false;
    // `Several` and `Removed` lack the `Sealed` bit, so both are handled before the check that
    // would refuse them in a sealed store.
    if (kind == Several) {
        for (std::string_view inner; takeText(record, inner);)
            if (!apply(inner, values)) return false;
        return record.empty();
    }
    if (!takeText(record, key)) return false;
    if (kind == Removed) {
        values.erase(std::string(key));
        return true;
    }
    if (bool(kind & Sealed) != bool(_seal)) return false;
    Value& value = values[std::string(key)];
    if (!_seal) return fromBytes(kind, record, value);
    // `record` has shrunk to the sealed bytes by now; what was cut off its front is the kind and
    // key that `toRecord` gave as context.
    const auto bytes = _seal->open(record, whole.substr(0, whole.size() - record.size()));
    return bytes && fromBytes(kind & ~Sealed, *bytes, value);
}

bool Store::set(std::string_view key, Value value) {
    std::lock_guard guard(_mutex);
    put(key, std::move(value));
    return write();
}

bool Store::remove(std::string_view key) {
    std::lock_guard guard(_mutex);
    put(key, std::nullopt);
    return write();
}

bool Store::change(const std::vector<std::pair<std::string, std::optional<Value>>>& changes) {
    std::lock_guard guard(_mutex);
    for (const auto& [key, value] : changes) put(key, value);
    return write();
}

void Store::put(std::string_view key, std::optional<Value> value) {
    const auto place = _values.find(key);
    const bool isThere = place != _values.end();
    // An equal value or the removal of an absent key leaves `_unwritten` alone, so it costs no
    // bytes in the file. A NaN equals nothing, not even itself, and is written anew.
    if (_isClosed || (isThere ? value == place->second : !value)) return;
    if (!value) {
        _values.erase(place);
    } else if (isThere) {
        place->second = std::move(*value);
    } else {
        _values.emplace(key, std::move(*value));
    }
    _unwritten.emplace(key);
}

bool Store::write() {
    if (!_journal) return false;
    if (_unwritten.empty()) return true;
    std::string record(1, char(Several));
    // Looks up each key as it is now: one that was set, refused by the disk and then removed goes
    // out as a removal.
    for (const std::string& key : _unwritten) {
        const auto place = _values.find(key);
        const std::string inner = place == _values.end() ? removalOf(key) : toRecord(key, place->second);
        if (inner.empty()) return false;
        putText(record, inner);
    }
    // `_unwritten` is cleared only after the append succeeds, so a failure leaves all its keys for
    // the next try.
    if (!_journal->append(record)) return false;
    _unwritten.clear();
    return true;
}

std::string Store::toFrames() const {
    std::string frames;
    for (const auto& [key, value] : _values) {
        const std::string record = toRecord(key, value);
        if (record.empty()) return "";
        frames += Journal::frame(record);
    }
    return frames;
}

bool Store::sync() {
    std::lock_guard only(_syncing);
    std::string frames;
    size_t known = 0;
    bool isWritten = false;
    {
        std::lock_guard guard(_mutex);
        isWritten = write();
        if (!_journal) return false;
        known = _journal->size();
        // After a tidy size of 1 MiB this waits until the file exceeds 2.25 MiB. At first
        // `_tidySize` is 0, so 256 KiB is the limit.
        if (known > 2 * _tidySize + Slack) frames = toFrames();
    }
    if (!frames.empty()) {
        // Written without `_mutex`, so that others can read and set during the slow part. `known`
        // tells `replace` up to where `frames` covers the old journal. `_syncing` keeps `_journal`
        // from being exchanged meanwhile.
        auto successor = _journal->writeSuccessor(frames);
        std::lock_guard guard(_mutex);
        if (successor && successor->replace(*_journal, known)) {
            _journal = std::move(successor);
            _tidySize = frames.size();
        }
    }
    // The disk is synced even if `write` failed, since earlier records may still wait for it.
    return _journal->sync() && isWritten;
}

bool Store::backUp(const std::string& folder) const {
    std::string frames;
    {
        std::lock_guard guard(_mutex);
        if (!_journal) return false;
        frames = toFrames();
        // Empty frames are right for an empty store; with values present they mean that sealing
        // failed.
        if (frames.empty() && !_values.empty()) return false;
    }
    return base::replaceFile(folder + FileName, frames);
}

bool Store::restore(const std::string& folder) {
    const std::optional<std::string> bytes = base::readFile(folder + FileName);
    if (!bytes) return false;
    Values values;
    bool isReadable = true;
    // Plays the back-up into a map of its own first, so a damaged one or one under another key is
    // refused before anything here changes.
    const auto extent = Journal::read(*bytes, [&](auto record) { isReadable = isReadable && apply(record, values); });
    if (!isReadable || extent.damaged > 0 || extent.end != bytes->size()) return false;

    std::scoped_lock guard(_syncing, _mutex);
    if (_isClosed || !base::replaceFile(_folder + FileName, *bytes)) return false;
    load();
    return _journal != nullptr;
}

// Taking `_syncing` too makes it wait for a running `sync`, which uses `_journal` without
// `_mutex`.
void Store::close() {
    std::scoped_lock guard(_syncing, _mutex);
    _isClosed = true;
    _values.clear();
    _unwritten.clear();
    _journal.reset();
}

bool Store::isClosed() const {
    std::lock_guard guard(_mutex);
    return _isClosed;
}

}  // namespace keyvalue
