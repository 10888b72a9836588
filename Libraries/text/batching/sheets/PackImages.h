#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/pictures/Image.h"
#include "engine/values/Geometry.h"
#include "engine/values/Value.h"
#include "text/packing/Packer.h"

/// Makes sheets while the game runs: of frames of other sheets, and of single pictures.
namespace pkr {

struct ImagesInPlist {
    std::string plist;
    std::vector<std::string> frames;  ///< Empty for all.
};

struct PackCfg : PageSettings {
    std::vector<ImagesInPlist> plists;
    std::vector<std::string> singleImages;  ///< Each becomes a frame of its file's name.
    bool trim = true;                       ///< Cuts the transparent edges of single pictures away.
    float scale = 1;                        ///< Pixels on the page for each pixel of a picture.
    bool computeOnly = false;               ///< Lays out pages and makes no files.
    bool useWebp = false;                   ///< Else PNG.
    std::string outputName;                 ///< Below `outputDir`, without extension. Several pages are numbered.
    std::string outputDir;                  ///< Ends in "/". Empty for the folder that no cloud takes along.
};

/// What a pack made, a page at each index.
struct CallBackParam {
    enum Status { Built = 0, Written = 1, LaidOut = 4, Failed = 5 };
    Status status = Failed;
    std::vector<engine::Size> sizes;
    std::vector<std::string> plistPaths, imagePaths;
    std::vector<engine::Image> pixels;
    std::vector<engine::Value> dicts;
};

using Report = std::function<void(const CallBackParam&)>;

/// Packs on a worker. `report` runs on the main thread: with `Built` and at once with `Written`, when all files are
/// there, or once with `Failed`. What it is given lives until it returns.
///
/// Pictures that can't be read or are larger than a page are left out, and so are different ones that share a name: one
/// name can only show one of them. One that is listed twice is packed once. A pack without any page has failed.
void packImages(PackCfg config, Report report);

/// How a pack ends: reports its status and, unless it has failed, `Written`. The second reports `Written` alone.
void packCallBackImp(CallBackParam& pages, const Report& report);
void saveFileCallBackImp(CallBackParam& pages, const Report& report);

/// Puts built pages into the texture and frame caches, as if their files had been loaded.
void cacheParamsImages(const CallBackParam& pages);

}  // namespace pkr
