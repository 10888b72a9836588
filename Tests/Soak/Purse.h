#pragma once

#include <map>
#include <string>
#include <vector>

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
    bool wasShown(int payment) const;

    std::vector<int> _unshown;          ///< Payments whose amount may still come.
    std::map<const void*, int> _shown;  ///< What each label says now, or said last.
    int _mostInSafe = 0;                ///< Of the month's pass, once it was on the screen.
    int _coins = coins(), _framesToLook = 0;
};
