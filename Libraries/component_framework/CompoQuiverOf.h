#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "drovik/script/NotifyDevelopmentDelegate.h"
#include "drovik/script/QuiverVornManager.h"
#include "engine/nodes/Component.h"
#include "engine/nodes/Node.h"

namespace drovik {
class NodeLoader;
class NodeLoaderLibrary;
class VORNReader;
}  // namespace drovik

/// A component that every scripted node of a scene carries, so that whoever holds only a node reaches its scripts. The
/// two kinds share one name, and a node carries one of either.
///
/// Nodes without scripts are harmless everywhere.
template <class Self>
class CompoQuiverOf : public engine::Component, public drovik::NotifyDevelopmentDelegate {
public:
    using NotifyCallback =
        std::function<void(drovik::QuiverVornManager* manager, drovik::NotifyDevelopmentWaiter* waiter,
                           std::string name, std::string param, bool isWait, engine::Node* node)>;
    using Bools = std::map<std::string, bool>;
    using Texts = std::map<std::string, std::string>;

    static constexpr char Name[] = "CompoQuiver_";

    // Called around every script call, for those who measure it.
    static inline std::function<void()> onTimeBegin;
    static inline std::function<void(Self*)> onTimeEnd;

    // ---- On a node

    /// Hung on the node unless it has one; then, and without a node, the new component has no owner.
    static Self* create(engine::Node* owner);
    static Self* GetOrCreateFrom(engine::Node* owner);
    /// Null when there is none.
    static Self* GetFrom(engine::Node* owner);
    static bool RemoveFrom(engine::Node* owner) { return owner && owner->removeComponent(Name); }
    /// Hangs this on the node unless it has one. False without a node.
    virtual bool init(engine::Node* owner);
    using Component::init;

    // ---- Opening a scene. Null when it can't be read. Without a library, the one that this class keeps is used.

    using Loaders = std::vector<std::pair<std::string, drovik::NodeLoader*>>;
    static drovik::NodeLoaderLibrary* registerNodeLoaderLibrary(const Loaders& loaders = {});

    /// The component of the scene's root hears all scripts.
    static engine::Node* loadWithOneNotify(const std::string& file, drovik::NodeLoaderLibrary* library = nullptr) {
        return load(file, library, true);
    }
    /// Each inner scene's component hears the scripts of that scene.
    static engine::Node* loadWithSubNotify(const std::string& file, drovik::NodeLoaderLibrary* library = nullptr) {
        return load(file, library, false);
    }
    static engine::Node* loadFromDrovik(const std::string& file, drovik::NodeLoaderLibrary* library, engine::Node*,
                                        drovik::NotifyDevelopmentDelegate*) {
        return loadWithOneNotify(file, library);
    }
    /// As one script call. Null as well when the root is of another class.
    template <class Kind = engine::Node>
    static Kind* safeLoadFromQuiver(const std::string& file, drovik::NodeLoaderLibrary* library = nullptr) {
        return dynamic_cast<Kind*>(loadMeasured(file, library, true));
    }

    // ---- Scripts

    /// Answers the name of the started tree; "" when there is no such function.
    std::string runFunc(const std::string& function, const Bools& bools = {}, const Texts& texts = {});
    /// Of the node's scripts. Always answers "".
    static std::string runFunc(engine::Node* node, const std::string& function, const Bools& bools = {},
                               const Texts& texts = {});
    void setCoderVar(const std::string& name, const std::string& value);
    void setGlobalVar(const std::string& name, const std::string& value);

    /// Retained.
    void setManager(drovik::QuiverVornManager* manager) { _manager = manager; }
    void setFile(const std::string& file) { _file = file; }
    const std::string& getFile() const { return _file; }

protected:
    static engine::Node* load(const std::string& file, drovik::NodeLoaderLibrary* library, bool oneReceiver);
    static engine::Node* loadMeasured(const std::string& file, drovik::NodeLoaderLibrary* library, bool oneReceiver);

private:
    engine::RefPtr<drovik::QuiverVornManager> _manager;
    std::string _file;
};
