#pragma once

#include "engine/pictures/Texture.h"
#include "engine/values/Color.h"

namespace engine {

/// Something that is drawn with a blend function.
class Blended {
public:
    virtual ~Blended() = default;
    virtual BlendFunc getBlendFunc() const = 0;
    virtual void setBlendFunc(BlendFunc blend) = 0;
};

/// Something that shows a texture.
class Textured : public Blended {
public:
    virtual Texture* getTexture() const = 0;
    virtual void setTexture(Texture* texture) = 0;
};

}  // namespace engine
