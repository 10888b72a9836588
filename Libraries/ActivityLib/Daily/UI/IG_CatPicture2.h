#pragma once

#include "ActivityLib/Daily/UI/DailyLayer.h"

namespace actlib {

/// A card with the cat's moving head and the days that are left. Its button is for its owner.
class IG_CatPicture2 : public DailyLayer {
public:
    static IG_CatPicture2* create() { return engine::create<IG_CatPicture2>(); }
    static IG_CatPicture2* Layer() { return open<IG_CatPicture2>(configured("IG_CatPicture2")); }

    void onNodeLoaded(engine::Node*, drovik::NodeLoader*) override {
        _button = need<QCoreBtn>("btn_kong");
        _head = need("maoTou");
    }
    void onEnter() override {
        DailyLayer::onEnter();
        showDaysLeft();
        if (_head && _head->getChildrenCount() == 0) addHappyCat(_head, "spine_maoTou");
    }

    QCoreBtn* getBtn2Click() const { return _button; }
    void setCanClick(bool can) { _canClick = can; }

private:
    QCoreBtn* _button = nullptr;
    engine::Node* _head = nullptr;
    bool _canClick = false;
};

using IG_CatPicture2Loader = DailyLoader<IG_CatPicture2>;

}  // namespace actlib
