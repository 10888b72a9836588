#include "local_storage/spaces/CommitListener.h"

#include <algorithm>
#include <vector>

namespace {

std::vector<CommitListener*>& listeners() {
    static auto* all = new std::vector<CommitListener*>;
    return *all;
}

/// A listener may make and destroy others.
template <class Tell>
void tellEach(Tell tell) {
    for (CommitListener* listener : std::vector(listeners())) {
        if (std::count(listeners().begin(), listeners().end(), listener)) tell(*listener);
    }
}

}  // namespace

CommitListener::CommitListener() {
    listeners().push_back(this);
}
CommitListener::~CommitListener() {
    std::erase(listeners(), this);
}

void CommitListener::tellBefore() {
    tellEach([](CommitListener& listener) { listener.progressWillChange(); });
}

void CommitListener::tellAfter(bool isReplaced) {
    tellEach([=](CommitListener& listener) { listener.progressChanged(isReplaced); });
}
