// Makes a bank and its table out of a text of events and the recordings that it names:
// sounds EVENTS.sounds TARGET_FOLDER RECORDING_FOLDER...

#include <cstdio>
#include <filesystem>
#include <set>

#include "base/SafeFile.h"
#include "sound/Bank.h"
#include "sound/Table.h"

namespace {

using Recordings = std::vector<std::pair<std::string, std::string>>;

int fail(const std::string& text) {
    std::fprintf(stderr, "%s\n", text.c_str());
    return 1;
}

std::set<std::string> recordingsOf(const sound::Events& events) {
    using Verb = sound::Deed::Verb;
    std::set<std::string> names;
    for (const sound::Event& event : events.list)
        for (const sound::Deed& deed : event.deeds)
            if (deed.verb == Verb::Play || deed.verb == Verb::Tune || deed.verb == Verb::PlayTune)
                names.insert(deed.names.begin(), deed.names.end());
    return names;
}

std::optional<std::string> readFrom(const std::vector<std::string>& folders, const std::string& name) {
    for (const std::string& folder : folders)
        if (auto bytes = base::readFile(folder + "/" + name)) return bytes;
    return std::nullopt;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) return fail("sounds EVENTS.sounds TARGET_FOLDER RECORDING_FOLDER...");
    const std::filesystem::path source = arguments[1];
    const auto text = base::readFile(source);
    if (!text) return fail(source.string() + " can't be read");
    const sound::Events events = sound::parseEvents(*text);
    if (!events.error.empty()) return fail(source.string() + ": " + events.error);

    Recordings recordings;
    for (const std::string& name : recordingsOf(events)) {
        auto bytes = readFrom({arguments + 3, arguments + count}, name);
        if (!bytes || !sound::Reader::open(sound::Recording(*bytes)))
            return fail(source.string() + ": the recording " + name + " is missing or broken");
        recordings.emplace_back(name, std::move(*bytes));
    }
    const std::string bank = source.stem();
    const std::string target = std::string(arguments[2]) + "/" + bank;
    if (!base::replaceFile(target + ".bnk", sound::packBank(*text, recordings)) ||
        !base::replaceFile(target + ".txt", sound::writeTable(bank, events)))
        return fail(target + " can't be written");
    return 0;
}
