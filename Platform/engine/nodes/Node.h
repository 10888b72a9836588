#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/scheduler/Scheduler.h"
#include "engine/values/Color.h"
#include "engine/values/Geometry.h"
#include "engine/values/Ref.h"

namespace engine {

class Action;
class Component;
class Renderer;
class Scene;
class Touch;

/// Something that has a place on a scene, children, and actions that change it.
///
/// A node works after its constructor alone; `init` is there for subclasses. Parents own their children.
class Node : public Ref {
public:
    static constexpr int NoTag = -1;

    static Node* create();
    Node();
    ~Node() override;
    virtual bool init();
    virtual std::string getDescription() const;

    // ---- Tree. Adding nothing and removing what is not there are harmless.

    /// Takes the child off another parent, without clean-up. The short forms end in one of the two virtual ones.
    void addChild(Node* child);
    void addChild(Node* child, int localZ);
    virtual void addChild(Node* child, int localZ, int tag);
    virtual void addChild(Node* child, int localZ, std::string_view name);

    /// With clean-up, the child's actions and jobs end for good; without, they pause until it is on stage again.
    virtual void removeChild(Node* child, bool cleanup = true);
    void removeChildByTag(int tag, bool cleanup = true);
    void removeChildByName(std::string_view name, bool cleanup = true);
    virtual void removeAllChildren();
    virtual void removeAllChildrenWithCleanup(bool cleanup);
    void removeFromParent(bool cleanup = true);

    Node* getParent() const { return _parent; }
    Scene* getScene() const;

    /// In drawing order once `sortAllChildren` ran, which every visit does.
    const std::vector<RefPtr<Node>>& getChildren() const { return _children; }
    size_t getChildrenCount() const { return _children.size(); }
    Node* getChildByTag(int tag) const;
    Node* getChildByName(std::string_view name) const;
    void sortAllChildren();

    /// Calls `visitor` for each child that was there when the walk began, also when they leave meanwhile.
    void forEachChild(const std::function<void(Node&)>& visitor) const;

    int getTag() const { return _tag; }
    void setTag(int tag) { _tag = tag; }
    const std::string& getName() const { return _name; }
    void setName(std::string_view name) { _name = name; }

    /// Children with equal z keep the order in which they were added.
    int getLocalZOrder() const { return _localZ; }
    void setLocalZOrder(int z);
    void reorderChild(Node* child, int localZ);
    float getGlobalZOrder() const { return _globalZ; }
    void setGlobalZOrder(float z) { _globalZ = z; }

    // ---- Place and shape

    Vec2 getPosition() const { return _position; }
    float getPositionX() const { return _position.x; }
    float getPositionY() const { return _position.y; }
    float getPositionZ() const { return _positionZ; }
    virtual void setPosition(Vec2 position);
    virtual void setPosition(float x, float y);
    void setPositionX(float x) { setPosition(x, _position.y); }
    void setPositionY(float y) { setPosition(_position.x, y); }
    virtual void setPositionZ(float z);

    float getScale() const { return _scaleX; }
    float getScaleX() const { return _scaleX; }
    float getScaleY() const { return _scaleY; }
    virtual void setScale(float scale);
    void setScale(float x, float y);
    virtual void setScaleX(float scale);
    virtual void setScaleY(float scale);

    /// Degrees, clockwise.
    float getRotation() const { return _rotationSkewX; }
    virtual void setRotation(float degrees);
    Vec3 getRotation3D() const { return _rotation3D; }
    virtual void setRotation3D(const Vec3& degrees);
    float getRotationSkewX() const { return _rotationSkewX; }
    float getRotationSkewY() const { return _rotationSkewY; }
    void setRotationSkewX(float degrees);
    void setRotationSkewY(float degrees);
    float getSkewX() const { return _skewX; }
    float getSkewY() const { return _skewY; }
    void setSkewX(float degrees);
    void setSkewY(float degrees);

    virtual const Size& getContentSize() const { return _contentSize; }
    virtual void setContentSize(const Size& size);
    Vec2 getAnchorPoint() const { return _anchorPoint; }
    Vec2 getAnchorPointInPoints() const {
        const Size& size = getOwnSize();
        return {_anchorPoint.x * size.width, _anchorPoint.y * size.height};
    }
    void setAnchorPoint(Vec2 anchor);

    /// When on, the position names the lower left corner, whatever the anchor is.
    bool isIgnoreAnchorPointForPosition() const { return _ignoreAnchor; }
    void setIgnoreAnchorPointForPosition(bool ignore);

    /// In the parent's space.
    virtual Rect getBoundingBox() const;

    // ---- Look

    bool isVisible() const { return _visible; }
    virtual void setVisible(bool visible);
    /// This node and everything above it. Touch listeners ask, since a hidden node still hears.
    bool isVisibleWithParents() const { return _visible && hasVisibleParents(); }
    /// Everything above this node. True without a parent.
    bool hasVisibleParents() const;

    uint8_t getOpacity() const { return _opacity; }
    uint8_t getDisplayedOpacity() const { return _displayedOpacity; }
    virtual void setOpacity(uint8_t opacity);
    Color3B getColor() const { return _color; }
    Color3B getDisplayedColor() const { return _displayedColor; }
    virtual void setColor(Color3B color);
    bool isCascadeOpacityEnabled() const { return _cascadeOpacity; }
    void setCascadeOpacityEnabled(bool enabled);
    bool isCascadeColorEnabled() const { return _cascadeColor; }
    void setCascadeColorEnabled(bool enabled);
    virtual void updateDisplayedOpacity(uint8_t parentOpacity);
    virtual void updateDisplayedColor(Color3B parentColor);
    virtual void setOpacityModifyRGB(bool) {}
    virtual bool isOpacityModifyRGB() const { return false; }

