#include "deruvo/views/Complaints.h"

#include "base/LogOnce.h"

namespace Vellora {

void complainOnce(const std::string& text) {
    static base::LogOnce log("puzzle");
    log.warn(text);
}

}  // namespace Vellora
