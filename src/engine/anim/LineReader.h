#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Values.h"

namespace engine {

/// Reads the words of one line of a skeleton or animator file, from left to right. Errors throw ValueError.
class LineReader {
public:
    /// A word that begins with # starts a comment.
    explicit LineReader(std::string_view line);

    /// Calls `read` for each line that is neither blank nor a comment. A ValueError from `read`, or a word that it
    /// leaves unread, becomes an InvalidDataError with the file and line.
    template <class Read>
    static void ForEachLine(std::string_view text, std::string_view file, Read read) {
        int number = 0;
        for (const std::string_view line : SplitLines(text)) {
            ++number;
            try {
                LineReader reader(line);
                if (!reader.AtEnd()) read(reader);
                if (!reader.AtEnd()) throw ValueError("unexpected '" + std::string(reader.words.front()) + "'");
            } catch (const ValueError& error) {
                Fail(file, number, error.what());
            }
        }
    }

    bool AtEnd() const { return words.empty(); }
    /// Removes and returns the next word. Throws when there is none; `what` describes the missing word in the message.
    std::string_view Next(std::string_view what);
    /// If the next word is `word`, removes it and returns true.
    bool Take(std::string_view word);
    /// Removes `name=value` from anywhere before the word "when", and returns the value.
    std::optional<std::string_view> TakeOption(std::string_view name);
    template <class T>
    void TakeOption(std::string_view name, T& value) {
        if (const auto text = TakeOption(name)) ParseValue(*text, value);
    }

private:
    static std::vector<std::string_view> SplitLines(std::string_view text);
    [[noreturn]] static void Fail(std::string_view file, int line, const char* message);

    std::vector<std::string_view> words;
};

template <class Items, class Name>
int IndexByName(const Items& items, const Name& name) {
    for (size_t i = 0; i < items.size(); ++i) {
        if (items[i].name == name) return int(i);
    }
    return -1;
}

/// Returns the index of the item with this name. Throws ValueError when there is none; `what` names the kind of item in
/// the message.
template <class Items>
size_t RequireKnown(const Items& items, std::string_view name, const char* what) {
    const int index = IndexByName(items, name);
    if (index < 0) throw ValueError(std::string("unknown ") + what + " '" + std::string(name) + "'");
    return size_t(index);
}

/// Returns the name. Throws ValueError when an item already has it.
template <class Items>
std::string RequireNew(const Items& items, std::string_view name) {
    if (IndexByName(items, name) >= 0) throw ValueError("'" + std::string(name) + "' is declared twice");
    return std::string(name);
}

}  // namespace engine
