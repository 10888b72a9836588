#include "local_storage/Zip.h"

#include <memory>

#include <zip.h>

#include "base/Log.h"
#include "base/SafeFile.h"
#include "local_storage/Folders.h"
#include "local_storage/Utils.h"

namespace fs = std::filesystem;
using unzip::Options;
using unzip::Outcome;

namespace {

void report(const std::string& what, const char* why = "") {
    base::log::error("Zip", "%s%s", what.c_str(), why);
}

/// The bytes of an archive: in memory, to write to or to read from, or in a file.
class Source {
public:
    Source() { _source = zip_source_buffer_create(nullptr, 0, 0, &_error); }
    explicit Source(const std::string& bytes) {
        _source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, &_error);
    }
    explicit Source(const fs::path& file) { _source = zip_source_file_create(file.c_str(), 0, -1, &_error); }
    ~Source() {
        zip_source_free(_source);
        zip_error_fini(&_error);
    }
    Source(const Source&) = delete;

    zip_source_t* get() const { return _source; }
    const char* problem() { return zip_error_strerror(&_error); }

    /// Null on failure. The archive takes a hold of its own on the source.
    zip_t* openArchive(int flags) {
        zip_source_keep(_source);
        zip_t* archive = zip_open_from_source(_source, flags, &_error);
        if (!archive) zip_source_free(_source);
        return archive;
    }

    std::string readAll() {
        zip_stat_t facts;
        zip_stat_init(&facts);
        if (zip_source_stat(_source, &facts) != 0) return report("Error getting zip source size"), "";
        if (facts.size == 0) return "";
        std::string bytes(facts.size, '\0');
        if (zip_source_open(_source) != 0) return report("Error opening zip source"), "";
        const bool isWhole = zip_source_read(_source, bytes.data(), bytes.size()) == zip_int64_t(bytes.size());
        zip_source_close(_source);
        if (!isWhole) report("Error reading zip data");
        return isWhole ? bytes : "";
    }

private:
    zip_error_t _error{};
    zip_source_t* _source = nullptr;
};

bool addFile(zip_t* archive, const fs::path& path, const std::string& name) {
    zip_source_t* content = zip_source_file(archive, path.c_str(), 0, -1);
    if (content && zip_file_add(archive, name.c_str(), content, ZIP_FL_ENC_UTF_8) >= 0) return true;
    if (content) zip_source_free(content);
    report("Failed to add file to zip: ", zip_strerror(archive));
    return false;
}

bool addFolder(zip_t* archive, const fs::path& folder, const std::set<std::string>& names) {
    const auto entries = folders::listBelow(folder);
    if (!entries) return report("Failed to list " + folder.string()), false;
    for (const fs::directory_entry& entry : *entries) {
        std::error_code ignored;
        const std::string name = entry.path().lexically_relative(folder);
        const fs::file_status status = entry.symlink_status(ignored);
        if (fs::is_directory(status)) {
            if (zip_dir_add(archive, name.c_str(), ZIP_FL_ENC_UTF_8) >= 0) continue;
            report("Failed to add directory to zip: ", zip_strerror(archive));
            return false;
        }
        const bool isWanted = names.empty() || names.contains(entry.path().filename());
        if (fs::is_regular_file(status) && isWanted && !addFile(archive, entry.path(), name)) return false;
    }
    return true;
}

bool leadsOut(const fs::path& name) {
    return name.is_absolute() || std::find(name.begin(), name.end(), "..") != name.end();
}

bool isPlainFileName(std::string_view name) {
    return !name.empty() && name.find_first_of("/\\") == name.npos;
}

/// Writes the entries of an open archive, and closes it.
class Unpacker {
public:
    Unpacker(zip_t* archive, const fs::path& folder, const Options& options)
        : _archive(archive), _folder(folder), _options(options), _room(options.limit) {}
    ~Unpacker() { zip_discard(_archive); }
    Unpacker(const Unpacker&) = delete;

