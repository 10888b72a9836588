#include "engine/stage/Run.h"

#include <filesystem>

#include <unistd.h>

#include "base/Clock.h"
#include "base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/stage/Application.h"
#include "engine/stage/Director.h"
#include "fonts/Face.h"

namespace engine {

bool Run::prepare(const std::string& dataFolder, const std::string& assetsFolder) {
    std::error_code ignored;
    const std::string data = std::filesystem::absolute(dataFolder, ignored);
    const std::string assets = std::filesystem::absolute(assetsFolder, ignored);
    if (!std::filesystem::is_directory(assets, ignored) || std::filesystem::is_empty(assets, ignored)) {
        base::log::error("start", "There are no assets in %s.", assets.c_str());
        return false;
    }
    std::filesystem::create_directories(data, ignored);
    if (chdir(data.c_str()) != 0) {
        base::log::error("start", "The data folder %s can't be opened.", data.c_str());
        return false;
    }
    if (access(".", W_OK) != 0) base::log::error("start", "Nothing can be saved in %s.", data.c_str());
    Files::get().setDataFolder(data);
    Files::get().setAssetsFolder(assets);
    fonts::Face::addFolder(assets + "/fonts");
    if (View::setup().offscreen) base::clock::step(base::clock::wallSeconds());
    return true;
}

Run::Run(std::unique_ptr<Application> application)
    : _application(std::move(application)), _isLaunched(_application->launch()) {}

Run::~Run() {
    if (_isLaunched) _application->enterBackground();
    _application.reset();
    Director::get().reset();
    Settings::get().flushAndWait();
}

}  // namespace engine
