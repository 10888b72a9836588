/*
 * Converts baked animations between models and protobuf messages and writes them into one file.
 * write() appends each animation's bytes, notes their range in an index, and ends with that index
 * and a locator for it. Reading starts from a message that is already parsed and fills the model
 * slot by slot. The lists of a slot keep their order both ways, because its frames refer to their
 * elements by position. Nothing is validated while reading; bake::findFault() serves for that
 * afterwards.
 */
#include "bake/files/VornBakeSpineIO.h"

#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>

#include "bake/VornSpineBakeProto.pb.h"
#include "bake/files/BakeFile.h"
#include "base/SafeFile.h"
#include "engine/pictures/Texture.h"

namespace {

namespace proto = VornSpineBakeProto;

/// With the entries of maps in the order of their keys.
std::string serialize(const google::protobuf::MessageLite& message) {
    std::string bytes;
    {
        // Both streams give back their unused buffer space when destroyed, so the block must end
        // before bytes has its final length.
        google::protobuf::io::StringOutputStream stream(&bytes);
        google::protobuf::io::CodedOutputStream coded(&stream);
        // Protobuf's maps have no fixed order by themselves, so without this equal models could
        // give different bytes.
        coded.SetSerializationDeterministic(true);
        message.SerializeToCodedStream(&coded);
    }
    return bytes;
}

// Asks only for x and y, so it takes engine::Vec2 and BAKE_POS_INT alike.
template <class Point>
void put(proto::Vec2* message, Point point) {
    message->set_x(point.x);
    message->set_y(point.y);
}

// Serves the animation's message and the slot's, which share these four fields but no type.
template <class Message>
void putBounds(Message& message, const bake::Bounds& bounds) {
    message.set_maxxpos(bounds.getMaxXPos());
    message.set_maxypos(bounds.getMaxYPos());
    message.set_minxpos(bounds.getMinXPos());
    message.set_minypos(bounds.getMinYPos());
}

/// What `convert` makes of each element.
template <class Repeated, class Convert>
auto listOf(const Repeated& elements, Convert convert) {
    // The call inside decltype is never evaluated, so an empty list is fine and gives an empty
    // vector.
    std::vector<decltype(convert(*elements.begin()))> list;
    list.reserve(size_t(elements.size()));
    for (const auto& element : elements) list.push_back(convert(element));
    return list;
}

}  // namespace

VornBakeSpineIO* VornBakeSpineIO::getInstance() {
    static VornBakeSpineIO instance;
    return &instance;
}

// ---- Writing

bool VornBakeSpineIO::write(const std::string& path, const Animations& animations) const {
    // Records of 300 and 200 bytes get the ranges 0/300 and 300/200; an index of 40 bytes then
    // starts at 500, the locator holds 500 and 40, and the file has 548 bytes.
    std::string bytes;
    proto::BakeDataIndex index;
    for (const auto& [name, model] : animations) {
        if (!model) continue;
        AnimationMessage message;
        _writeAnimationBakeModel(*model, message);
        proto::DataInfo& range = (*index.mutable_dataindex())[name];
        // Taken before the record is appended, so that the size below is the growth of bytes.
        range.set_offset(bytes.size());
        bytes += serialize(message);
        range.set_size(bytes.size() - range.offset());
    }
    // Having nothing to save counts as success.
    if (index.dataindex().empty()) return true;
    const std::string tail = serialize(index);
    const std::string locator = bake::makeLocator({bytes.size(), tail.size()});
    bytes += tail + locator;
    // BakeFile hands offsets to the host as int32_t, so a larger file could not be read back by
    // its tail. The old file is replaced only once all the bytes are put together.
    return bytes.size() <= INT32_MAX && base::replaceFile(path, bytes);
}

