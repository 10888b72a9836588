#pragma once

#include <memory>

namespace Vellora {

/// Counts how often the board was reset, and is gone with its controller. A delayed step takes a token of it along, to
/// learn whether the board that it was meant for is still in play.
class MoveGeneration {
public:
    class Token {
    public:
        bool isCurrent() const {
            const auto count = _count.lock();
            return count && *count == _value;
        }

    private:
        friend class MoveGeneration;
        explicit Token(const std::shared_ptr<int>& count) : _count(count), _value(*count) {}

        std::weak_ptr<const int> _count;
        int _value;
    };

    void advance() { ++*_count; }
    Token token() const { return Token(_count); }

private:
    std::shared_ptr<int> _count = std::make_shared<int>(0);
};

}  // namespace Vellora
