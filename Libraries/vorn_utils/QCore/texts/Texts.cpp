#include "vorn_utils/QCore/texts/Texts.h"

namespace vornutils {

namespace {

template <class Result>
std::vector<Result> convertPieces(std::string_view text, std::string_view separator, Result (*convert)(std::string)) {
    std::vector<Result> results;
    for (std::string& piece : parseAsStringList(text, separator)) results.push_back(convert(std::move(piece)));
    return results;
}

std::pair<std::string, std::string> partAtColon(std::string piece) {
    const size_t colon = piece.find(':');
    if (colon == std::string::npos) return {piece, piece};
    return {piece.substr(0, colon), piece.substr(colon + 1)};
}

}  // namespace

void splitString(std::string_view text, std::vector<std::string>& result, std::string_view separator) {
    size_t start = 0;
    for (size_t end; (end = text.find(separator, start)) != text.npos; start = end + separator.size()) {
        result.emplace_back(text.substr(start, end - start));
    }
    if (start < text.size()) result.emplace_back(text.substr(start));
}

std::vector<std::string> parseAsStringList(std::string_view text, std::string_view separator) {
    std::vector<std::string> pieces;
    size_t start = 0;
    for (size_t end; (end = text.find(separator, start)) != text.npos; start = end + separator.size()) {
        pieces.emplace_back(text.substr(start, end - start));
    }
    pieces.emplace_back(text.substr(start));
    return pieces;
}

std::vector<int> parseAsIntList(std::string_view text) {
    return convertPieces<int>(text, ",", [](std::string piece) { return engine::Value(std::move(piece)).asInt(); });
}

std::vector<float> parseAsFloatList(std::string_view text) {
    return convertPieces<float>(text, ",", [](std::string piece) { return engine::Value(std::move(piece)).asFloat(); });
}

std::vector<std::pair<std::string, std::string>> parseAsPairStringList(std::string_view text) {
    return convertPieces(text, ",", partAtColon);
}

std::vector<std::pair<engine::Value, engine::Value>> parseAsPairList(std::string_view text,
                                                                     std::string_view separator) {
    std::vector<std::pair<engine::Value, engine::Value>> pairs;
    for (auto& [left, right] : convertPieces(text, separator, partAtColon)) {
        pairs.emplace_back(std::move(left), std::move(right));
    }
    return pairs;
}

}  // namespace vornutils
