#include "skeleton/SkeletonReader.h"

#include <algorithm>

#include "engine/pictures/TextureArea.h"
#include "skeleton/Atlas.h"

namespace skeleton {
namespace {

using engine::Vec2;

template <class... Pieces>
[[noreturn]] void fail(const Pieces&... pieces) {
    std::string reason;
    (reason.append(pieces), ...);
    throw SkeletonProblem{reason};
}

/// Two numbers, or one for both.
Vec2 pair(const json::Value& value, Vec2 missing = {}) {
    if (value.isNumber()) return {float(value.asNumber()), float(value.asNumber())};
    return value.isList() ? Vec2{float(value[0].asNumber()), float(value[1].asNumber())} : missing;
}

/// "#RRGGBB" or "#RRGGBBAA".
engine::Color4F color(const json::Value& value) {
    if (!value.isText()) return {};
    const std::string& text = value.asText();
    const bool isColor = (text.size() == 7 || text.size() == 9) && text[0] == '#' &&
                         text.find_first_not_of("0123456789abcdefABCDEF", 1) == text.npos;
    if (!isColor) fail("\"", text, "\" is no colour");
    const auto part = [&](size_t i) {
        return i < text.size() ? float(std::stoi(text.substr(i, 2), nullptr, 16)) / 255 : 1;
    };
    return {part(1), part(3), part(5), part(7)};
}

class Reader {
public:
    Reader(const Atlas* atlas, float scale) : _atlas(atlas), _scale(scale) {}

    engine::RefPtr<SkeletonData> read(const json::Value& document) {
        if (!document.isObject()) fail("the file holds no skeleton");
        _data->mix = float(document["mix"].asNumber());
        for (const auto& bone : document["bones"].asList()) readBone(bone);
        if (_data->bones.empty()) fail("there are no bones");
        for (const auto& slot : document["slots"].asList()) readSlot(slot);
        for (const auto& skin : document["skins"].asList()) readSkin(skin);
        for (const auto& event : document["events"].asList())
            _data->events.push_back({event["name"].asText(), event["audio"].asText()});
        for (const auto& animation : document["animations"].asList()) readAnimation(animation);
        return _data;
    }

private:
    template <class Named>
    static int find(const std::vector<Named>& list, std::string_view name, const char* kind) {
        for (size_t i = 0; i < list.size(); ++i)
            if (list[i].name == name) return int(i);
        fail("there is no ", kind, " \"", name, "\"");
    }

    int attachmentNumber(const std::string& name) {
        if (name.empty()) return -1;
        return _attachmentNames.try_emplace(name, int(_attachmentNames.size())).first->second;
    }

    BonePose readPlace(const json::Value& value) const {
        return {pair(value["at"]) * _scale, float(value["turn"].asNumber()), pair(value["scale"], {1, 1})};
    }

    void readBone(const json::Value& value) {
        const std::string& parent = value["parent"].asText();
        const int number = parent.empty() ? -1 : find(_data->bones, parent, "bone");
        _data->bones.push_back({value["name"].asText(), number});
        _data->setupPose.bones.push_back(readPlace(value));
    }

    void readSlot(const json::Value& value) {
        const int bone = find(_data->bones, value["bone"].asText(), "bone");
        _data->setupPose.order.push_back(int(_data->slots.size()));
        _data->slots.push_back({value["name"].asText(), bone, value["blend"].asText() == "add"});
        _data->setupPose.slots.push_back({attachmentNumber(value["shows"].asText()), color(value["color"]), {}});
    }

    // ---- Skins

    void readSkin(const json::Value& value) {
        Skin skin{value["name"].asText(), {}};
        for (const auto& entry : value["pictures"].asList()) {
            const int slot = find(_data->slots, entry["slot"].asText(), "slot");
            const std::string& picture = entry["picture"].asText();
            const std::string& name = entry.has("name") ? entry["name"].asText() : picture;
            skin.attachments[{slot, attachmentNumber(name)}] = readAttachment(entry, name, picture);
        }
        _data->skins.push_back(std::move(skin));
    }

