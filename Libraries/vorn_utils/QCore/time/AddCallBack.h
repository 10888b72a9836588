#pragma once

#include <functional>

namespace vornutils {

/// Calls once after so many seconds, whatever is on stage. What the callback touches must live until then.
void QU_addCallBack(std::function<void()> callback, float delay);

}  // namespace vornutils
