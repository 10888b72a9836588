/*
 * Plays scripted steps by sending touches, keys and text into the running program and letting the
 * Director draw frames so that it can react. For a file, each line goes through the same dispatch,
 * which picks a verb by name and hands it the numbers or quoted names that follow. Verbs that take
 * a node's name look it up afresh and check that it shows before they act. An empty Result means
 * success, and the first other one ends the file. Added verbs live in one map shared by all Steps
 * objects.
 */
#include "engine/stage/Steps.h"

#include <cmath>
#include <map>

#include <SDL2/SDL.h>

#include "base/Clock.h"
#include "base/SafeFile.h"
#include "base/Utf8.h"
#include "engine/events/EventDispatcher.h"
#include "engine/nodes/Scene.h"
#include "engine/nodes/ShowsText.h"
#include "engine/pictures/Image.h"
#include "engine/stage/Director.h"
#include "engine/stage/StepLine.h"
#include "engine/stage/View.h"
#include "engine/widgets/EditBox.h"

namespace engine {

namespace {

constexpr int Finger = 0, SecondFinger = 1;

std::map<std::string, std::function<Steps::Result(const StepLine&)>> ownVerbs;

void frames(int count) {
    // The ending is checked before each frame, so once the program quits the remaining frames are
    // dropped.
    for (int i = 0; i < count && !Director::get().isEnding(); ++i) Director::get().playFrame();
}

int framesIn(float seconds) {
    // Rounds to the nearest frame: 0.2 seconds at an interval of 1/60 make 12.
    return int(std::lround(seconds / Director::get().getAnimationInterval()));
}

/// Calls `move` with rising parts of the way, the last being 1, and a frame after each.
template <class Move>
void glide(float seconds, Move move) {
    // At least one step, so even a time of 0 reaches part 1. Four steps give 0.25, 0.5, 0.75 and
    // 1.
    const int count = std::max(1, framesIn(seconds));
    for (int i = 1; i <= count; ++i) {
        move(float(i) / count);
        frames(1);
    }
}

/// What the node covers on the screen.
Rect areaOf(const Node& node) {
    // The bounding box is in the parent's space, so the parent converts it. A node without a
    // parent keeps its box as it is.
    const Rect box = node.getBoundingBox();
    return node.getParent() ? node.getParent()->convertToWorldSpace(box) : box;
}

std::string inQuotes(std::string_view text) {
    return "\"" + std::string(text) + "\"";
}

/// The front-most node below `root` with this name, or the nearest to it that isn't shown.
Node* findBelow(const Node& root, std::string_view name, Node*& hidden) {
    const auto& children = root.getChildren();
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        // Children are walked from last to first, and what lies below a child is tried before the
        // child itself. One `hidden` goes through the whole recursion and keeps its first hit,
        // which matters only when no shown node turns up.
        if (Node* found = findBelow(**child, name, hidden)) return found;
        if ((*child)->getName() != name) continue;
        if (Steps::isShown(child->get())) return child->get();
        if (!hidden) hidden = child->get();
    }
    return nullptr;
}

// Each part of the path may lie at any depth below the node found for the part before. The choice
// for a part is final: "panel/close" looks for "close" only below the one "panel" it took. An
// empty path gives the node itself, and a null node stays null.
Node* findPath(Node* node, std::string_view path) {
    while (node && !path.empty()) {
        const std::string_view name = path.substr(0, path.find('/'));
        path.remove_prefix(std::min(path.size(), name.size() + 1));
        Node* hidden = nullptr;
        Node* found = findBelow(*node, name, hidden);
        // Falling back to the hidden node lets `see` tell a node that can't be seen from one that
        // doesn't exist.
        node = found ? found : hidden;
    }
    return node;
}

// Looks at the node itself first, then depth-first through its children, so the name of a button
// also leads to the label inside it.
const ShowsText* textIn(const Node& node) {
    if (const auto* text = dynamic_cast<const ShowsText*>(&node)) return text;
    for (const RefPtr<Node>& child : node.getChildren()) {
        if (const ShowsText* text = textIn(*child)) return text;
    }
    return nullptr;
}

}  // namespace

