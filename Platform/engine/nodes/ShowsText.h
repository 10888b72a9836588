#pragma once

#include <string>

namespace engine {

/// A node that shows a text, so that steps and tests can read it back from any kind.
class ShowsText {
public:
    virtual ~ShowsText() = default;
    virtual const std::string& getString() const = 0;
};

}  // namespace engine
