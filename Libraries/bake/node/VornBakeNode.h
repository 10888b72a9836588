#pragma once

#include <functional>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "bake/models/VornAnimationBakeModel.h"
#include "engine/nodes/Node.h"
#include "engine/pictures/Texture.h"
#include "scene_format/NodeInterfaces.h"

class VornMixAnimationBakeModel;

/// What a baked node's listener hears.
enum VBN_STATE { VBN_COMPLETE = 1, VBN_STOP, VBN_PAUSE, VBN_RESUME, VBN_MIX_COMPLETE };

/// Plays the animations of a bake file: a skeleton's looks without its bones.
///
/// Its position runs from 1 to the number of frames. A whole position shows that frame, and in between the vertices
/// glide while picture and colour are those of the later frame.
class VornBakeNode : public engine::Node, public BakeAnimationPlayer {
public:
    using Listener = std::function<void(std::string animationName, VBN_STATE state)>;
    using EventCallback = VornAnimationBakeModel::EventCallback;

    /// The frames a second of speed 1.
    static constexpr int FrameRate = 15;

    /// Stands still and unseen until it is told what to show.
    static VornBakeNode* create();
    /// For a file that the manager has loaded under this key. Steps each frame.
    static VornBakeNode* create(const std::string& key);
    VornBakeNode();
    ~VornBakeNode() override;

    // ---- The file

    /// Loads the file, unless one of this name is loaded. An empty path hides the node.
    void setBakeDataFile(const std::string& path);
    const std::string& getBakeDataFile() const { return _bakeDataFile; }
    std::vector<std::string> getAnimations() const;
    /// All frames by the animation's present rate; 0 when there is no such animation.
    float getAnimDuration(const std::string& name) const;
    void setBakeSpineID(const std::string& id) { _bakeSpineID = id; }

    // ---- Playing. A missing animation answers false, costs a log line and shows nothing.

    /// Also schedules the animation's events. The speed holds for all nodes that show this animation.
    bool playAnimation(const std::string& name, bool loop, float speed) override;
    /// Fades from the pose shown into an animation, or plays it directly where that can't be done. `offset` moves the
    /// bones at first. False also while another fade runs.
    bool playMixAnimation(const std::string& name, bool loop, float duration, engine::Vec2 offset = {});
    /// Starts an animation, without events and without touching how the node is stepped.
    bool switchAnimation(const std::string& name, bool loop);
    /// Shows an animation at a time. A scene's node runs on from there; another waits for `startAutoDraw`.
    void setBakeFrame(const VornBakeNodeFrame& frame) override;
    VornBakeNodeFrame getBakeFrame() const { return _bakeFrame; }

    /// Each answers false when nothing plays.
    bool stopCurrentAnimation();
    bool pauseCurrentAnimation();
    bool resumeCurrentAnimation();
    bool currentAnimationIsPaused() const { return _isHeld; }
    bool IscurrentAnimationFinished() const { return _finished; }
    void updateLoop(bool loop) { _loop = loop; }

    float getRealCurrentBakeFrame() const { return _framePosition; }
    void updateRealCurrentBakeFrame(float position);

    /// Both may do what they like with the node.
    void setVBNListener(Listener listener) { _listener = std::move(listener); }
    void setEventCallBack(EventCallback callback) { _eventCallback = std::move(callback); }
    /// Schedules the current animation's events. They come once, by the time from now, whatever the node shows then.
    void handleEvent(const EventCallback& callback);

    // ---- Stepping

    /// The node's own job. With `scheduleUpdate` beside it, the node still steps once in a frame.
    void startAutoDraw();
    void stopAutoDraw();
    /// Whether `update` and `draw` act.
    void _startSelfDraw() { _selfDraw = true; }
    void _stopSelfDraw() { _selfDraw = false; }
    void update(float seconds) override;
    /// Steps attached nodes, then this one. A seek that passes the end of a loop stays there instead of wrapping.
    void updateSelfFunc(float seconds, bool seek);
    void resetPlayInfo();
    void _reloadVertMap();

    // ---- Looks

    /// For all slots; those of a file bring none. The one before leaves the texture cache.
    void setTexture(engine::Texture* texture);
    void setFlipX(bool flip) { _flipX = flip; }
    bool isFlipX() const { return _flipX; }
    /// Replaces a slot's colour and multiplies its alpha.
    void setBakeColor(const std::string& slot, engine::Color4F color) { _colorMap[slot] = color; }
    /// All 0 for a slot without a tint.
    engine::Color4F getBakeColor(const std::string& slot) const;
    void changeSlotTex(const std::string& slot, const VornSkinInfo& skin);
    /// Makes all nodes work out their texture coordinates in every frame.
    static inline bool updateCalUV = false;

    /// Keeps a texture alive for the caller. One that is replaced or removed leaves the texture cache.
    void addBigTexMap(const std::string& name, engine::Texture* texture);
    void removeBigTexMap(const std::string& name);

    // ---- Attached nodes, which are not retained

