#include "deruvo/data/Outside.h"

#include "base/SafeFile.h"

namespace Vellora {

namespace {

std::unique_ptr<Outside>& current() {
    static auto outside = std::make_unique<Outside>();
    return outside;
}

}  // namespace

Outside::Outside(std::vector<std::string> searchPaths, std::string writablePath)
    : _searchPaths(std::move(searchPaths)), _writablePath(std::move(writablePath)) {}

Outside& Outside::get() {
    return *current();
}

std::unique_ptr<Outside> Outside::install(std::unique_ptr<Outside> outside) {
    if (!outside) outside = std::make_unique<Outside>();
    return std::exchange(current(), std::move(outside));
}

std::optional<std::string> Outside::readFile(const std::string& name) const {
    if (name.starts_with("/")) return base::readFile(name);
    for (const auto& folder : _searchPaths)
        if (auto text = base::readFile(folder + "/" + name)) return text;
    return std::nullopt;
}

std::vector<std::string> Outside::getSearchPaths() const {
    return _searchPaths;
}

void Outside::addSearchPath(const std::string& folder) {
    _searchPaths.insert(_searchPaths.begin(), folder);
}

std::string Outside::getWritablePath() const {
    return _writablePath;
}

std::string Outside::getSetting(const std::string& key) const {
    const auto found = _settings.find(key);
    return found == _settings.end() ? std::string() : found->second;
}

void Outside::setSetting(const std::string& key, const std::string& text) {
    _settings[key] = text;
}

void Outside::loadSheet(const std::string&) {}

void Outside::loadSheetLater(const std::string&, std::function<void()> done) {
    if (done) done();
}

void Outside::playSound(const std::string&) {}

}  // namespace Vellora
