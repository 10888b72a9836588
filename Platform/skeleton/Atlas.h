#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/pictures/SpriteFrame.h"
#include "engine/values/Ref.h"

namespace skeleton {

/// The pictures of one sheet, for the skeletons that are drawn with them.
class Atlas : public engine::Ref {
public:
    /// The sheet may be any that the engine reads, whatever its ending. Null when it is missing.
    static engine::RefPtr<Atlas> read(std::string_view file);

    /// Null when there is none of that name, with or without ".png".
    engine::SpriteFrame* findRegion(std::string_view name) const;

    /// In the order of their names.
    std::vector<engine::SpriteFrame*> getRegions() const;

    /// Puts each region into the frame cache under its name with ".png", as the newest of that name.
    void createSpriteFrame() const;

private:
    std::set<std::string> _sheet;
};

}  // namespace skeleton
