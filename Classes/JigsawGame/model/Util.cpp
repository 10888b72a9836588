/*
 * Turns the wall clock into a local day, and cuts a path down to its last part.
 */
#include "JigsawGame/model/Util.h"

#include "base/Clock.h"
#include "base/Texts.h"

namespace ns_JigsawPlay {

std::string Util::getCurrentDate() {
    const std::tm day = base::clock::toLocal(base::clock::wallSeconds());
    if (day.tm_mday == 0) return {};  // no calendar knows this time
    return base::format("%d/%02d/%02d", day.tm_year + 1900, day.tm_mon + 1, day.tm_mday);
}

std::string Util::getFileName(const std::string& path) {
    // Without a slash, npos + 1 wraps to 0 and the whole path comes back.
    return path.substr(path.find_last_of("/\\") + 1);
}

}  // namespace ns_JigsawPlay
