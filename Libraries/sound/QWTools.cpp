#include "sound/QWTools.h"

#include <algorithm>

namespace qw::QWTools {

std::string removeExtension(std::string_view path) {
    return std::string(path.substr(0, path.rfind('.')));
}

std::string removeLastPathComponent(std::string_view path) {
    const size_t slash = path.rfind('/');
    return std::string(slash == path.npos ? "" : path.substr(0, slash));
}

std::string getLastPathComponent(std::string_view path) {
    return std::string(path.substr(path.rfind('/') + 1));  // Without a slash, npos + 1 is 0.
}

void splitString(std::string& text, char separator, std::vector<std::string>& pieces) {
    text.resize(std::min(text.size(), text.find('\r')));
    for (size_t start = 0; start < text.size();) {
        const size_t end = std::min(text.size(), text.find(separator, start));
        if (end > start) pieces.push_back(text.substr(start, end - start));
        start = end + 1;
    }
}

}  // namespace qw::QWTools
