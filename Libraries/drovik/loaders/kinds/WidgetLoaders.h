#pragma once

#include "drovik/loaders/NodeLoader.h"

namespace drovik {

/// What all widgets know.
class WidgetLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override = 0;
    const PropertyTable& getProperties() const override;
};

/// What everything with a cross in a box knows.
class AbstractCheckButtonLoader : public WidgetLoader {
public:
    const PropertyTable& getProperties() const override;
};

class CheckBoxLoader : public AbstractCheckButtonLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class SliderLoader : public WidgetLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
    void onHandlePropTypePercent(const PropertyPlace& place, int percent) override;
};

class VideoPlayerLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

}  // namespace drovik
