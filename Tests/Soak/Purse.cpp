#include "Soak/Purse.h"

#include "base/Numbers.h"
#include "engine/nodes/Scene.h"
#include "engine/nodes/ShowsText.h"
#include "engine/sprites/Sprite.h"
#include "engine/stage/Director.h"
#include "player/Player.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

using engine::Node;

namespace {

constexpr int Often = 10, FramesAfterPayment = 150, MostAtOnce = 4;

bool showsCoins(Node* node) {
    const auto* sprite = dynamic_cast<const engine::Sprite*>(node);
    const engine::SpriteFrame* frame = sprite ? sprite->getSpriteFrame() : nullptr;
    return frame && frame->getName().ends_with("coin.png") && node->isVisibleWithParents();
}

/// "x20", "+20" and "20 / 300".
int amountIn(const std::string& text) {
    return int(base::leadingInteger(text.substr(std::min(text.find_first_of("0123456789"), text.size()))));
}

/// Whether so many of the amounts from `first` on, at most, make up the sum.
bool addsUp(const std::vector<int>& amounts, size_t first, int sum, int most) {
    if (sum == 0) return true;
    if (most == 0) return false;
    for (size_t i = first; i < amounts.size(); ++i)
        if (amounts[i] <= sum && addsUp(amounts, i + 1, sum - amounts[i], most - 1)) return true;
    return false;
}

}  // namespace

int Purse::coins() {
    return WL::currentPlayer->getCoin();
}

void Purse::watch() {
    if (const int now = coins(); now != _coins) {
        const int payment = now - std::exchange(_coins, now);
        if (!wasShown(payment)) _unshown.push_back(payment);
        _framesToLook = FramesAfterPayment;
    }
    if (_framesToLook > 0 && --_framesToLook % Often == 0) look();
}

void Purse::look() {
    const auto noteLabels = [this](Node* node) {
        const auto* label = dynamic_cast<const engine::ShowsText*>(node);
        if (!label || node->getName() == "coinNumber") return;
        const std::string& text = label->getString();
        if (const int amount = amountIn(text); amount > 0) _shown[node] = amount;
        // "11/200": the safe of the month's pass still counts up to what it holds, and pays all of it meanwhile.
        if (node->getName() == "savedCount") _mostInSafe = amountIn(text.substr(text.find('/') + 1));
    };
    vornutils::iterateNode(engine::Director::get().getRunningScene(), [&](Node* node) {
        if (showsCoins(node)) vornutils::iterateNode(node->getParent(), noteLabels);
    });
}

bool Purse::wasShown(int payment) const {
    std::vector<int> amounts;
    for (const auto& [label, amount] : _shown) amounts.push_back(amount);
    return payment > 0 && (payment <= _mostInSafe || addsUp(amounts, 0, payment, MostAtOnce));
}

std::string Purse::takeUnshown() {
    std::string unshown;
    for (const int payment : std::exchange(_unshown, {}))
        if (!wasShown(payment)) unshown += std::to_string(payment) + " ";
    _shown.clear();
    _mostInSafe = 0;
    return unshown;
}
