#pragma once

#include <functional>
#include <memory>
#include <set>
#include <span>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "drovik/reader/Geometry.h"
#include "drovik/reader/SceneFrames.h"
#include "drovik/reader/VORNMemberVariableAssigner.h"
#include "drovik/reader/VORNSelectorResolver.h"
#include "drovik/script/QuiverVornManager.h"
#include "drovik/timeline/VORNAnimationManager.h"
#include "scene_format/VornFile.pb.h"

namespace engine {
class Scene;
}

namespace drovik {

class NodeLoader;
class NodeLoaderLibrary;
class NodeLoaderListener;

/// Turns a scene file into a tree of nodes, bound to whoever asked for it: named nodes, callbacks, timelines and
/// scripts are in place when the call returns.
///
/// Usually a reader serves one load. What it made is taken from it afterwards, or from the scene's root: its user
/// object is the timeline player, its attachment the script manager. A bad file gives no scene, a bad node is left out
/// with one line in the log.
class VORNReader : public engine::Ref {
public:
    enum class TargetType : int { None = 0, DocumentRoot = 1, Owner = 2 };
    using PositionType = drovik::PositionType;

    /// Each scene root of a load, those of scenes inside it too.
    using AnimationManagers = engine::Map<engine::Node*, VORNAnimationManager>;
    using ScriptManagers = engine::Map<engine::Node*, QuiverVornManager>;

    /// The three interfaces may be null. They are not owned and must outlive the load.
    explicit VORNReader(NodeLoaderLibrary* library, VORNMemberVariableAssigner* assigner = nullptr,
                        VORNSelectorResolver* resolver = nullptr, NodeLoaderListener* listener = nullptr);
    /// For a scene inside the parent's.
    explicit VORNReader(VORNReader* parent);
    ~VORNReader() override;
    /// Takes a fresh timeline player, as large as the window. Each reader begins with one.
    bool init();

    // ---- Loading. Null when there is no scene; the answer is autoreleased.

    /// ".drovik" is added to a path without extension. The scene is placed in `parentSize`, or in the window.
    engine::Node* readNodeGraphFromFile(const std::string& path, engine::Ref* owner = nullptr);
    engine::Node* readNodeGraphFromFile(const std::string& path, engine::Ref* owner, const engine::Size& parentSize);
    engine::Node* readNodeGraphFromData(const DrovikInfo::VornFile* scene, engine::Ref* owner,
                                        const engine::Size& parentSize);
    /// The loaded scene alone on a stage; an empty stage when nothing was loaded.
    engine::Scene* createSceneWithNodeGraphFromFile(const std::string& path, engine::Ref* owner = nullptr);
    engine::Scene* createSceneWithNodeGraphFromFile(const std::string& path, engine::Ref* owner,
                                                    const engine::Size& parentSize);
    /// Only timelines and names of frames. False when the path has no extension or names no scene.
    bool readFrameNamesFromFile(const std::string& path);

    /// The steps of a load, on the scene that the reader has; its managers go into the two maps. `scriptsRead` may be
    /// empty; it is called before the first node is made. With `cleanUp` no node keeps a user object.
    engine::Node* readFileWithCleanUp(bool cleanUp, std::shared_ptr<AnimationManagers> animationManagers,
                                      std::shared_ptr<ScriptManagers> scriptManagers,
                                      const std::function<void()>& scriptsRead);
    /// The nodes of that scene alone.
    engine::Node* readNodeGraph() { return _scene ? readNodeGraph(nullptr, _scene->root()) : nullptr; }

    // ---- What a load leaves behind