    Attachment readAttachment(const json::Value& value, const std::string& name, const std::string& picture) const {
        Attachment attachment{name, picture, _atlas ? _atlas->findRegion(picture) : nullptr};
        attachment.isMesh = value.has("mesh");
        if (attachment.isMesh) {
            readMesh(value["mesh"], attachment);
        } else if (attachment.frame) {
            readPicture(value, attachment);
        } else {
            attachment.vertices.resize(4);
        }
        return attachment;
    }

    /// A point of the whole picture, from its upper left corner, as a place in the texture.
    static Vec2 textureCoordinate(const engine::SpriteFrame& frame, Vec2 pixel) {
        const engine::Size whole = frame.getOriginalSize(), rest = frame.getRect().size;
        const float left = (whole.width - rest.width) / 2 + frame.getOffset().x;
        const float top = (whole.height - rest.height) / 2 - frame.getOffset().y;
        const engine::TextureArea area(*frame.getTexture(), frame.getRect(), frame.isRotated());
        return area.at((pixel.x - left) / rest.width, (pixel.y - top) / rest.height);
    }

    void readPicture(const json::Value& value, Attachment& attachment) const {
        const engine::SpriteFrame& frame = *attachment.frame;
        const engine::Size whole = frame.getOriginalSize(), rest = frame.getRect().size;
        const BonePose place = readPlace(value);
        for (const Vec2 corner : {Vec2{-0.5f, 0.5f}, {-0.5f, -0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}}) {
            const Vec2 point = frame.getOffset() + Vec2{corner.x * rest.width, corner.y * rest.height};
            attachment.coordinates.push_back(
                textureCoordinate(frame, {whole.width / 2 + point.x, whole.height / 2 - point.y}));
            const Vec2 scaled = Vec2{point.x * place.scale.x, point.y * place.scale.y} * _scale;
            attachment.vertices.push_back(place.position + scaled.rotated(-engine::toRadians(place.rotation)));
        }
        attachment.triangles = {0, 1, 2, 3, 2, 1};
    }

    void readMesh(const json::Value& value, Attachment& attachment) const {
        for (const auto& point : value["points"].asList()) {
            attachment.vertices.push_back(pair(point) * _scale);
            const Vec2 pixel{float(point[2].asNumber()), float(point[3].asNumber())};
            attachment.coordinates.push_back(attachment.frame ? textureCoordinate(*attachment.frame, pixel) : Vec2());
        }
        for (const auto& corner : value["triangles"].asList()) {
            const int number = corner.asInt(-1);
            if (number < 0 || size_t(number) >= attachment.vertices.size())
                fail("the mesh of \"", attachment.picture, "\" has no point ", std::to_string(number));
            attachment.triangles.push_back(uint16_t(number));
        }
        if (attachment.triangles.size() % 3 || attachment.vertices.size() > 0xffff)
            fail("the mesh of \"", attachment.picture, "\" is made of triangles, at most 65535 points");
    }

    // ---- Animations

    void readAnimation(const json::Value& value) {
        Animation animation;
        animation.name = value["name"].asText();
        for (const auto& [name, changes] : value["bones"].asObject()) {
            const int bone = find(_data->bones, name, "bone");
            readCurve(animation, changes["turn"], {CurveTimeline::Kind::Rotate, bone, -1, 1}, 1);
            readCurve(animation, changes["move"], {CurveTimeline::Kind::Move, bone, -1, 2}, _scale);
            readCurve(animation, changes["scale"], {CurveTimeline::Kind::Scale, bone, -1, 2}, 1);
        }
        for (const auto& [name, changes] : value["slots"].asObject()) {
            const int slot = find(_data->slots, name, "slot");
            readShows(animation, changes["shows"], slot);
            readCurve(animation, changes["color"], {CurveTimeline::Kind::Color, slot, -1, 4}, 1);
            for (const auto& [attachment, keys] : changes["bend"].asObject())
                readBend(animation, keys, slot, attachment);
        }
        readOrder(animation, value["order"]);
        readEvents(animation, value["events"]);
        animation.duration = float(value["duration"].asNumber(animation.duration));
        _data->animations.push_back(std::move(animation));
    }