    // ---- Spaces. Right at any time, also before the first draw and in no scene.

    virtual const Mat4& getNodeToParentTransform() const;
    Mat4 getNodeToWorldTransform() const;
    Mat4 getWorldToNodeTransform() const;
    Vec2 convertToNodeSpace(Vec2 worldPoint) const;
    Vec2 convertToWorldSpace(Vec2 nodePoint) const;
    Vec2 convertToNodeSpaceAR(Vec2 worldPoint) const;  ///< Relative to the anchor.
    Vec2 convertToWorldSpaceAR(Vec2 nodePoint) const;
    Vec2 convertTouchToNodeSpace(const Touch* touch) const;
    Rect convertToWorldSpace(const Rect& nodeRect) const;

    /// This node's position, as a point in the space of `other`, or of the world for null.
    Vec2 getPositionIn(const Node* other) const;

    // ---- Life on stage

    virtual void onEnter();
    virtual void onExit();
    /// Ends all actions and jobs of this node and its children.
    virtual void cleanup();
    /// Between `onEnter` and `onExit`, also when they were called by hand.
    bool isRunning() const { return _running; }

    // ---- Drawing

    /// Draws children with negative z, then this node, then the other children.
    virtual void visit(Renderer& renderer, const Mat4& parentTransform, uint32_t parentFlags);
    virtual void draw(Renderer& renderer, const Mat4& transform, uint32_t flags) {}
    /// Draws the subtree as if this node lay at `transform`, whatever its own place is: into a texture, for instance.
    void visitAt(Renderer& renderer, const Mat4& transform);

    // ---- Actions

    /// The first step comes in the next frame. Answers the action.
    Action* runAction(Action* action);
    void stopAction(Action* action);
    void stopActionByTag(int tag);
    void stopAllActionsByTag(int tag);
    void stopAllActions();
    Action* getActionByTag(int tag) const;
    std::vector<RefPtr<Action>> getRunningActions() const;
    size_t getNumberOfRunningActions() const;

    // ---- Jobs, which pause while the node is off stage and end with its clean-up

    void scheduleUpdate(int priority = 0);
    void unscheduleUpdate();
    virtual void update(float dt) {}
    void schedule(Scheduler::Job job, std::string_view key, float interval = 0);
    void schedule(Scheduler::Job job, std::string_view key, const Scheduler::Timing& timing);
    void scheduleOnce(Scheduler::Job job, std::string_view key, float delay = 0);
    bool isScheduled(std::string_view key) const;
    void unschedule(std::string_view key);
    void unscheduleAllCallbacks();
    void pause();  ///< Also actions and listeners.
    void resume();
    bool isPaused() const { return _paused; }

    // ---- What others hang on a node

    virtual void setUserObject(Ref* object);  ///< Retained.
    Ref* getUserObject() const;
    virtual void setUserData(void* data);
    void* getUserData() const;

    /// One object of each type, retained until the node is gone. Null when there is none.
    template <class T>
    T* getAttachment() const {
        return dynamic_cast<T*>(findAttachment(typeid(T)));
    }
    template <class T>
    void setAttachment(T* object) {
        storeAttachment(typeid(T), object);
    }
    /// The attachment of this type, made on first use.
    template <class T>
    T& needAttachment() {
        if (T* there = getAttachment<T>()) return *there;
        const RefPtr<T> made = make<T>();
        setAttachment<T>(made.get());
        return *made;
    }

    /// False when a component of the same name is there.
    bool addComponent(Component* component);
    Component* getComponent(std::string_view name) const;
    bool removeComponent(std::string_view name);
    void removeAllComponents();

protected:
    /// What anchor and bounding box go by, for nodes whose content is larger than themselves.
    virtual const Size& getOwnSize() const { return getContentSize(); }

    /// For subclasses that change what `getNodeToParentTransform` is made of.
    void markTransformDirty() { _transformDirty = true; }

    Node* _parent = nullptr;
    std::vector<RefPtr<Node>> _children;
    Vec2 _position;
    float _positionZ = 0;
    float _scaleX = 1, _scaleY = 1;
    float _rotationSkewX = 0, _rotationSkewY = 0;
    float _skewX = 0, _skewY = 0;
    Vec3 _rotation3D{0, 0, 0};
    Size _contentSize;
    Vec2 _anchorPoint;
    float _globalZ = 0;
    int _localZ = 0;
    int _tag = NoTag;
    std::string _name;
    Color3B _color, _displayedColor;
    uint8_t _opacity = 255, _displayedOpacity = 255;
    bool _visible = true;
    bool _running = false;
    bool _ignoreAnchor = false;
    bool _cascadeOpacity = false, _cascadeColor = false;

private:
    struct Extras;  ///< What few nodes have: user object, attachments, components.

    bool adopt(Node* child, int localZ);
    void arrive(Node* child);
    void leave(Node* child, bool cleanup);
    void updateLookFromParent();
    void forEachComponent(void (*visitor)(Component&)) const;
    Extras& extras();

    Ref* findAttachment(std::type_index type) const;
    void storeAttachment(std::type_index type, Ref* object);

    std::unique_ptr<Extras> _extras;
    mutable Mat4 _toParent{1};
    mutable bool _transformDirty = true;
    bool _childrenDirty = false;
    bool _paused = false;
};

/// Takes the node off its parent, with clean-up, at the next frame, also when it is hidden, paused or off stage.
void removeSoon(Node* node);

}  // namespace engine
