#include "deruvo/views/Complaints.h"

#include <set>

#include "base/Log.h"

namespace Vellora {

void complainOnce(const std::string& text) {
    static std::set<std::string> told;
    if (told.insert(text).second) base::log::warning("puzzle", "%s", text.c_str());
}

}  // namespace Vellora
