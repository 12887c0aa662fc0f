/*
 * Splits text into lines and lines into words, which the readers then take from the front. The
 * words are views, so the text must outlive the reader.
 */
#include "engine/anim/LineReader.h"

#include <algorithm>

namespace engine {

LineReader::LineReader(std::string_view line) : words(SplitWords(line)) {
    // Drops the first word that begins with # and everything after it. A # inside a word stays.
    words.erase(std::ranges::find_if(words, [](std::string_view word) { return word.starts_with('#'); }), words.end());
}

std::string_view LineReader::Next(std::string_view what) {
    if (AtEnd()) throw ValueError("missing " + std::string(what));
    const std::string_view word = words.front();
    words.erase(words.begin());
    return word;
}

bool LineReader::Take(std::string_view word) {
    if (AtEnd() || words.front() != word) return false;
    words.erase(words.begin());
    return true;
}

std::optional<std::string_view> LineReader::TakeOption(std::string_view name) {
    // Stop at "when", so that a condition such as "length=1" is not taken for an option.
    for (auto word = words.begin(); word != words.end() && *word != "when"; ++word) {
        if (!word->starts_with(name) || !word->substr(name.size()).starts_with('=')) continue;
        const std::string_view value = word->substr(name.size() + 1);
        words.erase(word);
        return value;
    }
    return std::nullopt;
}

std::vector<std::string_view> LineReader::SplitLines(std::string_view text) {
    std::vector<std::string_view> lines;
    // Blank lines are kept, so that line numbers stay right: "a\n\nb" gives three lines, and "a\n"
    // gives one.
    for (size_t start = 0, end = 0; start < text.size(); start = end + 1) {
        end = std::min(text.find('\n', start), text.size());
        lines.push_back(text.substr(start, end - start));
    }
    return lines;
}

void LineReader::Fail(std::string_view file, int line, const char* message) {
    throw zevrin::InvalidDataError(std::string(file) + ":" + std::to_string(line) + ": " + message);
}

}  // namespace engine
