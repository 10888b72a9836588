#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/pictures/Image.h"
#include "engine/pictures/Texture.h"

namespace engine {

/// Keeps the textures that were loaded, by full path or by a key of the caller.
///
/// Look-ups don't retain, so a texture with the count 1 belongs to the cache alone.
class TextureCache {
public:
    static TextureCache& get();

    /// Loads now, unless it is there. Null when the file is missing or no picture.
    Texture* addImage(std::string_view file);

    /// Loads on another thread. `done` comes exactly once, on the main thread in a later frame, with null on failure.
    void addImageAsync(std::string_view file, std::function<void(Texture* texture)> done);

    /// Keeps an image under a key. What is there under that key already is the answer.
    Texture* addImage(const Image& image, std::string_view key);

    /// Keys that are file names are found as loading finds them. Null when there is none.
    Texture* getTextureForKey(std::string_view key) const;

    void removeTextureForKey(std::string_view key);
    void removeTexture(const Texture* texture);
    /// Drops what nobody but the cache holds.
    void removeUnusedTextures();
    void removeAllTextures();

    /// A line for each texture that begins with its key in double quotes and a blank.
    std::string getCachedTextureInfo() const;

private:
    Texture* keep(const Image& image, const std::string& key, bool isFile);

    std::map<std::string, RefPtr<Texture>, std::less<>> _textures;
    unsigned _loads = 0;
};

}  // namespace engine