    /// Keyframes go forward in time; the last one ends the animation, unless it has a duration of its own.
    static float readTime(Animation& animation, const json::Value& key, const std::vector<float>& before) {
        const float time = float(key[0].asNumber());
        if (time < (before.empty() ? 0 : before.back())) fail(animation.name, ": keyframes must go forward in time");
        animation.duration = std::max(animation.duration, time);
        return time;
    }

    /// A keyframe is its time, its numbers or a colour, and perhaps an easing.
    static void readCurve(Animation& animation, const json::Value& keys, CurveTimeline timeline, float scale) {
        for (const auto& key : keys.asList()) {
            timeline.times.push_back(readTime(animation, key, timeline.times));
            size_t read = 1;
            if (timeline.kind == CurveTimeline::Kind::Color) {
                const engine::Color4F value = color(key[read++]);
                timeline.values.insert(timeline.values.end(), {value.r, value.g, value.b, value.a});
            } else {
                for (; read <= timeline.width; ++read) {
                    if (!key[read].isNumber())
                        fail(animation.name, ": a keyframe lacks one of its ", std::to_string(timeline.width),
                             " numbers");
                    timeline.values.push_back(float(key[read].asNumber()) * scale);
                }
            }
            const std::string& easing = key[read].asText();
            timeline.easings.push_back(easing == "step"     ? Easing::Step
                                       : easing == "smooth" ? Easing::Smooth
                                                            : Easing::Linear);
            if (timeline.easings.back() == Easing::Linear && !key[read].isNull())
                fail(animation.name, ": a keyframe ends in \"smooth\", \"step\" or its numbers");
        }
        if (!timeline.times.empty()) animation.curves.push_back(std::move(timeline));
    }

    void readBend(Animation& animation, const json::Value& keys, int slot, const std::string& name) {
        const int number = attachmentNumber(name);
        for (const auto& skin : _data->skins) {
            const auto found = skin.attachments.find({slot, number});
            if (found == skin.attachments.end()) continue;
            const size_t width = 2 * found->second.vertices.size();
            return readCurve(animation, keys, {CurveTimeline::Kind::Bend, slot, number, width}, _scale);
        }
        fail(animation.name, ": there is no picture \"", name, "\" to bend");
    }

    void readShows(Animation& animation, const json::Value& keys, int slot) {
        AttachmentTimeline timeline{slot, {}, {}};
        for (const auto& key : keys.asList()) {
            timeline.times.push_back(readTime(animation, key, timeline.times));
            timeline.attachments.push_back(attachmentNumber(key[1].asText()));
        }
        if (!timeline.times.empty()) animation.attachments.push_back(std::move(timeline));
    }

    void readOrder(Animation& animation, const json::Value& keys) const {
        OrderTimeline timeline;
        for (const auto& key : keys.asList()) {
            timeline.times.push_back(readTime(animation, key, timeline.times));
            std::vector<int> order;
            for (const auto& slot : key[1].asList()) order.push_back(find(_data->slots, slot.asText(), "slot"));
            if (!std::is_permutation(order.begin(), order.end(), _data->setupPose.order.begin(),
                                     _data->setupPose.order.end()))
                fail(animation.name, ": an order names each slot once");
            timeline.orders.push_back(std::move(order));
        }
        if (!timeline.times.empty()) animation.orders.push_back(std::move(timeline));
    }

    void readEvents(Animation& animation, const json::Value& keys) const {
        std::vector<float> times;
        for (const auto& key : keys.asList()) {
            times.push_back(readTime(animation, key, times));
            const int event = find(_data->events, key[1].asText(), "event");
            animation.events.push_back({times.back(), &_data->events[size_t(event)]});
        }
    }

    const Atlas* _atlas;
    float _scale;
    engine::RefPtr<SkeletonData> _data = engine::make<SkeletonData>();
    std::map<std::string, int> _attachmentNames;
};

}  // namespace

engine::RefPtr<SkeletonData> readSkeleton(const json::Value& document, const Atlas* atlas, float scale) {
    return Reader(atlas, scale).read(document);
}

}  // namespace skeleton
