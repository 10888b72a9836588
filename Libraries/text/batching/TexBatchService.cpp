#include "text/batching/TexBatchService.h"

namespace mtp {

TexBatchService& TexBatchService::getInstance() {
    static TexBatchService service;
    return service;
}

}  // namespace mtp
