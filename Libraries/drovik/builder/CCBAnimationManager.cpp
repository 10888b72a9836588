#include "drovik/builder/CCBAnimationManager.h"

#include "engine/actions/Instants.h"
#include "engine/files/Files.h"
#include "engine/sounds/FileSounds.h"
#include "engine/values/EngineConfig.h"

namespace drovik {

engine::IntervalAction* CCBAnimationManager::actionForSound(const std::string& file, float, float, float) {
    return engine::Call::create([file, scene = getVORNFileName()] {
        if (!EngineConfig::getCCBAudioEnable()) return;
        const std::string name = EngineConfig::getCcbEfxPrefix() + file;
        const std::string path = engine::Files::get().getFullPathBeside(name, scene);
        engine::FileSounds::get().play(path.empty() ? name : path);
    });
}

}  // namespace drovik
