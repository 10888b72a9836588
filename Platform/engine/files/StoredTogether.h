#pragma once

namespace engine {

/// While one of these lives, the settings that its thread changes are kept back, and then stored in one step: after a
/// kill all of them are there, or none. For a reward and the mark that it was paid.
///
/// That thread reads them back at once. They may nest; the outermost stores. `flushAndWait` stores what there is so
/// far.
class StoredTogether {
public:
    StoredTogether();
    ~StoredTogether();
    StoredTogether(const StoredTogether&) = delete;
};

}  // namespace engine
