#pragma once

#include <cstdint>
#include <string>

#include "engine/values/Geometry.h"
#include "engine/values/Ref.h"

namespace engine {

class Image;

/// A picture in the graphics memory. One point is one pixel.
class Texture : public Ref {
public:
    /// Filters and wraps as OpenGL ES numbers them.
    struct Parameters {
        uint32_t minFilter = 0x2601, magFilter = 0x2601;  ///< Linear.
        uint32_t wrapS = 0x812F, wrapT = 0x812F;          ///< To the edge.
        bool operator==(const Parameters&) const = default;
    };

    /// False, with a line in the log, when the graphics card has no texture of this size.
    static bool fits(int width, int height);
    /// Null when the image is empty or too large.
    static Texture* create(const Image& image);

    ~Texture() override;

    uint32_t getName() const { return _name; }
    int getPixelsWide() const { return _width; }
    int getPixelsHigh() const { return _height; }
    Size getContentSize() const { return {float(_width), float(_height)}; }
    bool hasPremultipliedAlpha() const { return _premultiplied; }

    /// The file that it came from; empty when there is none.
    const std::string& getPath() const { return _path; }
    void setPath(std::string path) { _path = std::move(path); }

    const Parameters& getParameters() const { return _parameters; }
    void setParameters(const Parameters& parameters);
    /// Off draws enlarged pixels as squares.
    void setAntiAliased(bool smooth);
    bool hasMipmaps() const { return _mipmaps; }
    void generateMipmaps();

    /// Replaces a part, whose top left corner lies at (x, y). It must fit inside.
    void update(int x, int y, const Image& part);

private:
    friend class RenderTexture;
    Texture(int width, int height, bool alpha, bool premultiplied, const void* pixels);

    uint32_t _name = 0;
    int _width = 0, _height = 0;
    bool _alpha = true, _premultiplied = true, _mipmaps = false;
    Parameters _parameters;
    std::string _path;
};

}  // namespace engine
