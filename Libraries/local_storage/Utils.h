#pragma once

#include <filesystem>
#include <set>
#include <string>

/// Where saved data lies, and whole folders as zip archives. Nothing here throws: failures leave a line in the log.
class Utils {
public:
    /// The folder that the phone gives the game. The storage root lies in it.
    static void setHostDir(const std::string& folder);
    static std::filesystem::path getHostDir();

    static std::filesystem::path getRootDir();
    static std::filesystem::path getSyncDir();      ///< All that travels to the cloud.
    static std::filesystem::path getLocalDir();     ///< All that stays on the device.
    static std::filesystem::path getSyncTempDir();  ///< Downloaded data that waits for its commit; whole or not there.
    static std::filesystem::path getDropedDir();    ///< What it replaced, until it is deleted.

    /// The archive's bytes; empty on failure and for an empty folder. Given file names, it holds only files so named,
    /// in whichever folder, but all folders.
    static std::string compress_folder_to_string(const std::filesystem::path& folder,
                                                 const std::set<std::string>& names = {});

    /// False when an entry can't be written or would lie outside the folder. What was written before stays.
    static bool extract_zip_from_string(const std::string& bytes, const std::filesystem::path& folder);
};
