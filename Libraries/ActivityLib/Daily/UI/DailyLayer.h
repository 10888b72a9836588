#pragma once

#include "drovik/loaders/LoaderOf.h"
#include "drovik/loaders/kinds/LayerLoaders.h"
#include "vorn_utils/QCore/scenes/QCoreBtn.h"

namespace actlib {

using vornutils::QCoreBtn;
using vornutils::QCoreLayer;

/// The root of a screen of the daily task. These have no scripts, only named members and timelines.
///
/// A screen whose scene lacks a member that it needs is never handed out, so it uses them without asking.
class DailyLayer : public QCoreLayer {
public:
    bool isWhole() const { return _isWhole; }

protected:
    /// Null when the scene is missing, of another class, or not whole.
    template <class Screen>
    static Screen* open(const std::string& file) {
        auto* screen = dynamic_cast<Screen*>(read(file));
        return screen && screen->isWhole() ? screen : nullptr;
    }
    /// What the file of the rounds names for this class on the day that is played.
    static std::string configured(const std::string& className, const std::string& node = "", int round = -1);

    /// For `onNodeLoaded`. A member that is missing or of another kind is logged.
    template <class Kind = engine::Node>
    Kind* need(const std::string& name) {
        auto* member = getMember<Kind>(name);
        if (!member) miss(name);
        return member;
    }
    void miss(const std::string& name);
    /// Gives a button its handler. Null when there is none.
    template <class Screen>
    QCoreBtn* bindButton(const std::string& name, void (Screen::*handler)(QCoreBtn*, int)) {
        auto* button = getMember<QCoreBtn>(name);
        if (button) button->clickCallback = std::bind_front(handler, static_cast<Screen*>(this));
        return button;
    }
    template <class Screen>
    QCoreBtn* needButton(const std::string& name, void (Screen::*handler)(QCoreBtn*, int)) {
        QCoreBtn* button = bindButton(name, handler);
        if (!button) miss(name);
        return button;
    }

    /// "jieShu_tianShu_1" shows the days that are left, or "jieShu_tianShu_2" when few of them are spare.
    void showDaysLeft();

private:
    static QCoreLayer* read(const std::string& file);

    bool _isWhole = true;
};

template <class Screen>
using DailyLoader = drovik::LoaderOf<Screen, drovik::LayerLoader>;

/// With at most so many days to spare, the screens urge the player on.
constexpr int FewSpareDays = 2;

// ---- Each does nothing when the layer or its member is missing.

void showNumber(const QCoreLayer* layer, const std::string& label, int number);
void showMember(const QCoreLayer* layer, const std::string& member, bool visible);
/// Adds the cat's head of this skeleton, which beams once and then breathes.
void addHappyCat(engine::Node* place, const std::string& skeleton);

}  // namespace actlib