    VORNAnimationManager* getAnimationManager() const { return _animationManager.get(); }
    void setAnimationManager(VORNAnimationManager* manager) { _animationManager = manager; }
    /// Null when the scene needs none.
    QuiverVornManager* getQuiverVornManager() const { return _scriptManager.get(); }
    void setQuiverVornManager(QuiverVornManager* manager) { _scriptManager = manager; }
    const std::shared_ptr<AnimationManagers>& getAnimationManagers() const { return _animationManagers; }
    void setAnimationManagers(std::shared_ptr<AnimationManagers> managers) { _animationManagers = std::move(managers); }
    const std::shared_ptr<ScriptManagers>& getQuiverVornManagerMapPtr() const { return _scriptManagers; }
    void setQuiverVornManagerMapPtr(std::shared_ptr<ScriptManagers> managers) { _scriptManagers = std::move(managers); }
    /// The scene has scripts of its own.
    bool isQuiverNode() const { return _hasScripts; }

    // ---- Pictures

    /// Stands before the names of sheets, pictures, fonts and inner scenes.
    const std::string& getVORNRootPath() const { return _frames.rootPath; }
    void setVORNRootPath(const std::string& path);
    /// Sheets that are searched first, and those that are searched after a merge.
    void setPlist(const std::set<std::string>& sheets, const std::set<std::string>& merged);
    const std::set<std::string>& getPlist() const { return _frames.sheets; }
    /// Reads the names of merged frames too, as with a ".batchdrovik" file.
    void setBatch(bool on) { _isBatch = on; }
    /// Makes this a batch scene of that area.
    void setBatchAreaId(const std::string& areaId);
    const std::string& getBatchAreaId() const { return _frames.areaId; }
    engine::SpriteFrame* getSpriteFrameByName(const std::string& name, const std::string& sheet, bool useDefault) {
        return _frames.getSpriteFrameByName(name, sheet, useDefault);
    }
    const std::set<std::string>& getLoadedSpriteSheet() const { return _frames.getLoadedSpriteSheet(); }
    void loadSpriteSheet(const std::string& path) { _frames.loadSheet(path); }
    /// Sheets and single pictures of a batch scene with the names of their frames.
    const std::unordered_map<std::string, std::vector<std::string>>& getFrameNames() const { return _frameNames; }

    // ---- For loaders

    /// An entry of the scene's table of texts; "" outside of it.
    const std::string& readCachedString(int index) const {
        static const std::string None;
        return size_t(index) < _texts.size() ? *_texts[size_t(index)] : None;
    }
    engine::Ref* getOwner() const { return _owner.get(); }
    VORNMemberVariableAssigner* getVORNMemberVariableAssigner() const { return _assigner; }
    VORNSelectorResolver* getVORNSelectorResolver() const { return _resolver; }
    /// The node that a callback or a binding is for: the owner, the scene's root, or null.
    engine::Ref* findTarget(int targetType) const;
    /// What timelines animate on the node that is being read.
    const std::set<std::string>& getAnimatedProperties() const { return _animatedProperties; }
    /// Reads a scene into the place of `parent`'s child. `quiverKey` names it for the scripts around it. Null when
    /// there is none, or when it is open already.
    engine::Node* readSubScene(const std::string& path, engine::Node* parent, const std::string& quiverKey);
    bool isJSControlled() const { return false; }

    static float getResolutionScale() { return drovik::getResolutionScale(); }
    static void setResolutionScale(float scale) { drovik::setResolutionScale(scale); }

    // ---- Kept for the owner, as they are

    void addOwnerOutletName(std::string name) { _outletNames.push_back(std::move(name)); }
    void addOwnerOutletNode(engine::Node* node);
    void addOwnerCallbackName(std::string name) { _callbackNames.push_back(std::move(name)); }
    void addOwnerCallbackNode(engine::Node* node) { _callbackNodes.push_back(node); }
    void addOwnerCallbackControlEvents(int events) { _callbackEvents.push_back(events); }
    const std::vector<std::string>& getOwnerOutletNames() const { return _outletNames; }
    const engine::Vector<engine::Node>& getOwnerOutletNodes() const { return _outletNodes; }
    const std::vector<std::string>& getOwnerCallbackNames() const { return _callbackNames; }
    const engine::Vector<engine::Node>& getOwnerCallbackNodes() const { return _callbackNodes; }
    const std::vector<int>& getOwnerCallbackControlEvents() const { return _callbackEvents; }

