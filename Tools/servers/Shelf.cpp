/*
 * Keeps numbered versions of patches and a list of settings on disk, and works out what a client
 * lacks. Filling goes through `addVersion`, `switchOff` and `addSet`, which read "shelf.json",
 * change one section and write it back. `answer` compares the versions that a client reports with
 * the newest ones and has `difference` list what to add, delete and fetch; `download` then gives
 * out the bytes by MD5. In memory there is just the folder's path, so a change on disk counts from
 * the next call.
 */
#include "servers/Shelf.h"

#include <filesystem>
#include <sstream>

#include <zip.h>

#include "base/Md5.h"
#include "base/SafeFile.h"

namespace fs = std::filesystem;

namespace servers {

namespace {

bool isPackaged(const std::string& assets, const std::string& name, const std::string& bytes) {
    return !assets.empty() && (base::readFile(assets + "/bin/" + name) == bytes ||
                               base::readFile(assets + "/bin/res_sound/" + name) == bytes);
}

/// MD5s by name. Versions count from 1; one that isn't there has no files.
const json::Value& filesOf(const json::Value& patch, size_t version) {
    // Version 0, a client without the patch or a patch switched off, wraps round to the largest
    // size_t and so counts as one that isn't there.
    return patch["versions"][version - 1];
}

std::string listChanges(const json::Value& before, const json::Value& after) {
    std::string lines;
    for (const auto& [name, md5] : after.asObject())
        if (before[name] != md5) lines += (before.has(name) ? "replaces " : "adds ") + name + "\n";
    for (const auto& [name, md5] : before.asObject())
        if (!after.has(name)) lines += "deletes " + name + "\n";
    return lines;
}

/// Null when the client's list has no such entry.
json::Value findById(const json::Value& list, const std::string& id) {
    for (const json::Value& entry : list.asList())
        if (entry["id"].asText() == id) return entry;
    return {};
}

/// One name that the client refuses would end each of its runs.
bool isPatchName(const std::string& name) {
    return !name.empty() && name != "." && name != ".." && name.find('/') == name.npos &&
           name.find('\0') == name.npos && !name.starts_with("hx_hot_update_");
}

template <class Number>
bool beginsWith(const std::string& text) {
    Number number;
    // The start of the text is enough: "12abc" passes as an int, and so does "3.7" by its 3. A
    // number out of range, such as 3000000000 for int32_t, fails.
    return bool(std::istringstream(text) >> number);
}

bool fitsType(const std::string& text, const std::string& type) {
    return type == "string" || (type == "int" && beginsWith<int32_t>(text)) ||
           (type == "float" && beginsWith<float>(text)) || (type == "bool" && (text == "true" || text == "false"));
}

}  // namespace

std::optional<std::string> Shelf::addVersion(const std::string& name, const std::string& folder,
                                             const PatchOptions& options) const {
    if (!isPatchName(name)) return std::nullopt;
    json::Object files;
    std::error_code problem;
    // A folder that can't be opened gives an empty walk and sets `problem`; the check after the
    // loop tells it from a folder that is empty.
    for (const auto& entry : fs::recursive_directory_iterator(folder, problem)) {
        if (!entry.is_regular_file()) continue;
        const std::string path = entry.path().lexically_relative(folder);
        const auto bytes = base::readFile(entry.path());
        // If the version before held another form of this file, leaving it out here turns it into
        // a deletion.
        if (bytes && isPackaged(options.assets, path, *bytes)) continue;
        const std::string md5 = bytes ? keep(*bytes) : "";
        // One file that can't be read or kept gives up the whole version. "shelf.json" is written
        // last, so it stays as it was; files kept until then remain in "files/".
        if (md5.empty()) return std::nullopt;
        files[path] = md5;
    }
    if (problem) return std::nullopt;

    const json::Value patch = read()["patches"][name];
    json::List versions = patch["versions"].asList();
    // Clients drop a patch that is off, so its next version is compared with nothing and lists all
    // its files as added.
    const std::string changes = listChanges(filesOf(patch, patch["off"].asBool() ? 0 : versions.size()), files);
    versions.push_back(files);
    // The entry is built anew without "off", which is what switches the patch on again. "zip"
    // follows the newest version's options.
    if (!writePatch(name, {{"versions", versions}, {"zip", options.isZipped}})) return std::nullopt;
    return changes;
}

bool Shelf::switchOff(const std::string& name) const {
    json::Object patch = read()["patches"][name].asObject();
    if (patch.empty()) return false;
    // The versions stay, so that the count goes on: after three versions and a switch-off, the
    // next is version 4.
    patch["off"] = true;
    return writePatch(name, patch);
}

bool Shelf::addSet(const std::string& id, const std::string& key, const std::string& type,
                   const std::string& value) const {
    json::List sets = read()["sets"].asList();
    // A type other than string, int, float or bool fits no value and is refused here too.
    if (!findById(sets, id).isNull() || !fitsType(value, type)) return false;
    json::List pairs;
    pairs.push_back(json::Object{{"key", key}, {"type", type}, {"value", value}});
    sets.push_back(json::Object{{"id", id}, {"key_value", pairs}});
    return write("sets", sets);
}

json::Object Shelf::answer(const json::Value& request, const std::string& downloads) const {
    const json::Value shelf = read();
    json::List patches, sets;
    for (const auto& [name, patch] : shelf["patches"].asObject()) {
        const auto from = size_t(findById(request["applied_hotfix_patch_info"], name)["ver"].asInt());
        // To a client at version 2 of 3, this gives the step from 2 to 3; when the patch is off,
        // the step from 2 to 0, with no lists of files. A client that reports more versions than
        // there are differs as well, and is sent all files of the newest.
        const size_t to = patch["off"].asBool() ? 0 : patch["versions"].asList().size();
        if (from == to) continue;
        json::Object update = to == 0 ? json::Object() : difference(patch, from, downloads);
        update.insert({{"patch_name", name}, {"from_version", from}, {"to_version", to}});
        patches.push_back(update);
    }
    // An id is looked up and nothing else, so a client that has applied a set isn't sent it again,
    // whatever its value.
    for (const json::Value& set : shelf["sets"].asList())
        if (findById(request["applied_kv_update_info"], set["id"].asText()).isNull()) sets.push_back(set);

    json::Object answer;
    if (!patches.empty()) answer["patch"] = patches;
    if (!sets.empty()) answer["key_value"] = sets;
    return answer;
}

json::Object Shelf::difference(const json::Value& patch, size_t from, const std::string& downloads) const {
    const json::Value &before = filesOf(patch, from), &after = filesOf(patch, patch["versions"].asList().size());
    json::List adds, deletes, fetches;
    json::Object needed;
    for (const auto& [name, md5] : after.asObject()) {
        if (before[name] == md5) continue;
        adds.push_back(json::Object{{"config_path", "/" + name}, {"file_assetId", md5}, {"md5", md5}});
        // Keyed by MD5, so that two names with the same bytes give two entries in "add" but one
        // download.
        needed[md5.asText()] = true;
    }
    for (const auto& [name, md5] : before.asObject())
        if (!after.has(name)) deletes.push_back(json::Object{{"config_path", "/" + name}});

    // A step that just deletes files needs no download, and so no archive.
    const bool isZipped = patch["zip"].asBool() && !needed.empty();
    // The archive's own MD5 takes the place of all single ones. The entries of "add" keep the MD5s
    // of the files, which are also their names inside the archive.
    if (isZipped) needed = {{keepArchiveOf(needed), true}};
    for (const auto& [md5, unused] : needed)
        fetches.push_back(json::Object{{"file_id", md5}, {"md5", md5}, {"url", downloads + md5}});
    return {{"add", adds}, {"delete", deletes}, {isZipped ? "zip_download_list" : "file_download_list", fetches}};
}

std::optional<std::string> Shelf::download(const std::string& md5) const {
    // Characters such as "/" and "." could lead out of "files/". This also means that an archive
    // is had by the MD5 of its bytes, not by its ".zip" name.
    if (md5.find_first_not_of("0123456789abcdef") != md5.npos) return std::nullopt;
    return base::readFile(_folder + "/files/" + md5);
}

json::Value Shelf::read() const {
    return json::parse(base::readFile(_folder + "/shelf.json").value_or(""));
}

bool Shelf::write(const std::string& section, json::Value content) const {
    // Read again here, so that the other section is carried over unchanged.
    json::Object shelf = read().asObject();
    shelf[section] = std::move(content);
    return base::replaceFile(_folder + "/shelf.json", json::Value(shelf).toText(json::Spacing::Blanks) + "\n");
}

bool Shelf::writePatch(const std::string& name, json::Object patch) const {
    json::Object patches = read()["patches"].asObject();
    patches[name] = std::move(patch);
    return write("patches", patches);
}

std::string Shelf::keep(const std::string& bytes) const {
    const std::string md5 = base::md5(bytes), file = _folder + "/files/" + md5;
    // The name comes from the bytes, so a file that is there already needn't be written again.
    return fs::exists(file) || base::replaceFile(file, bytes) ? md5 : "";
}

/// Made once, so that a download that broke off goes on with the same bytes.
std::string Shelf::keepArchiveOf(const json::Object& files) const {
    // Named after the list of its files, which is known before the archive exists; the same list
    // finds the same archive again. At the end its bytes are kept a second time under their own
    // MD5, the name that `download` takes.
    const std::string path = _folder + "/files/" + base::md5(json::Value(files).toText()) + ".zip";
    if (zip_t* const archive = fs::exists(path) ? nullptr : zip_open(path.c_str(), ZIP_CREATE, nullptr)) {
        for (const auto& [md5, unused] : files) {
            zip_source_t* const source = zip_source_file(archive, (_folder + "/files/" + md5).c_str(), 0, 0);
            // Once added, the source belongs to the archive; freeing it is right just after a
            // failed add.
            if (source && zip_file_add(archive, md5.c_str(), source, 0) < 0) zip_source_free(source);
        }
        // libzip reads the sources and writes the file in `zip_close`. When that fails the archive
        // is still open and has to be discarded.
        if (zip_close(archive) != 0) zip_discard(archive);
    }
    return keep(base::readFile(path).value_or(""));
}

}  // namespace servers
