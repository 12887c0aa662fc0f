#pragma once

#include <array>
#include <span>
#include <string>
#include <string_view>

#include "gameCore/data/ActorAttrType.h"

namespace tyrsk {

/// In a layout: an enumerator's name, or a number.
void ParseValue(std::string_view text, ActorAttrType& type);
/// The enumerator's name; the number where there is none.
std::string NameOf(ActorAttrType type);
/// The number of every enumerator, ascending.
std::span<const int64_t> ActorAttrCodes();

/// The words of the realms and of the steps within one.
namespace AttrShowType {
inline constexpr std::array<std::string_view, 7> MainRankName{"凡人", "炼气", "筑基", "金丹", "元婴", "化神", "炼虚"};
inline constexpr std::array<std::string_view, 10> SubRankName{"一", "二", "三", "四", "五",
                                                              "六", "七", "八", "九", "大圆满"};
}  // namespace AttrShowType

}  // namespace tyrsk
