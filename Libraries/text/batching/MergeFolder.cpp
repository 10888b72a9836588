/*
 * Makes the folder for merged pictures and enters it, if batching is enabled, in the search paths
 * after its parent.
 */
#include "text/batching/MergeFolder.h"

#include <algorithm>

#include "engine/files/Files.h"
#include "text/batching/TexBatchService.h"

namespace mtp {

std::string useMergeFolder() {
    engine::Files& files = engine::Files::get();
    const std::string parent = files.getInsyncPath(), folder = parent + MergeFolder;
    const auto search = [&](const std::string& path) {
        const auto paths = files.getSearchPaths();
        // MergeCenter comes here before each packing, so without this check the same path would
        // pile up.
        if (!std::count(paths.begin(), paths.end(), path)) files.addSearchPath(path);
    };
    files.makeFolder(folder);
    search(parent);
    if (__TextureBatchService_Enable) search(folder);
    return folder;
}

}  // namespace mtp
