#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The resolution level (0 to 3) and the engine's quality level, both kept in the device's preferences. A resolution
/// level here is a ceiling: it lowers the screen towards its size and keeps the screen's shape.
class GameQualitySetting {
public:
    static constexpr int32_t kResolutionLevelCount = 4;

    GameQualitySetting() = delete;

    /// The level is clamped. False, and nothing is stored, when it is the current one.
    static bool SetResolutionLevel(int32_t lev, bool apply);
    /// Until one is set, the level nearest to the screen's size.
    static int32_t GetResolutionLevel();
    /// Applies the stored level; false when there is none.
    static bool TryLoadResolutionSetting();

    /// False when the engine is at that level.
    static bool SetQualityLevel(int32_t lev, bool apply);
    static int32_t GetQualityLevel();
    /// The level of the next start.
    static int32_t GetStoredQualityLevel();
    static bool TryLoadQualitySetting();

    /// A negative side stands for the screen's. Goes to full screen when the fitted size is not the present one.
    static void AdjustScreenResolution(int32_t designWidth, int32_t designHeight);
    /// The design size grown to the screen's shape, or the screen's own size if that is no larger.
    static Vec2 CalculatePerfectScreenSize(float designWidth, float designHeight, float screenWidth,
                                           float screenHeight);
};

/// The same levels under the same keys, for the desktop's drop-down: here a level is an exact size, and level 0 is the
/// size that the screen had when this class was first used.
class QualitySettingHelper {
public:
    QualitySettingHelper() = delete;

    /// Of the levels that the desktop has room for.
    static std::vector<std::string> ScreenResolutionName();
    static bool SetResolutionLevel(int32_t lev, bool bFullScreen, bool apply);
    static int32_t GetResolutionLevel();
    /// The level that the screen is at, if it is at any.
    static std::optional<int32_t> GetShownResolutionLevel();
    /// Only level 0 is applied in full screen.
    static bool TryLoadResolutionSetting();

    static bool SetQualityLevel(int32_t lev, bool apply) { return GameQualitySetting::SetQualityLevel(lev, apply); }
    static int32_t GetQualityLevel() { return GameQualitySetting::GetQualityLevel(); }
    static bool TryLoadQualitySetting() { return GameQualitySetting::TryLoadQualitySetting(); }
};

}  // namespace tyrsk
