#pragma once

#include <filesystem>
#include <map>

#include "../Offers.h"

/// Makes archives and lists for the servers, and looks at what became of them.
class HouseAds : public Offers {
protected:
    using Files = std::map<std::string, std::string>;

    /// The files of a sample ad, by their names in an archive that holds them in `folder`.
    static Files sampleFiles(Text ad, Text folder);
    std::string zip(const Files& files) const;
    /// An item of the list, of the package "org.example." and `folder`, whose archive holds these bytes.
    json::Value offer(Text id, Text folder, Text archive);
    void setList(const json::List& items);
    /// The names in the download directory, or in a folder there, in order and with blanks between.
    static std::string onDisk(Text folder = "");
};
