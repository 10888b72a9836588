/*
 * Turns a folder of assets into enciphered files with names made of checksums, and an index that
 * leads from the old names to the new ones. Files listed as plain are copied unchanged and left
 * out of the index. The index is written last, so any earlier failure returns without writing one.
 */
#include "packing/PackResources.h"

#include <algorithm>
#include <cstdio>
#include <map>

#include <zlib.h>

#include "base/SafeFile.h"
#include "json/Value.h"
#include "local_storage/packed/Form.h"

namespace fs = std::filesystem;

namespace {

/// Read before packed resources are known.
constexpr const char* PlainFiles[] = {"bin/data_sync_config.json"};

uint32_t checksum(const std::string& bytes) {
    return uint32_t(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

/// Says where a file was and what it holds, so that the index changes with each file.
std::string packedName(const std::string& name, const std::string& bytes) {
    // Two checksums of eight hex digits each, and the closing zero.
    char digits[17];
    snprintf(digits, sizeof digits, "%08x%08x", checksum(name), checksum(bytes));
    return std::string("bin/Data/") + digits;
}

}  // namespace

bool packResources(const fs::path& assets, const fs::path& target, const std::string& packageName) {
    json::Object paths, decode;
    json::List banks;
    const auto write = [&](const std::string& name, const std::string& bytes) {
        if (base::replaceFile(target / name, bytes)) return true;
        fprintf(stderr, "Can't write %s\n", name.c_str());
        return false;
    };

    std::error_code problem;
    for (const auto& entry : fs::recursive_directory_iterator(assets, problem)) {
        if (!entry.is_regular_file()) continue;
        // Relative and with forward slashes, so the name and its checksum don't depend on where
        // the assets lie.
        const std::string name = entry.path().lexically_relative(assets).generic_string();
        std::string bytes = base::readFile(entry.path()).value_or("");
        if (std::count(std::begin(PlainFiles), std::end(PlainFiles), name)) {
            if (!write(name, bytes)) return false;
            continue;
        }
        // Named before the cipher runs, because the checksum is that of the plain bytes and cipher
        // works on them in place.
        const std::string packed = packedName(name, bytes);
        const std::string ending = entry.path().extension();
        const bool isBank = ending == ".bnk";
        packed::cipher(bytes, packageName);
        if (!write(packed, bytes)) return false;
        // "a/b.bnk" gets the ext "bnk". A file without an ending needs its own case, since
        // substr(1) of an empty string throws.
        paths[name] = json::Object{{"fileName", packed},
                                   {"type", isBank ? packed::Music : "file"},
                                   {"ext", ending.empty() ? "" : ending.substr(1)}};
        decode[packed] = 1;
        if (isBank) banks.push_back(name);
    }
    // A folder with nothing but plain files fails here too.
    if (problem || paths.empty()) {
        fprintf(stderr, "Nothing to pack in %s\n", assets.c_str());
        return false;
    }
    // Each file adds its own name to paths, but two with one packed name share an entry in decode.
    // The later one has then overwritten the earlier, so no index may be written.
    if (decode.size() != paths.size()) {
        fprintf(stderr, "Two files would have the same packed name\n");
        return false;
    }
    std::string index = json::Value(json::Object{{"path", paths}, {"decode", decode}, {"bnk", banks}}).toText();
    packed::cipher(index, packageName);
    return write(std::string(packed::IndexName), index);
}
