#pragma once

#include <memory>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/values/Ref.h"

namespace ririr {

/// A pool of any class.
class ObjectPoolBase {
public:
    virtual ~ObjectPoolBase() = default;
};

/// Keeps counted objects that nobody uses now. The one that was put back last is lent first.
template <class T>
class ObjectPool : public ObjectPoolBase {
public:
    /// A new object when none is there. It comes with one count, which whoever puts it back gives back.
    T* acquireObject() {
        if (_free.empty()) return new T;
        T* object = _free.back();
        _free.pop_back();
        return object;
    }

    /// As it is: nothing is reset.
    void putBack(T* object) { _free.push_back(object); }

    ~ObjectPool() override {
        for (; !_free.empty(); _free.pop_back()) _free.back()->release();
    }

private:
    std::vector<T*> _free;
};

/// One pool for each class.
class ObjectPoolManager {
public:
    static ObjectPoolManager& getInstance() {
        static ObjectPoolManager only;
        return only;
    }

    template <class T>
    ObjectPool<T>& getObjectPool() {
        std::unique_ptr<ObjectPoolBase>& pool = _pools[typeid(T)];
        if (!pool) pool = std::make_unique<ObjectPool<T>>();
        return static_cast<ObjectPool<T>&>(*pool);
    }

private:
    std::unordered_map<std::type_index, std::unique_ptr<ObjectPoolBase>> _pools;
};

template <class T>
void wlCom_release2Cache(T* object) {
    ObjectPoolManager::getInstance().getObjectPool<T>().putBack(object);
}

}  // namespace ririr
