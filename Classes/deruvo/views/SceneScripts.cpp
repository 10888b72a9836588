/*
 * Wraps a callback so that all copies of the wrapper together run it at most once.
 */
#include "deruvo/views/SceneScripts.h"

namespace Vellora {

std::function<void()> once(std::function<void()> done) {
    return [shared = std::make_shared<std::function<void()>>(std::move(done))] {
        if (const auto call = std::exchange(*shared, nullptr)) call();
    };
}

}  // namespace Vellora
