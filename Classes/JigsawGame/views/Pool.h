#pragma once

#include <functional>
#include <vector>

#include "engine/values/Ref.h"

namespace ns_JigsawPlay {

/// Counted objects that are made before they are needed, and used again.
template <class T>
class Pool {
public:
    /// Answers an autoreleased object. Once it has answered null, it isn't asked again.
    using Make = std::function<T*()>;

    explicit Pool(Make make) : _make(std::move(make)) {}

    /// Makes objects until so many are idle, but no more than `most`. Answers how many it made.
    int fill(int target, int most = std::numeric_limits<int>::max()) {
        int made = 0;
        for (; made < most && wants(target); ++made) {
            if (T* object = _make())
                _idle.emplace_back(object);
            else
                _make = nullptr;
        }
        return made;
    }
    bool wants(int target) const { return _make && int(_idle.size()) < target; }
    bool isEmpty() const { return _idle.empty(); }

    /// A new one when none is idle. Null when none can be made.
    engine::RefPtr<T> take() {
        fill(1);
        if (_idle.empty()) return nullptr;
        engine::RefPtr<T> object = std::move(_idle.back());
        _idle.pop_back();
        return object;
    }

    void giveBack(engine::RefPtr<T> object) { _idle.push_back(std::move(object)); }

private:
    Make _make;
    std::vector<engine::RefPtr<T>> _idle;
};

}  // namespace ns_JigsawPlay