    /// For subclasses to fill; a load leaves both empty.
    engine::Vector<engine::Node>& getNodesWithAnimationManagers() { return _nodesWithManagers; }
    engine::Vector<VORNAnimationManager>& getAnimationManagersForNodes() { return _managersForNodes; }

    // ---- Kept for the scene's document, by its timeline player

    void addDocumentCallbackName(std::string name) { _animationManager->addDocumentCallbackName(std::move(name)); }
    void addDocumentCallbackNode(engine::Node* node) { _animationManager->addDocumentCallbackNode(node); }
    void addDocumentCallbackControlEvents(int events) { _animationManager->addDocumentCallbackControlEvents(events); }

    // ---- Names of files

    static std::string lastPathComponent(const std::string& path);
    static std::string deletePathExtension(const std::string& path);
    static std::string toLowerCase(std::string text);
    static bool endsWith(const std::string& text, const std::string& suffix) { return text.ends_with(suffix); }

    /// A file's bytes, read once. A missing one stays empty until all are released.
    static std::shared_ptr<const std::string> getBytesFromVORNFileByName(const std::string& path);
    static void releaseAllVORNFileCache();

protected:
    /// Called for every new node; the first one is the scene's root.
    virtual void setRootNodeForOrtherManger(engine::Node* node);
    virtual void readAnimatedProperties(engine::Node* node, const DrovikInfo::Node& message);
    virtual void assignQuiverName(const std::string& quiverName, const std::string& quiverKey, engine::Node* node);
    virtual void assignVORNMemberVariable(int targetType, const std::string& name, const std::string& className,
                                          engine::Node* node);
    virtual void assignCustomProperty(NodeLoader* loader, engine::Node* node);

private:
    void startAfresh();
    void takeScene(const DrovikInfo::VornFile* scene);
    void readFileDrovik(const DrovikInfo::Quiver& scripts);
    void readFrameNames();
    void makeBatchNode(engine::Node& root);
    void linkScripts(const VORNReader& parent, const std::string& quiverKey);

    engine::Node* readNodeGraph(engine::Node* parent, const DrovikInfo::Node& message);
    NodeLoader* findLoader(const DrovikInfo::Node& message) const;
    engine::Node* takeInnerRoot(engine::Node* holder, engine::Node* parent);
    void logLeftOut(const DrovikInfo::Node& message, const std::string& why) const;

    void readSequences();
    engine::RefPtr<VORNKeyframe> readKeyframe(int type, const DrovikInfo::Keyframe& message);
    engine::RefPtr<VORNSequenceProperty> readChannel(const DrovikInfo::SequenceProperty& message);

    engine::RefPtr<NodeLoaderLibrary> _library;
    VORNMemberVariableAssigner* _assigner = nullptr;
    VORNSelectorResolver* _resolver = nullptr;
    NodeLoaderListener* _listener = nullptr;

    const DrovikInfo::VornFile* _scene = nullptr;  ///< Owned by the cache.
    std::span<const std::string* const> _texts;    ///< Its table of texts.
    engine::WeakPtr<engine::Ref> _owner;
    std::vector<std::string> _openFiles;  ///< Full paths of this scene and those around it.
    SceneFrames _frames;
    std::set<std::string> _mergedSheets;
    std::unordered_map<std::string, std::vector<std::string>> _frameNames;
    std::set<std::string> _animatedProperties;
    bool _isBatch = false, _hasScripts = false, _hasLoaded = false;

    engine::RefPtr<VORNAnimationManager> _animationManager;
    engine::RefPtr<QuiverVornManager> _scriptManager;
    std::shared_ptr<AnimationManagers> _animationManagers;
    std::shared_ptr<ScriptManagers> _scriptManagers;

    std::vector<std::string> _outletNames, _callbackNames;
    engine::Vector<engine::Node> _outletNodes, _callbackNodes;
    std::vector<int> _callbackEvents;
    engine::Vector<engine::Node> _nodesWithManagers;
    engine::Vector<VORNAnimationManager> _managersForNodes;
};

}  // namespace drovik
