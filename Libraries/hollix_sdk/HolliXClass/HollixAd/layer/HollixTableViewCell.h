#pragma once

#include "engine/widgets/TableView.h"
#include "hollix_sdk/HolliXClass/HollixAd/layer/SceneView.h"

/// One place in the list of further games.
class HollixTableViewCell : public engine::TableViewCell, public house_ads::SceneView {
public:
    static HollixTableViewCell* create() { return engine::create<HollixTableViewCell>(); }
    /// Null when the scene can't be built.
    static HollixTableViewCell* Layer();

    /// Shows the icon of that scene file, if it can be built.
    void setContent(Text iconPath);

    bool onAssignVORNMemberVariable(engine::Ref* target, Text name, engine::Node* node) override;
    void onEnter() override;
    void onExit() override;

private:
    engine::WeakPtr<engine::Node> _nodeIconAd;
};