// Takes the model apart field by field. Maps are filled through operator[], which creates the
// entry that is then written into.
void VornBakeSpineIO::_writeAnimationBakeModel(const VornAnimationBakeModel& model, AnimationMessage& message) const {
    message.set_filename(model.getFileName());
    message.set_animatename(model.getAimationName());
    for (const auto& [bone, points] : model.getBoneAttachs()) {
        proto::Vec2Array& list = (*message.mutable_boneattachs())[bone];
        for (const engine::Vec2 point : points) put(list.add_vec2(), point);
    }
    for (const auto& [key, slot] : model.getSlotArr()) _writeSlotBakeModel(*slot, (*message.mutable_slotarr())[key]);
    proto::DrawOrderArray* orders = message.mutable_draworderarr();
    // Protobuf can't nest one repeated field directly in another, so each order gets a message of
    // its own.
    for (const auto& order : model.getDrawOrderArr())
        orders->add_draworders()->mutable_draworder()->Add(order.begin(), order.end());
    for (const DrawOrderMD& change : model.getDrawOrderArrIndex()) {
        proto::DrawOrderMD* written = message.add_draworderarrindex();
        written->set_frame(change.frame);
        written->set_orderindex(change.orderindex);
    }
    for (const EventMD& event : model.getEventArr()) {
        proto::EventMD* written = message.add_eventarr();
        written->set_frame(event.frame);
        for (const std::string& name : event.eventName) written->add_eventname(name);
    }
    message.set_totalbakeframe(model.getTotalBakeFrame());
    putBounds(message, model);
    // These four corners are stored, though _readAnimationBakeModel() sets none of them.
    put(message.mutable_leftbottompos(), model.getLeftBottom());
    put(message.mutable_righttoppos(), model.getRightTopPos());
    put(message.mutable_leftbottomsubsizepos(), model.getLeftBottomSubSizePos());
    put(message.mutable_righttopsubsizepos(), model.getRightTopSubSizePos());
    message.set_currentframerate(model.getCurrentFrameRate());
    message.set_lastdrawovertime(model.getLastDrawOverTime());
}

// Copies the lists whole, duplicates included: dropping or moving an element would make the frames
// point at other data.
void VornBakeSpineIO::_writeSlotBakeModel(const VornSlotBakeModel& slot, SlotMessage& message) const {
    message.set_slotname(slot.getSlotName());
    message.set_slottexname(slot.getSlotTexName());
    message.set_slotindex(slot.getSlotIndex());
    proto::PosArray* poses = message.mutable_posarray();
    for (const auto& positions : slot.getPosArray()) {
        auto* list = poses->add_bakeposarray();
        for (const BAKE_POS_INT position : positions) put(list->add_vec2(), position);
    }
    for (const engine::BlendFunc blend : slot.getBlendFuncArray()) {
        proto::BlendFunc* written = message.add_blendfuncarray();
        written->set_src(blend.src);
        written->set_dst(blend.dst);
    }
    for (const engine::Color3B color : slot.getColorArray()) {
        proto::Color3B* written = message.add_colorarray();
        written->set_r(color.r);
        written->set_g(color.g);
        written->set_b(color.b);
    }
    message.mutable_alphaarray()->Add(slot.getAlphaArray().begin(), slot.getAlphaArray().end());
    proto::UVArray* pictures = message.mutable_uvarray();
    for (const bake::UVList& coordinates : slot.getUvArray()) {
        auto* list = pictures->add_texarray();
        for (const bake::Tex2F point : coordinates) {
            proto::Tex2F* written = list->add_tex2f();
            written->set_u(point.u);
            written->set_v(point.v);
        }
    }
    proto::IndicesArray* meshes = message.mutable_indicesarray();
    for (const auto& indices : slot.getIndicesArray())
        meshes->add_indicesarr()->mutable_indices()->Add(indices.begin(), indices.end());
    // One mask for each frame; bake::findFault() wants at least as many as the animation has
    // frames.
    message.mutable_framechangearr()->Add(slot.getFrameChangeArr().begin(), slot.getFrameChangeArr().end());
    putBounds(message, slot);
    for (const engine::Texture* texture : slot.getTextureArray()) {
        // A null texture still adds an empty name, so the names stay in step with the texture
        // list.
        const std::string path = texture ? texture->getPath() : "";
        // "a/b.png" becomes "b.png"; without a slash, npos + 1 wraps to 0 and the whole path is
        // kept.
        message.add_texfilenamearr(path.substr(path.rfind('/') + 1));
    }
}

