#pragma once

#include <array>
#include <span>
#include <string>
#include <string_view>

#include "gameCore/data/ActorAttrType.h"

namespace tyrsk {

/// Reads an attribute from a layout, where it is an enumerator's name or a number.
void ParseValue(std::string_view text, ActorAttrType& type);
/// The enumerator's name, or the number when there is no such enumerator.
std::string NameOf(ActorAttrType type);
/// The numbers of all enumerators, ascending.
std::span<const int64_t> ActorAttrCodes();

/// The names of the realms, and of the levels within a realm.
namespace AttrShowType {
inline constexpr std::array<std::string_view, 7> MainRankName{"凡人", "炼气", "筑基", "金丹", "元婴", "化神", "炼虚"};
inline constexpr std::array<std::string_view, 10> SubRankName{"一", "二", "三", "四", "五",
                                                              "六", "七", "八", "九", "大圆满"};
}  // namespace AttrShowType

}  // namespace tyrsk
