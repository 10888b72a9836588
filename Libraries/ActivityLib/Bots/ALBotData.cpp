/*
 * Turns opponents into one text for storage and back. Colons part the fields and commas part the
 * opponents, so a name must contain neither.
 */
#include "ActivityLib/Bots/ALBotData.h"

#include "base/Numbers.h"
#include "vorn_utils/QCore/texts/Texts.h"

namespace actlib {

std::string writeBots(const std::vector<ALBotData>& bots) {
    std::string text;
    const auto append = [&](int first, int second) {
        text.append(std::to_string(first)).append(":").append(std::to_string(second)).append(":");
    };
    for (const ALBotData& bot : bots) {
        // For example, "Gear:3:12:90:4:," is Gear with picture 3, score 12, and a score of 4 from
        // second 90 on.
        text += bot.name + ":";
        append(bot.pictureId, bot.score);
        for (const auto& [time, score] : bot.progress) append(time, score);
        text += ",";
    }
    return text;
}

std::vector<ALBotData> readBots(std::string_view text) {
    std::vector<ALBotData> bots;
    for (const std::string& piece : vornutils::parseAsStringList(text, ",")) {
        const auto fields = vornutils::parseAsStringList(piece, ":");
        if (fields.size() < 3) continue;
        const auto number = [&](size_t index) { return int(base::leadingInteger(fields[index])); };
        ALBotData& bot = bots.emplace_back(ALBotData{fields[0], number(1), number(2), {}});
        // Pairs begin after name, picture and score. A time without a score, or an empty field
        // left by the closing colon, ends them.
        for (size_t i = 3; i + 1 < fields.size() && !fields[i].empty(); i += 2)
            bot.progress.emplace_back(number(i), number(i + 1));
    }
    return bots;
}

}  // namespace actlib
