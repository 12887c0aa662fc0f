#include "engine/system/TextStore.h"

#include <algorithm>

#include "engine/system/Crypto.h"

namespace engine {
namespace {

std::string Escape(std::string_view text) {
    std::string escaped;
    for (const char& c : text) {
        const bool plain = c != '%' && c != '=' && c != '\n' && c != '\r';
        escaped += plain ? std::string(1, c) : '%' + Crypto::ToHex(zevrin::AsBytes({&c, 1}));
    }
    return escaped;
}

std::string Unescape(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        const auto byte = text[i] == '%' && i + 2 < text.size() ? Crypto::FromHex(text.substr(i + 1, 2)) : std::nullopt;
        plain += byte ? static_cast<char>(byte->front()) : text[i];
        if (byte) i += 2;
    }
    return plain;
}

}  // namespace

TextStore TextStore::Parse(std::string_view text) {
    TextStore store;
    while (!text.empty()) {
        const std::string_view line = text.substr(0, text.find('\n'));
        text.remove_prefix(std::min(line.size() + 1, text.size()));
        const size_t equals = line.find('=');
        if (equals != line.npos) store.Set(Unescape(line.substr(0, equals)), Unescape(line.substr(equals + 1)));
    }
    return store;
}

std::string TextStore::ToText() const {
    std::string text;
    for (const auto& [key, value] : values) text += Escape(key) + '=' + Escape(value) + '\n';
    return text;
}

std::string TextStore::Get(std::string_view key, std::string_view fallback) const {
    const auto entry = values.find(key);
    return entry == values.end() ? std::string(fallback) : entry->second;
}

bool TextStore::Set(std::string_view key, std::string_view value) {
    const auto entry = values.find(key);
    if (entry != values.end() && entry->second == value) return false;
    values[std::string(key)] = value;
    return true;
}

void TextStore::Remove(std::string_view key) {
    values.erase(std::string(key));
}

}  // namespace engine
