// Saved games in the cloud. It is the folder of "--cloud FOLDER", or else one of this phone's own: two data folders and
// one cloud folder are two phones of one player.
//
//     cloud=slow    answers after ten seconds
//     cloud=silent  never answers
//     cloud=fail    answers that it has failed, as it does with network=off

#include "base/Clock.h"
#include "host/Phone.h"
#include "host/Snapshot.h"

namespace desktop {

namespace {

using Text = const std::string&;

constexpr double UsualSeconds = 0.5, SlowSeconds = 10;
constexpr char Unreachable[] = "The cloud can't be reached.";

std::string cloudFolder() {
    const std::string folder = Phone::pathArgument("--cloud");
    return folder.empty() ? Phone::get().folder() + "cloud" : folder;
}

/// Does the work on the host's thread, when the cloud would.
void request(std::function<void(bool isReached)> work) {
    base::NamedValues& settings = Phone::get().settings();
    const std::string mood = settings.text("cloud");
    if (mood == "silent") return;
    const bool isReached = mood != "fail" && settings.isOn("network", true);
    Phone::get().later(mood == "slow" ? SlowSeconds : UsualSeconds, std::bind_front(std::move(work), isReached));
}

void answerSave(Text failure, int64_t savedTime, std::optional<Snapshot> conflict = std::nullopt) {
    const bool isConflict = conflict.has_value();
    Snapshot other = std::move(conflict).value_or(Snapshot());
    host::entries().ask(CallNative, "nativeSaveSnapshotResult", failure.empty(), failure, savedTime, isConflict,
                        host::Bytes{std::move(other.data)}, other.description, other.progress, other.time,
                        other.playedTime);
}

/// `snapshot` comes with the time of the last one that this phone knows of.
void save(bool isForced, Text name, Snapshot snapshot, bool isReached) {
    if (!isReached) return answerSave(Unreachable, 0);
    std::optional<Snapshot> there = Snapshot::read(cloudFolder(), name);
    if (there && !isForced && there->time != snapshot.time)
        return answerSave("The cloud holds another save.", 0, std::move(there));
    snapshot.time = std::max(base::clock::wallMilliseconds(), there ? there->time + 1 : 1);
    snapshot.write(cloudFolder(), name) ? answerSave("", snapshot.time) : answerSave("It could not be stored.", 0);
}

void load(Text name, bool isReached) {
    std::optional<Snapshot> there = isReached ? Snapshot::read(cloudFolder(), name) : std::nullopt;
    const std::string failure = there ? "" : isReached ? "The cloud holds no save." : Unreachable;
    Snapshot found = std::move(there).value_or(Snapshot());
    host::entries().ask(CallNative, "nativeLoadSnapshotResult", failure.empty(), failure, name, found.description,
                        found.progress, found.time, host::Bytes{std::move(found.data)});
}

template <bool IsForced>
void requestSave(Text name, Text description, int64_t progress, int64_t time, int64_t played,
                 const host::Bytes& bytes) {
    request(std::bind_front(save, IsForced, name, Snapshot{description, progress, time, played, bytes.data}));
}

void install(Phone& phone) {
    phone.answer(Platform, "saveSnapshot", requestSave<false>);
    phone.answer(Platform, "forceSaveSnapshot", requestSave<true>);
    phone.answer(Platform, "loadDefaultSnapshot", [](Text name) { request(std::bind_front(load, name)); });
    phone.answer(Platform, "showSavedGameUI", [&] {
        phone.show({"Saved games", "They lie in " + cloudFolder() + "."});
    });
}

const Service service("snapshots", install);

}  // namespace

}  // namespace desktop