// ---- Reading

void VornBakeSpineIO::_readAnimationBakeModel(const AnimationMessage& message, VornAnimationBakeModel& model,
                                              const std::string& directory) const {
    model.setFileName(message.filename());
    model.setAimationName(message.animatename());
    VornAnimationBakeModel::BonePoints bones;
    for (const auto& [bone, points] : message.boneattachs())
        bones[bone] =
            listOf(points.vec2(), [](const proto::Vec2& point) { return engine::Vec2(point.x(), point.y()); });
    model.setBoneAttachs(std::move(bones));
    model.setTotalBakeFrame(message.totalbakeframe());

    VornAnimationBakeModel::Slots slots;
    for (const auto& [key, slot] : message.slotarr()) {
        // The map's key and the slot's own index are separate values in the file and may differ
        // here; bake::findFault() compares them.
        slots[key] = std::make_unique<VornSlotBakeModel>(slot.slotname(), slot.slotindex());
        _readSlotBakeModel(slot, *slots[key], directory);
    }
    model.setSlotArr(std::move(slots));

    model.setDrawOrderArr(listOf(message.draworderarr().draworders(), [](const auto& order) {
        return VornAnimationBakeModel::DrawOrder(order.draworder().begin(), order.draworder().end());
    }));
    model.setDrawOrderArrIndex(listOf(message.draworderarrindex(), [](const proto::DrawOrderMD& change) {
        return DrawOrderMD{change.frame(), change.orderindex()};
    }));
    model.setEventArr(listOf(message.eventarr(), [](const proto::EventMD& event) {
        return EventMD{event.frame(), {event.eventname().begin(), event.eventname().end()}};
    }));
    model.setCurrentFrameRate(message.currentframerate());
    model.setLastDrawOverTime(message.lastdrawovertime());
}

// Appends to the slot's lists, so it needs a slot whose lists are still empty; a second run would
// double them.
void VornBakeSpineIO::_readSlotBakeModel(const SlotMessage& message, VornSlotBakeModel& slot, const std::string&,
                                         const std::function<void()>& filled) const {
    slot.setSlotName(message.slotname());
    slot.setSlotTexName(message.slottexname());
    slot.setSlotIndex(message.slotindex());
    for (const auto& list : message.posarray().bakeposarray()) {
        slot.addPosArray(listOf(list.vec2(), [](const proto::Vec2& point) {
            // int16_t holds up to 32767: a whole 70000 is kept as 4464.
            return BAKE_POS_INT{int16_t(bake::toWhole(point.x())), int16_t(bake::toWhole(point.y()))};
        }));
    }
    for (const auto& blend : message.blendfuncarray()) slot.addBlendFuncToArray({blend.src(), blend.dst()});
    for (const auto& color : message.colorarray())
        slot.addColorToArray({uint8_t(color.r()), uint8_t(color.g()), uint8_t(color.b())});
    for (const uint32_t alpha : message.alphaarray()) slot.addAlphaToArray(uint8_t(alpha));
    for (const auto& list : message.uvarray().texarray())
        slot.addUvArray(listOf(list.tex2f(), [](const proto::Tex2F& at) { return bake::Tex2F{at.u(), at.v()}; }));
    for (const auto& list : message.indicesarray().indicesarr())
        slot.addIndicesArray(listOf(list.indices(), [](uint32_t index) { return uint16_t(index); }));
    for (const uint32_t mask : message.framechangearr()) slot.addFrameChangeToArr(uint8_t(mask));
    // Unlike the animation's, a slot's bounds are taken from the file.
    slot.setMaxXPos(message.maxxpos());
    slot.setMaxYPos(message.maxypos());
    slot.setMinXPos(message.minxpos());
    slot.setMinYPos(message.minypos());
    // The last chance to change the slot before its frames are derived; an empty function is
    // passed over.
    if (filled) filled();
    // Stands last so that the table is built with all lists and masks in place.
    slot.initBakeFrameInfos();
}
