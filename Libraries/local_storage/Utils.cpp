#include "local_storage/Utils.h"

namespace {

std::filesystem::path& hostDir() {
    static auto* folder = new std::filesystem::path;
    return *folder;
}

}  // namespace

void Utils::setHostDir(const std::string& folder) {
    hostDir() = folder;
}
std::filesystem::path Utils::getHostDir() {
    return hostDir();
}
std::filesystem::path Utils::getRootDir() {
    return hostDir() / "_game_data";
}
std::filesystem::path Utils::getSyncDir() {
    return getRootDir() / "sync";
}
std::filesystem::path Utils::getLocalDir() {
    return getRootDir() / "local";
}
std::filesystem::path Utils::getSyncTempDir() {
    return getRootDir() / "tempSync";
}
std::filesystem::path Utils::getDropedDir() {
    return getRootDir() / "droped";
}