Node* Steps::find(std::string_view path) {
    // An empty path skips the overlay and so means the running scene.
    Node* inFront = path.empty() ? nullptr : findPath(Director::get().getOverlay(), path);
    return inFront ? inFront : findPath(Director::get().getRunningScene(), path);
}

bool Steps::isShown(const Node* node) {
    if (!node || !node->isRunning() || !node->isVisibleWithParents() || node->getDisplayedOpacity() == 0) return false;
    // Being partly on the screen is enough. Whether other nodes cover this one isn't looked at.
    return Rect({}, Director::get().getVisibleSize()).intersects(areaOf(*node));
}

// ---- Verbs

Steps::Result Steps::wait(float seconds) {
    // With a stepped clock the time becomes a fixed number of frames, however long they take to
    // draw. Otherwise frames run until the real time is over; the loop checks for the ending
    // itself, since `frames` then returns at once and the loop would spin until the deadline.
    if (base::clock::isStepped()) {
        frames(framesIn(seconds));
    } else {
        const double end = base::clock::monotonicSeconds() + seconds;
        while (base::clock::monotonicSeconds() < end && !Director::get().isEnding()) frames(1);
    }
    return {};
}

Steps::Result Steps::tap(Vec2 place) {
    EventDispatcher::get().touchBegan(Finger, place);
    // The finger stays down for three frames, so the program sees the press before the release.
    // The frame after the release lets it answer before the next step.
    frames(3);
    EventDispatcher::get().touchEnded(Finger, place);
    frames(1);
    return {};
}

Steps::Result Steps::tap(std::string_view name) {
    const Result seen = see(name);
    // An empty answer from `see` means that `find` has a node to give, so its result needs no null
    // test. The other verbs that take a name rely on this too.
    return seen.empty() ? tap(areaOf(*find(name)).center()) : seen;
}

Steps::Result Steps::drag(Vec2 from, Vec2 to, float seconds) {
    EventDispatcher::get().touchBegan(Finger, from);
    frames(1);
    glide(seconds, [=](float part) { EventDispatcher::get().touchMoved(Finger, from.lerp(to, part)); });
    EventDispatcher::get().touchEnded(Finger, to);
    frames(1);
    return {};
}

Steps::Result Steps::drag(std::string_view name, Vec2 by, float seconds) {
    const Result seen = see(name);
    if (!seen.empty()) return seen;
    const Node& node = *find(name);
    const Vec2 from = areaOf(node).center();
    // Converting both `by` and the zero point and subtracting removes the node's position but
    // keeps its scale and turn. With the node's origin at (300, 200) and a scale of 2, a `by` of
    // (0, 50) gives (300, 300) - (300, 200), so the finger moves by (0, 100).
    return drag(from, from + node.convertToWorldSpace(by) - node.convertToWorldSpace(Vec2()), seconds);
}

Steps::Result Steps::pinch(Vec2 centre, float fromDistance, float toDistance, float seconds) {
    EventDispatcher& fingers = EventDispatcher::get();
    // The fingers lie level, each half the distance from the centre: from 100 to 400 they start 50
    // to either side and end at 200.
    const Vec2 half(fromDistance / 2, 0), halfAfter(toDistance / 2, 0);
    fingers.touchBegan(Finger, centre - half);
    fingers.touchBegan(SecondFinger, centre + half);
    frames(1);
    glide(seconds, [&](float part) {
        const Vec2 now = half.lerp(halfAfter, part);
        fingers.touchMoved(Finger, centre - now);
        fingers.touchMoved(SecondFinger, centre + now);
    });
    fingers.touchEnded(Finger, centre - halfAfter);
    fingers.touchEnded(SecondFinger, centre + halfAfter);
    frames(1);
    return {};
}

Steps::Result Steps::type(std::string_view text) {
    const auto points = base::toCodePoints(text);
    for (const char32_t point : points.value_or(std::u32string())) {
        // Asked again for each character, because the frame after the last one may have closed the
        // box or made another active. Characters already typed stay when this fails.
        EditBox* box = EditBox::getActive();
        if (!box) return "No edit box listens.";
        std::string key;
        base::appendUtf8(key, point);
        box->insertText(key);
        frames(1);
    }
    return {};
}

