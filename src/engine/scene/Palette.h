#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Math.h"

namespace engine {

/// The named colours: "white", "black" and "clear", and those that the theme adds.
class Palette : public zevrin::Singleton<Palette> {
public:
    void Set(std::string name, Color color) { colors[std::move(name)] = color; }
    std::optional<Color> Find(std::string_view name) const {
        const auto found = colors.find(name);
        return found == colors.end() ? std::nullopt : std::optional(found->second);
    }

private:
    std::map<std::string, Color, std::less<>> colors{
        {"white", Color::kWhite}, {"black", Color::kBlack}, {"clear", Color::kClear}};
};

}  // namespace engine
