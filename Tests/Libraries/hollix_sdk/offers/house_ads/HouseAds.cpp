#include "HouseAds.h"

#include <zip.h>

#include "engine/files/Files.h"
#include "hollix_sdk/HolliXClass/HollixAd/AdFolders.h"
#include "servers/services/Downloads.h"

auto HouseAds::sampleFiles(Text ad, Text folder) -> Files {
    Files files;
    for (const auto& file : std::filesystem::directory_iterator(servers::offersFolder() + "../house_ads/packed/" + ad))
        files[folder + "/" + file.path().filename().string()] = *base::readFile(file.path());
    return files;
}

std::string HouseAds::zip(const Files& files) const {
    const std::string path = folder() + "/made.zip";
    zip_t* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (const auto& [name, bytes] : files)
        zip_file_add(archive, name.c_str(), zip_source_buffer(archive, bytes.data(), bytes.size(), 0), 0);
    zip_close(archive);
    return base::readFile(path).value_or("");
}

json::Value HouseAds::offer(Text id, Text folder, Text archive) {
    return json::Object{{"adsId", id},
                        {"productId", "org.example." + folder},
                        {"Path", servers::offerFile(servers(), folder + ".zip", archive)}};
}

void HouseAds::setList(const json::List& items) {
    servers().route(servers::HouseAdListPattern, [items](const auto&) { return servers::houseAdList(items); });
}

std::string HouseAds::onDisk(Text folder) {
    std::string names;
    for (Text name : engine::Files::get().listFolder(house_ads::downloadDirectory() + folder))
        names += (names.empty() ? "" : " ") + name;
    return names;
}