Steps::Result Steps::key(std::string_view name) {
    if (name != "back" && name != "menu") return "There is no key " + inQuotes(name) + ".";
    EventDispatcher::get().keyReleased(name == "back" ? KeyCode::Back : KeyCode::Menu);
    frames(1);
    return {};
}

Steps::Result Steps::see(std::string_view name) {
    const Node* node = find(name);
    if (!node) return "There is no " + inQuotes(name) + ".";
    return isShown(node) ? Result() : inQuotes(name) + " can't be seen.";
}

Steps::Result Steps::text(std::string_view name, std::string_view expected) {
    const Result seen = see(name);
    if (!seen.empty()) return seen;
    const ShowsText* shown = textIn(*find(name));
    if (!shown) return inQuotes(name) + " shows no text.";
    if (shown->getString() == expected) return {};
    return inQuotes(name) + " shows " + inQuotes(shown->getString()) + ", not " + inQuotes(expected) + ".";
}

/// Takes no time, so a picture is the same before and after.
Steps::Result Steps::loseContext() {
    if (!Director::get().getView()) return "There is no graphics context.";
    // The window must be read before the context is deleted, since SDL then has no current one.
    // SDL_GL_CreateContext makes the new context current, where View::takeContext looks for it.
    // The input is polled here, without a frame, so that the reset event needn't wait for the next
    // one.
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());
    SDL_GL_CreateContext(window);
    SDL_Event event{.type = SDL_RENDER_DEVICE_RESET};
    SDL_PushEvent(&event);
    Director::get().getView()->pollInput();
    return {};
}

Steps::Result Steps::picture(const std::string& path) {
    const Image image = Director::get().takePicture();
    if (!image) return "There is nothing to take a picture of.";
    return image.savePng(path) ? Result() : "Could not write " + inQuotes(path) + ".";
}

// ---- Files

void Steps::addVerb(const std::string& name, std::function<Result(const StepLine&)> verb) {
    ownVerbs[name] = std::move(verb);
}

Steps::Result Steps::play(std::string_view text) {
    const StepLine line(text);
    const std::string& verb = line.verb();
    // Quotes choose between name and place: tap "5" looks for a node, tap 5 7 touches a point.
    // `place` is worked out for every verb, as missing words simply count as 0.
    const bool named = line.isText(0);
    const Vec2 place(line.number(0), line.number(1));

    if (verb.empty()) return {};
    if (verb == "wait") return wait(line.number(0));
    if (verb == "tap") return named ? tap(line.text(0)) : tap(place);
    if (verb == "drag" && named) {
        // The name takes index 0, so the distance starts at 1 and the time is at 3. Without a
        // name, four numbers come before the time.
        return drag(line.text(0), Vec2(line.number(1), line.number(2)), line.number(3, 0.2f));
    }
    if (verb == "drag") return drag(place, Vec2(line.number(2), line.number(3)), line.number(4, 0.2f));
    if (verb == "pinch") return pinch(place, line.number(2), line.number(3), line.number(4, 0.2f));
    if (verb == "type") return type(line.text(0));
    if (verb == "key") return key(line.text(0));
    if (verb == "see") return see(line.text(0));
    // The parameter `text` hides the method of that name, hence `this->`.
    if (verb == "text") return this->text(line.text(0), line.text(1));
    if (verb == "context") return loseContext();
    if (verb == "picture") return picture(line.text(0));
    // Looked up last, so an added verb can't replace a built-in one.
    if (const auto own = ownVerbs.find(verb); own != ownVerbs.end()) return own->second(line);
    return "There is no step " + inQuotes(verb) + ".";
}

Steps::Result Steps::playFile(const std::string& path) {
    const auto steps = base::readFile(path);
    if (!steps) return "Could not read " + inQuotes(path) + ".";
    frames(1);  // the program enters its first scene
    // A view into `steps`, which must stay alive until the loop ends.
    std::string_view rest = *steps;
    // Blank lines and remarks are counted too, so the number in a failure, such as "a.txt:3: ",
    // matches the file.
    for (int number = 1; !rest.empty(); ++number) {
        const std::string_view line = rest.substr(0, rest.find('\n'));
        rest.remove_prefix(std::min(rest.size(), line.size() + 1));
        const Result result = play(line);
        if (!result.empty()) return path + ":" + std::to_string(number) + ": " + result;
    }
    return {};
}

}  // namespace engine