    Outcome unpackAll() {
        Outcome outcome = makeFolder(_folder);
        const auto count = zip_uint64_t(zip_get_num_entries(_archive, 0));
        for (zip_uint64_t index = 0; outcome == Outcome::Done && index < count; ++index) outcome = unpack(index);
        return outcome;
    }

private:
    static Outcome makeFolder(const fs::path& folder) {
        std::error_code problem;
        fs::create_directories(folder, problem);
        return problem ? cannotWrite(folder) : Outcome::Done;
    }

    static Outcome cannotWrite(const fs::path& target) {
        return report("Error opening output file: \"" + target.string() + "\""), Outcome::CannotWrite;
    }

    Outcome unpack(zip_uint64_t index) {
        const char* name = zip_get_name(_archive, index, ZIP_FL_ENC_GUESS);
        if (!name) return report("Error getting entry name: ", zip_strerror(_archive)), Outcome::NoEntryName;
        if (_options.takes && !_options.takes(name)) return Outcome::Done;
        if (leadsOut(name)) return report("Error: an entry leads out of its folder: ", name), Outcome::BadName;
        if (!*name || (_options.isFlat && !isPlainFileName(name)))
            return report("Error: an entry has no plain file name: ", name), Outcome::BadName;
        if (std::string_view(name).ends_with('/')) return makeFolder(_folder / name);

        const char* password = _options.password.empty() ? nullptr : _options.password.c_str();
        zip_file_t* entry = zip_fopen_index_encrypted(_archive, index, 0, password);
        if (!entry) return report("Error opening zip file: ", zip_strerror(_archive)), Outcome::CannotOpenEntry;
        const Outcome outcome = copy(entry, _folder / name);
        zip_fclose(entry);
        return outcome;
    }

    Outcome copy(zip_file_t* entry, const fs::path& target) {
        base::NewFile file(target);
        char chunk[8192];
        zip_int64_t count = 0;
        while (file && (count = zip_fread(entry, chunk, sizeof chunk)) > 0) {
            if (uint64_t(count) > _room) return report("Error: the archive holds too much"), Outcome::TooLarge;
            _room -= uint64_t(count);
            file.write({chunk, size_t(count)});
        }
        if (count < 0) return report("Error reading zip file: ", zip_file_strerror(entry)), Outcome::CannotRead;
        return file.finish() ? Outcome::Done : cannotWrite(target);
    }

    zip_t* _archive;
    const fs::path& _folder;
    const Options& _options;
    uint64_t _room;
};

Outcome unpack(Source&& source, const fs::path& folder, const Options& options) {
    if (!source.get()) return report("Error creating zip source: ", source.problem()), Outcome::CannotOpen;
    zip_t* archive = source.openArchive(ZIP_RDONLY);
    if (!archive) return report("Error opening zip archive: ", source.problem()), Outcome::CannotOpen;
    return Unpacker(archive, folder, options).unpackAll();
}

}  // namespace

std::string Utils::compress_folder_to_string(const fs::path& folder, const std::set<std::string>& names) {
    Source source;
    if (!source.get()) return report("Failed to create memory zip source: ", source.problem()), "";
    zip_t* archive = source.openArchive(ZIP_CREATE | ZIP_TRUNCATE);
    if (!archive) {
        report("Error creating zip archive: ", source.problem());
        return report("Failed to open zip from memory source: ", source.problem()), "";
    }
    if (!addFolder(archive, folder, names)) {
        zip_discard(archive);
        return "";
    }
    if (zip_close(archive) != 0) {
        report("Error closing zip archive: ", zip_strerror(archive));
        zip_discard(archive);
        return "";
    }
    return source.readAll();
}

bool Utils::extract_zip_from_string(const std::string& bytes, const fs::path& folder) {
    return unzip::bytes(bytes, folder) == Outcome::Done;
}

Outcome unzip::bytes(const std::string& archive, const fs::path& folder, const Options& options) {
    return unpack(Source(archive), folder, options);
}

Outcome unzip::file(const fs::path& archive, const fs::path& folder, const Options& options) {
    return unpack(Source(archive), folder, options);
}
