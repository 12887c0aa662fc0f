#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace tyrsk {

/// The realms, lowest first. FanRen is level 0, and each later realm has ten levels. For a level above the last realm,
/// GetRankType returns a number that is not in this list.
enum class RankType : int32_t { All = -1, FanRen, LianQi, ZhuJi, JinDan, YuanYing, HuaShen, LianXu };

namespace ActorRankUtil {

inline constexpr int32_t kLevelsPerRank = 10;

constexpr RankType GetRankType(int32_t level) {
    return RankType{level == 0 ? 0 : (level - 1) / kLevelsPerRank + 1};
}

constexpr bool IsOfRank(int32_t level, RankType rank) {
    return rank == RankType::All || rank == GetRankType(level);
}

/// Whether `level` is the last of the ten levels of its realm. A role can leave it only by a breakthrough.
constexpr bool IsPeak(int32_t level) {
    return level > 0 && level % kLevelsPerRank == 0;
}

constexpr std::string_view GetRankDesc(int32_t level) {
    constexpr std::array<std::string_view, 7> kNames{"凡人", "练气", "筑基", "金丹", "元婴", "化神", "练虚"};
    const size_t rank = level < 1 ? 0 : size_t(GetRankType(level));
    return rank < kNames.size() ? kNames[rank] : "";
}

}  // namespace ActorRankUtil
}  // namespace tyrsk
