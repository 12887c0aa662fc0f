#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

/// The elements and kinds of spirit roots.
namespace tyrsk::ReikiRootElement {

/// The names of Wind and Ice are swapped: in the name table and in every window, 6 is ice and 7 is wind.
enum Element : int32_t { Sky, Metal, Wood, Water, Fire, Earth, Wind, Ice, Light };
/// The keys of RoleSpiritRoot.
enum Kind : int32_t {
    SpecialRoot_Sky,
    SingleRoot,
    DoubleRoot,
    TripleRoot,
    QuadrupleRoot,
    QuintupleRoot,
    MaxRootTypeCount
};

inline constexpr std::array<std::string_view, 8> LevelName{"境界1", "境界2", "境界3", "境界4",
                                                           "境界5", "境界6", "境界7", "境界8"};
inline constexpr std::array<std::string_view, 9> ReikiRootName{"天", "金", "木", "水", "火", "土", "冰", "风", "雷"};
inline constexpr std::array<std::string_view, MaxRootTypeCount> ReikiRootTypeName{"天灵根", "单灵根", "双灵根",
                                                                                  "三灵根", "四灵根", "五灵根"};

/// Whether this is one of the five basic elements, and not a special one.
constexpr bool IsBasic(int32_t element) {
    return element >= Metal && element <= Earth;
}

/// "" when there is no such element.
constexpr std::string_view NameOf(int32_t element) {
    return size_t(element) < ReikiRootName.size() ? ReikiRootName[size_t(element)] : "";
}

inline std::string NamesOf(std::span<const int32_t> elements) {
    std::string names;
    for (const int32_t element : elements) names += NameOf(element);
    return names;
}

}  // namespace tyrsk::ReikiRootElement
