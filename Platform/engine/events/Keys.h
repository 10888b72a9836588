#pragma once

namespace engine {

/// The keys of a phone. On the desktop, Escape is the back key.
enum class KeyCode { Back, Menu };

/// A key on its way from listener to listener.
class KeyEvent {
public:
    /// Hides it from all who come later.
    void stopPropagation() { _stopped = true; }
    bool isStopped() const { return _stopped; }

private:
    bool _stopped = false;
};

}  // namespace engine
