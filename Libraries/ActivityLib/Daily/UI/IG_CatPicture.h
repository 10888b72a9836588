#pragma once

#include "ActivityLib/Daily/UI/DailyLayer.h"

namespace actlib {

/// A card of the cat with the days that are left. Once it is told so, a tap on it plays today's level.
class IG_CatPicture : public DailyLayer {
public:
    static IG_CatPicture* create() { return engine::create<IG_CatPicture>(); }
    static IG_CatPicture* Layer() { return open<IG_CatPicture>(configured("IG_CatPicture")); }
    void onNodeLoaded(engine::Node* node, drovik::NodeLoader* loader) override;
    void onEnter() override;

    void setCanClick(bool can) { _canClick = can; }
    void onPlay(QCoreBtn* button, int tag);

private:
    void onTapBeside(QCoreBtn* button, int) { button->ResetButton(); }

    bool _canClick = false;
};

using IG_CatPictureLoader = DailyLoader<IG_CatPicture>;

}  // namespace actlib
