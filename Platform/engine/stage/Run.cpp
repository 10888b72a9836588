#include "engine/stage/Run.h"

#include <cstdio>
#include <filesystem>

#include <unistd.h>

#include "base/Clock.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/stage/Application.h"
#include "engine/stage/Director.h"

namespace engine {

void Run::prepare(const std::string& dataFolder, const std::string& assetsFolder) {
    std::error_code failed;
    const std::string data = std::filesystem::absolute(dataFolder, failed);
    const std::string assets = std::filesystem::absolute(assetsFolder, failed);
    std::filesystem::create_directories(data, failed);
    if (failed || chdir(data.c_str()) != 0) std::fprintf(stderr, "Could not open the folder %s.\n", data.c_str());
    Files::get().setDataFolder(data);
    Files::get().setAssetsFolder(assets);
    if (View::setup().offscreen) base::clock::step(base::clock::wallSeconds());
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
