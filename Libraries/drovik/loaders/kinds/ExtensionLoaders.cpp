/*
 * Lists the scene properties of the engine's own nodes: special sprites, a button, matte and
 * clipping nodes, a particle system and an edit box. Its tables extend those of the sprite,
 * control, node, particle and widget loaders. Most entries pass a value straight to the node; the
 * others combine it with what the node already holds, skip values that would change nothing, or
 * turn a callback's name into a handler by way of the reader.
 */
#include "drovik/loaders/kinds/ExtensionLoaders.h"

#include "drovik/reader/Handlers.h"

namespace drovik {

using namespace VORNNodeProperty;
using engine::EditBox;

const PropertyTable& WDFrameActionSpriteLoader::getProperties() const {
    static const PropertyTable table(
        &SpriteLoader::getProperties(),
        {
            {String, "frameNamePrefix", &WDFrameActionSprite::setFrameNamePrefix},
            {Byte, "frameIndex", [](WDFrameActionSprite& sprite, uint8_t index) { sprite.setFrameIndex(index); }},
        });
    return table;
}

const PropertyTable& TiledPolygonSpriteLoader::getProperties() const {
    static const PropertyTable table(&SpriteLoader::getProperties(),
                                     {{PbVertsFile, "pbVertsFile", &TiledPolygonSprite::setPbvertsFile}});
    return table;
}

const PropertyTable& VORNNodeButtonLoader::getProperties() const {
    // Builds on ControlLoader, not ControlButtonLoader, so zoomOnTouchDown, preferedSize and
    // scaleRatio are listed again for this class, and state properties such as "title|1" aren't in
    // the table. Names are matched exactly, so the spelling of "preferedSize" has to stay as it is
    // in scene files.
    static const PropertyTable table(
        &ControlLoader::getProperties(),
        {
            {Check, "zoomOnTouchDown", &VORNNodeButton::setZoomOnTouchDown},
            {Check, "swallowTouches", &VORNNodeButton::setSwallowsTouches},
            {Check, "touchMoveCancel",
             [](VORNNodeButton& button, bool on) {
                 // The node takes flag and distance in one call, but they arrive as two
                 // properties. Passing back the current distance keeps it: with true and 20, the
                 // button ends up with (true, 20) in either order.
                 button.setTouchMovedCanceled(on, button.getTouchMovedCancelDistance());
             }},
            {Float, "touchMoveCancelDistance",
             [](VORNNodeButton& button, float distance) {
                 // The other half of the pair: the flag is read back, so a distance alone doesn't
                 // switch cancelling on or off.
                 button.setTouchMovedCanceled(button.isTouchMovedCanceled(), distance);
             }},
            {Size, "preferedSize", [](VORNNodeButton& button, engine::Size size) { button.setPreferredSize(size); }},
            {Float, "scaleRatio", &VORNNodeButton::setScaleRatio},
            {Wise, "wiseOnTouchDown",
             [](VORNNodeButton& button, const WiseEventData& event) {
                 button.setTouchDownAudioData(event.bnkFile, event.eventName, event.params, event.isForce);
             }},
            {Wise, "wiseOnTouchUpInside",
             [](VORNNodeButton& button, const WiseEventData& event) {
                 button.setTouchUpInsideAudioData(event.bnkFile, event.eventName, event.params, event.isForce);
             }},
        });
    return table;
}

engine::Node* MatteNodeLoader::createNode(engine::Node*, VORNReader*) {
    // The node comes from a factory of its own, so this loader writes createNode() itself where
    // its neighbours get it from LoaderOf.
    return MatteNode::createFromDrovik();
}

const PropertyTable& MatteNodeLoader::getProperties() const {
    static const PropertyTable table(&NodeLoader::getProperties(),
                                     {
                                         {IntegerLabeled, "algorithmType", &MatteNode::setAlgorithmType},
                                         {BlendFunc, "blendFunc", &MatteNode::setBlendFunc},
                                     });
    return table;
}

const PropertyTable& PolygonClippingNodeLoader::getProperties() const {
    // The names mix upper and lower case at the start. Lookup is exact, so "inverted" would not
    // find "Inverted".
    static const PropertyTable table(
        &NodeLoader::getProperties(),
        {
            {Check, "Inverted", &PolygonClippingNode::setInverted},
            {PolygonFile, "PolygonFile", &PolygonClippingNode::setPolygonFile},
            {PolygonVerts, "polygonVerts",
             [](PolygonClippingNode& node, const std::vector<engine::Vec2>& points) { node.setPolygonVerts(points); }},
        });
    return table;
}

const PropertyTable& KVTCCParticleSystemQuadLoader::getProperties() const {
    static const PropertyTable table(
        &ParticleNodeLoader::getProperties(),
        {{SpriteFrame, "displayFrame", [](KVTCCParticleSystemQuad& system, engine::SpriteFrame* frame) {
              // Must come first, as the name and the sheet are read from the frame below.
              if (!frame) return;
              // Gives the system the frame's name and its sheet as a list of one. The flag is true
              // when the frame has a name: "spark" gives (true, "spark", {sheet}), while a
              // nameless frame gives false.
              system.setParticlyKeyInfo(!frame->getName().empty(), frame->getName(), {frame->getSheet()});
              system.setDisplayFrame(frame);
          }}});
    return table;
}

// ---- Edit box

namespace {

using SetCallback = void (VORNEditBoxDelegate::*)(VORNEditBoxDelegate::Callback);

// Makes the setter for one edit box event. `set` picks the slot of the delegate that the resolved
// handler goes to, so text change and return share the rest of the code. `name` is kept as a view
// and must outlive the table, as the literals passed in do.
PropertySetter callbackSetter(std::string_view name, SetCallback set) {
    return {Callbacks, name, [set](VORNEditBox& box, const CallbacksData& callback, VORNReader& reader) {
                // Without a target there is nobody to ask for the handler; the box then gets no
                // delegate from this property.
                if (!callback.target) return;
                auto& delegate = box.needAttachment<VORNEditBoxDelegate>();
                (delegate.*set)(resolveHandler(reader, callback.target.get(), callback.name,
                                               &VORNSelectorResolver::onResolveVORNUIEditBoxSelector));
                // The box is given the address of its own attachment, so the delegate has to stay
                // attached as long as the box may call it.
                box.setDelegate(&delegate);
            }};
}

}  // namespace

const PropertyTable& EditBoxLoader::getProperties() const {
    // Entries for EditBox and VORNEditBox stand side by side because each setter casts the node to
    // the class it names. The font size loses its fraction on the way to int: 23.7 becomes 23.
    static const PropertyTable table(
        &WidgetLoader::getProperties(),
        {
            {String, "placeHolder", &EditBox::setPlaceHolder},
            {String, "text", &EditBox::setText},
            {IntegerLabeled, "inputMode", [](EditBox& box, int mode) { box.setInputMode(EditBox::InputMode(mode)); }},
            {FontTTF, "fontName", &EditBox::setFontName},
            {FloatScale, "fontSize", [](EditBox& box, float size) { box.setFontSize(int(size)); }},
            {Color4, "fontColor", &EditBox::setFontColor},
            {Check, "password",
             [](EditBox& box, bool on) {
                 // This property can only switch the password flag on; false leaves the input flag
                 // as it is.
                 if (on) box.setInputFlag(EditBox::InputFlag::Password);
             }},
            {FrameSet, "background",
             [](VORNEditBox& box, const std::vector<FramePath>& frames) {
                 // front() needs at least one entry; an empty set keeps the present background.
                 if (frames.empty()) return;
                 // A set may hold several frames, but the box shows one background: of three
                 // entries the last two are ignored. isFrame then decides whether the path names a
                 // sprite frame or a file.
                 const FramePath& first = frames.front();
                 box.loadBackgroundTexture(first.path,
                                           first.isFrame ? engine::TextureKind::Frame : engine::TextureKind::File);
             }},
            {Float, "insetLeft", &VORNEditBox::setInsetLeft},
            {Float, "insetRight", &VORNEditBox::setInsetRight},
            {Float, "insetTop", &VORNEditBox::setInsetTop},
            {Float, "insetBottom", &VORNEditBox::setInsetBottom},
            {Integer, "maxLength", &EditBox::setMaxLength},
            callbackSetter("textChangedEvent", &VORNEditBoxDelegate::setTextChangeEvent),
            callbackSetter("returnEvent", &VORNEditBoxDelegate::setReturnEvent),
        });
    return table;
}

}  // namespace drovik
