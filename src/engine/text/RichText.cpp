#include "engine/text/RichText.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <utility>

#include "Zevrin.CoreModule/Utf16.h"

namespace engine {

namespace {

constexpr size_t kLongestTag = 128;
constexpr size_t kDeepestColorNesting = 16;
constexpr float kWidestSpace = 4096;
/// An invisible character. After an angle bracket, it prevents the text from being read as a tag.
constexpr char32_t kWordJoiner = U'\u2060';
constexpr std::string_view kLiteralBracket = "<\u2060";

/// Chosen to be readable on the dark windows and over the map.
constexpr std::pair<std::string_view, uint32_t> kNamedColors[] = {
    {"black", 0x000000ff}, {"blue", 0x5aa2f0ff},  {"cyan", 0x5adfe6ff},   {"gray", 0x93a3a8ff},
    {"green", 0x5fd36bff}, {"grey", 0x93a3a8ff},  {"orange", 0xf5a03cff}, {"purple", 0xb877e8ff},
    {"red", 0xf5574aff},   {"white", 0xffffffff}, {"yellow", 0xf7dc54ff},
};

/// Ignores upper and lower case. `word` must be in lower case.
bool IsWord(std::string_view text, std::string_view word) {
    return std::ranges::equal(text, word,
                              [](char a, char b) { return (a >= 'A' && a <= 'Z' ? a - 'A' + 'a' : a) == b; });
}

template <class T, class... Base>
bool ParseWhole(std::string_view text, T& value, Base... base) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, base...);
    return error == std::errc() && end == text.data() + text.size();
}

uint32_t DoubleDigits(uint32_t rgba) {
    uint32_t result = 0;
    for (int shift = 12; shift >= 0; shift -= 4) result = result << 8 | (rgba >> shift & 0xf) * 0x11;
    return result;
}

std::optional<uint32_t> ParseTagColor(std::string_view value) {
    for (const auto& [name, color] : kNamedColors) {
        if (IsWord(value, name)) return color;
    }
    uint32_t digits = 0;
    if (!value.starts_with('#') || !ParseWhole(value.substr(1), digits, 16)) return std::nullopt;
    switch (value.size() - 1) {
        case 3: return DoubleDigits(digits << 4 | 0xf);
        case 4: return DoubleDigits(digits);
        case 6: return digits << 8 | 0xff;
        case 8: return digits;
        default: return std::nullopt;
    }
}

class Parser {
public:
    Parser(std::string_view source, RichText& result) : source(source), result(result) {}

    void Run(bool tags) {
        while (offset < source.size()) {
            style.begin = static_cast<uint32_t>(offset);
            if (!tags || !ReadTag()) ReadCharacter();
        }
    }

private:
    TextItem& Add(TextItem::Kind kind) {
        TextItem& item = result.items.emplace_back(style);
        item.kind = kind;
        item.end = static_cast<uint32_t>(offset);
        return item;
    }

    void ReadCharacter() {
        const char32_t character = zevrin::NextCodePoint(source, offset);
        if (character != U'\r' && character != kWordJoiner) Add(TextItem::Kind::Character).character = character;
    }

    bool ReadTag() {
        if (source[offset] != '<') return false;
        const std::string_view ahead = source.substr(offset + 1, kLongestTag);
        const size_t length = ahead.find_first_of("<>\n");
        if (length == std::string_view::npos || ahead[length] != '>') return false;

        const std::string_view tag = ahead.substr(0, length);
        const size_t start = std::exchange(offset, offset + length + 2);
        const size_t equals = tag.find('=');
        if (equals == std::string_view::npos ? ApplyBare(tag) : Apply(tag.substr(0, equals), tag.substr(equals + 1))) {
            return true;
        }
        offset = start;
        return false;
    }

    bool ApplyBare(std::string_view name) {
        if (IsWord(name, "u") || IsWord(name, "/u")) {
            style.underline = name.size() == 1;
        } else if (IsWord(name, "/link")) {
            EndLink(offset);
        } else if (IsWord(name, "/color")) {
            style.color = depth > 0 ? outerColors[--depth] : std::nullopt;
        } else {
            return false;
        }
        return true;
    }

    bool Apply(std::string_view name, std::string_view value) {
        if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
        if (IsWord(name, "color")) return PushColor(value);
        if (IsWord(name, "link")) {
            EndLink(style.begin);
            style.link = static_cast<int>(result.links.size());
            result.links.push_back({std::string(value), source.size()});
            return true;
        }
        if (int32_t sprite = 0; IsWord(name, "sprite") && ParseWhole(value, sprite) && sprite >= 0) {
            Add(TextItem::Kind::Sprite).sprite = sprite;
            return true;
        }
        // A negative width would let players draw their text over that of others.
        if (float width = 0; IsWord(name, "space") && ParseWhole(value, width) && width <= kWidestSpace) {
            Add(TextItem::Kind::Space).space = std::max(width, 0.0f);
            return true;
        }
        return false;
    }

    void EndLink(size_t end) {
        if (style.link >= 0) result.links.back().end = end;
        style.link = -1;
    }

    bool PushColor(std::string_view value) {
        const std::optional<uint32_t> color = ParseTagColor(value);
        if (!color) return false;
        // Long texts may leave many tags open. In that case, discard the outermost colour.
        if (depth == outerColors.size()) {
            std::shift_left(outerColors.begin(), outerColors.end(), 1);
            --depth;
        }
        outerColors[depth++] = std::exchange(style.color, color);
        return true;
    }

    std::string_view source;
    RichText& result;
    size_t offset = 0;
    TextItem style;
    std::array<std::optional<uint32_t>, kDeepestColorNesting> outerColors;
    size_t depth = 0;
};

}  // namespace

void RichText::Parse(std::string_view source, bool tags) {
    items.clear();
    links.clear();
    Parser(source, *this).Run(tags);
}

std::string RichText::Plain() const {
    std::string plain;
    for (const TextItem& item : items) {
        if (item.kind == TextItem::Kind::Character) zevrin::AppendUtf8(plain, item.character);
    }
    return plain;
}

std::string AsWritten(std::string text) {
    std::ranges::replace(text, '\n', ' ');  // text after a line break could look like a separate line
    for (size_t at = 0; (at = text.find('<', at)) != std::string::npos; at += kLiteralBracket.size()) {
        text.replace(at, 1, kLiteralBracket);
    }
    return text;
}

}  // namespace engine
