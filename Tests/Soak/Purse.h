#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/nodes/Node.h"

/// Watches that coins come only as they are shown: each payment must be an amount that stood beside a picture of coins,
/// or the sum of a few.
class Purse {
public:
    /// What lies in it now.
    static int coins();

    /// In every frame. Looks at the screen now and then, and once coins have come.
    void watch();
    /// Remembers the amounts on the screen, before a button is pressed.
    void look();
    /// The payments since the last call that nobody was shown, as "30 20".
    std::string takeUnshown();

private:
    struct Sight {
        base::RefPtr<engine::Node> label;  ///< Lives on, so that no other takes its address.
        int amount = 0;
    };

    bool wasShown(int payment) const;

    std::vector<int> _payments;
    std::map<const void*, Sight> _shown;  ///< By label.
    int _coins = coins(), _framesToLook = 0;
};
