#pragma once

#include <string>
#include <vector>

#include "base/Ref.h"
#include "json/Value.h"

namespace gtuser2 {

/// One thing that happened to the player's items or purse. It only reports: nothing is checked or granted here. The
/// records of each kind are numbered from 1, so that one can name those that belong to it.
template <class Amount>
class GTDataChange : public base::Ref {
public:
    static GTDataChange* create(int source, int id, Amount amount, std::vector<int> parts, int first, int second,
                                int level, int dayIndex, int playSeconds, int firstLoginTime);
    /// Null when the text is no JSON.
    static GTDataChange* create(const std::string& text);

    bool init(int source, int id, Amount amount, std::vector<int> parts, int first, int second, int level, int dayIndex,
              int playSeconds, int firstLoginTime);
    bool init(const std::string& text);

    /// With the ids of device and player as they are now.
    json::Object toJson() const;

private:
    static int _newAutoIndex();

    json::Object _numbers;
    Amount _amount = 0;
    std::vector<int> _parts;
};

/// The count of an item has changed by so many.
using GTDataProp = GTDataChange<int>;
/// A product was bought for so much.
using GTDataPurchase = GTDataChange<float>;

}  // namespace gtuser2