    /// From now on this node steps the other, and draws it in its own space just before the slot. Start the other's
    /// animation first: playing makes it draw itself again. A slot that has a node keeps it.
    void addAttachNodeBeforeSlot(const std::string& slot, VornBakeNode* node);
    void removeAttachNode(const std::string& slot);
    void removeAllAttachNode();
    /// Marks the slots that have a node.
    void attachNodeBeUpdated();

    // ---- Following a bone of a father, who is not retained. The offset is (bone + displacement) × scale.

    void addFatherNodeBindMove(const std::string& bone, VornBakeNode* father);
    void removeFatherNode();
    void setDisPos(engine::Vec2 displacement) { _disPos = displacement; }
    void setBakeScale(engine::Vec2 scale) { _bakeScale = scale; }
    /// The offset with which the slot "slot_duihua" was drawn last.
    engine::Vec2 getSpeechPos() const { return _speechPos; }

    /// Where a bone of this node is now; (0, 0) when there is none. A fade knows its bones only by name.
    engine::Vec2 getFatherBoneOffset(const std::string& bone) const;
    int32_t getFatherBoneOffsetIndex(const std::string& bone) const;
    engine::Vec2 getFatherBoneOffsetByIndex(int32_t index) const;

    // ---- Drawing

    void draw(engine::Renderer& renderer, const engine::Mat4& transform, uint32_t flags) override;
    void drawSelfFunc(engine::Renderer& renderer, const engine::Mat4& transform, uint32_t flags);
    /// Each draws nothing while the other kind is current.
    void drawBake(engine::Renderer& renderer, const engine::Mat4& transform, uint32_t flags);
    void drawMixBake(engine::Renderer& renderer, const engine::Mat4& transform, uint32_t flags);
    /// Whether there is anything to draw, wherever it lies.
    bool animationIsInscreen() const { return bool(_currentAnimation); }
    /// Moves the vertices `a` toward `b` by the position's fraction, and by an offset.
    void mergeTwoVert(engine::Vertex* a, const engine::Vertex* b, int count, engine::Vec2 offset) const;

private:
    enum class Stepper { Update, OwnJob };
    struct Drawing;

    VornAnimationBakeModel* findAnimation(const std::string& name) const;
    VornMixAnimationBakeModel* getFade() const;
    /// Whose slots are drawn: the current animation, or the one that it fades into.
    const VornAnimationBakeModel* getSlotOwner() const;
    void begin(engine::RefPtr<VornAnimationBakeModel> animation);
    std::map<int32_t, BKAE_FRAME_PLAY> capturePose() const;
    void tell(VBN_STATE state);
    bool hold(bool isHeld, VBN_STATE state);

    void step(float seconds, Stepper stepper);
    void stepAttachNodes(float seconds, bool seek);
    bool isAtEnd() const;
    void passEnd(bool seek);
    void endFade();

    bool carries(const VornBakeNode* node) const;
    engine::Vec2 followFather();
    void drawSlots(const Drawing& drawing, int32_t orderFrame);
    void drawSlot(const Drawing& drawing, const VornSlotBakeModel& slot, BKAE_FRAME_PLAY& play);
    engine::Texture* findTexture(const VornSlotBakeModel& slot, int frame, const VornSkinInfo* skin);
    engine::Color4B shade(engine::Color4B color, const std::string& slot) const;

    // What plays
    engine::RefPtr<VornAnimationBakeModel> _currentAnimation;
    int32_t _totalFrames = -1;
    int32_t _currentFrame = -1;  ///< The frame that the position is on its way to.
    float _framePosition = -1, _frameFraction = 0;
    bake::Moment _shown;
    int32_t _drawOrderCursor = 0, _cursorFrame = 0;
    bool _loop = false, _finished = true, _isHeld = false, _needsFirstUpdate = true, _selfDraw = false;
    unsigned _steppedFrame = 0;
    Stepper _stepper = Stepper::Update;
    std::vector<BKAE_FRAME_PLAY> _framePlayBySlot;
    std::vector<engine::Vertex> _vertArrays;  ///< Those of all slots in a row: one walk through memory draws them.

    // How it looks
    engine::RefPtr<engine::Texture> _texture;
    bool _flipX = false, _toldOfTexture = false;
    std::unordered_map<std::string, VornSkinInfo> _skinMap;
    std::unordered_map<std::string, engine::Color4F> _colorMap;

    // Other nodes
    std::map<std::string, engine::WeakPtr<VornBakeNode>> _attachNodes;
    bool _attachChanged = false;
    engine::WeakPtr<VornBakeNode> _fatherNode;
    std::string _fatherBoneName;
    int32_t _fatherBoneIndex = -1;
    engine::WeakPtr<VornAnimationBakeModel> _fatherAnimation;  ///< In which that index counts.
    engine::Vec2 _disPos, _bakeScale{1, 1}, _speechPos;

    // What callers gave it
    std::string _bakeFileKey, _bakeDataFile, _bakeSpineID;
    VornBakeNodeFrame _bakeFrame;
    Listener _listener;
    EventCallback _eventCallback;
    std::unordered_map<std::string, engine::RefPtr<engine::Texture>> _bigTexMap;
};
