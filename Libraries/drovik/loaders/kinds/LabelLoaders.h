#pragma once

#include "drovik/loaders/LoaderOf.h"
#include "drovik/loaders/kinds/SpriteLoaders.h"
#include "text/LabelPlus.h"
#include "text/SpriteI18n.h"
#include "text/VornLabel.h"

namespace drovik {

/// What both plain labels know.
class LabelLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class LabelBMFontLoader : public LabelLoader {
public:
    const PropertyTable& getProperties() const override;
    void onHandlePropTypeSeparatorCheck(const PropertyPlace& place, bool on) override;
};

/// Remembers whether the last "fontName" was a file: the size of a label without "fontName" goes the same way.
class LabelTTFLoader : public LabelLoader {
public:
    void onHandlePropTypeFontTTF(const PropertyPlace& place, const std::string& font) override;
    void onHandlePropTypeFloatScale(const PropertyPlace& place, float size) override;

private:
    bool _isFontFile = false;
};

/// The label's layers have colours of their own; "color" is none of its properties.
class VornLabelLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
    void onHandlePropTypeColor3(const PropertyPlace& place, engine::Color3B color) override;
};

class LabelPlusLoader : public LoaderOf<LabelPlus, NodeLoader> {
public:
    const PropertyTable& getProperties() const override;
};

class SpriteI18nLoader : public LoaderOf<SpriteI18n, SpriteLoader> {
public:
    const PropertyTable& getProperties() const override;
};

}  // namespace drovik
