#include <memory>

#include <zip.h>

#include "base/Log.h"
#include "base/SafeFile.h"
#include "local_storage/Folders.h"
#include "local_storage/Utils.h"

namespace fs = std::filesystem;

namespace {

void report(const std::string& what, const char* why = "") {
    base::log::error("Zip", "%s%s", what.c_str(), why);
}

/// Archive bytes in memory, to write to or to read from.
class Source {
public:
    Source() { _source = zip_source_buffer_create(nullptr, 0, 0, &_error); }
    explicit Source(const std::string& bytes) {
        _source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, &_error);
    }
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

/// Nothing when the entry is damaged.
std::optional<std::string> readEntry(zip_t* archive, zip_uint64_t index) {
    zip_file_t* entry = zip_fopen_index(archive, index, 0);
    if (!entry) return report("Error opening zip file: ", zip_strerror(archive)), std::nullopt;
    std::string content;
    char chunk[8192];
    zip_int64_t count;
    while ((count = zip_fread(entry, chunk, sizeof chunk)) > 0) content.append(chunk, size_t(count));
    if (count < 0) report("Error reading zip file: ", zip_file_strerror(entry));
    zip_fclose(entry);
    return count < 0 ? std::nullopt : std::optional(std::move(content));
}

bool extractEntry(zip_t* archive, zip_uint64_t index, const fs::path& folder) {
    const char* name = zip_get_name(archive, index, ZIP_FL_ENC_GUESS);
    if (!name) return report("Error getting entry name: ", zip_strerror(archive)), false;
    if (leadsOut(name)) return report("Error: an entry leads out of its folder: ", name), false;

    const fs::path target = folder / name;
    if (std::string_view(name).ends_with('/')) {
        std::error_code problem;
        fs::create_directories(target, problem);
        return !problem;
    }
    const auto content = readEntry(archive, index);
    if (!content) return false;
    if (base::replaceFile(target, *content)) return true;
    report("Error opening output file: \"" + target.string() + "\"");
    return false;
}

}  // namespace

std::string Utils::compress_folder_to_string(const fs::path& folder, const std::set<std::string>& names) {
    Source source;
    if (!source.get()) return report("Failed to create memory zip source: ", source.problem()), "";
    zip_t* archive = source.openArchive(ZIP_CREATE | ZIP_TRUNCATE);
    if (!archive) return report("Error creating zip archive: ", source.problem()), "";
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
    Source source(bytes);
    if (!source.get()) return report("Error creating zip source: ", source.problem()), false;
    zip_t* archive = source.openArchive(ZIP_RDONLY);
    if (!archive) return report("Error opening zip archive: ", source.problem()), false;
    std::error_code problem;
    fs::create_directories(folder, problem);
    bool isWhole = !problem;
    const auto count = zip_uint64_t(zip_get_num_entries(archive, 0));
    for (zip_uint64_t index = 0; isWhole && index < count; ++index) isWhole = extractEntry(archive, index, folder);
    zip_discard(archive);
    return isWhole;
}
