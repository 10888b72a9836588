#pragma once

#include <cstdint>
#include <string>

#include "engine/drawing/GlState.h"
#include "engine/pictures/Image.h"
#include "engine/values/Geometry.h"
#include "engine/values/Ref.h"

namespace engine {

/// A picture in the graphics memory. One point is one pixel.
///
/// A new graphics context has it anew as soon as it is drawn: from its file, or from its pixels, which it keeps when it
/// has none. If the file has gone by then, or has another size, the texture is clear.
class Texture : public Ref {
public:
    /// Filters and wraps as OpenGL ES numbers them.
    struct Parameters {
        uint32_t minFilter = 0x2601, magFilter = 0x2601;  ///< Linear.
        uint32_t wrapS = 0x812F, wrapT = 0x812F;          ///< To the edge.
        bool operator==(const Parameters&) const = default;
    };

    /// Null when the image is empty or too large. `file` is the packaged file that it was read from, if any.
    static Texture* create(const Image& image, std::string_view file = {});
    /// To be drawn into. It keeps nothing. Null when a side is below 1 or too large.
    static Texture* createClear(int width, int height);

    ~Texture() override;

    uint32_t getName() const {
        if (!_name) makeAnew();
        return _name;
    }
    int getPixelsWide() const { return _width; }
    int getPixelsHigh() const { return _height; }
    Size getContentSize() const { return {float(_width), float(_height)}; }
    bool hasPremultipliedAlpha() const { return _premultiplied; }

    /// The file that it came from, or the key that stands for one; empty when there is none.
    const std::string& getPath() const { return _path; }
    void setPath(std::string path) { _path = std::move(path); }

    const Parameters& getParameters() const { return _parameters; }
    void setParameters(const Parameters& parameters);
    bool hasMipmaps() const { return _mipmaps; }
    void generateMipmaps();

    /// Replaces a part, whose top left corner lies at (x, y). It must fit inside, and the texture have no file.
    void update(int x, int y, const Image& part);

private:
    explicit Texture(const Image& image);
    void make(const Image& image) const;
    void makeAnew() const;
    void applyParameters() const;

    mutable gl::Name _name;
    int _width, _height;
    bool _premultiplied, _mipmaps = false;
    Parameters _parameters;
    std::string _path;
    Image _pixels;  ///< Empty for one that comes from its path.
};

}  // namespace engine
