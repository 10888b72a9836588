#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "scenes/SceneText.h"

namespace scenes {

/// What a scene may refer to: the other scenes and the pictures of the content. Everything found is noted, so that the
/// scene is built again when it changes.
class Content {
public:
    virtual ~Content() = default;

    /// The scene of this path, without extension. Null when there is none or when it can't be read.
    virtual const SceneText* findScene(const std::string& path) = 0;
    virtual bool hasFile(const std::string& file) = 0;
    virtual bool hasPicture(const std::string& file) = 0;
    virtual bool hasFrame(const std::string& sheet, const std::string& frame) = 0;
    /// Whether a language file has this key.
    virtual bool hasText(const std::string& file, const std::string& key) = 0;
};

/// The sources below a folder "Content". The first folder of a source's path is not part of its name.
class ContentFolder : public Content {
public:
    explicit ContentFolder(std::string root) : _root(std::move(root)) {}

    const SceneText* findScene(const std::string& path) override;
    bool hasFile(const std::string& file) override { return use(file).has_value(); }
    bool hasPicture(const std::string& file) override;
    bool hasFrame(const std::string& sheet, const std::string& frame) override;
    bool hasText(const std::string& file, const std::string& key) override;

    const std::set<std::string>& getUsedFiles() const { return _used; }

private:
    /// The path of the file that has this name below one of the folders.
    std::optional<std::string> use(const std::string& name);
    std::optional<std::string> read(const std::string& name);
    bool usePicture(const std::string& name);

    std::string _root;
    std::set<std::string> _used;
    std::map<std::string, std::unique_ptr<SceneText>> _scenes;
};

}  // namespace scenes
