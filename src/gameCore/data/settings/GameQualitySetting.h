#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The resolution level (0 to 3) and the engine's quality level, both stored in the device's preferences. Here a
/// resolution level is an upper limit: it can only reduce the resolution, and keeps the screen's aspect ratio.
class GameQualitySetting {
public:
    static constexpr int32_t kResolutionLevelCount = 4;

    GameQualitySetting() = delete;

    /// Clamps `lev` to the valid levels. Stores nothing and returns false when it is the current level.
    static bool SetResolutionLevel(int32_t lev, bool apply);
    /// The current level. If none has been set, the level that is closest to the screen's size.
    static int32_t GetResolutionLevel();
    /// Applies the stored level; false when there is none.
    static bool TryLoadResolutionSetting();

    /// Stores the level. Returns false when the engine already uses it.
    static bool SetQualityLevel(int32_t lev, bool apply);
    static int32_t GetQualityLevel();
    /// The level that the client will use after its next start.
    static int32_t GetStoredQualityLevel();
    static bool TryLoadQualitySetting();

    /// Switches to full screen with the size that CalculatePerfectScreenSize returns, unless the screen already has
    /// this size. A negative width or height means the screen's own.
    static void AdjustScreenResolution(int32_t designWidth, int32_t designHeight);
    /// Enlarges the design size to the screen's aspect ratio. Returns the screen's size if the result is not smaller.
    static Vec2 CalculatePerfectScreenSize(float designWidth, float designHeight, float screenWidth,
                                           float screenHeight);
};

/// The resolution levels for the drop-down list on the desktop, stored in the same preference. Here a level is an exact
/// size. Level 0 is the size that the screen had when this class was first used.
class QualitySettingHelper {
public:
    QualitySettingHelper() = delete;

    /// The names of the levels that fit on the desktop.
    static std::vector<std::string> ScreenResolutionName();
    static bool SetResolutionLevel(int32_t lev, bool bFullScreen, bool apply);
    static int32_t GetResolutionLevel();
    /// Returns 0 in full screen, else the level whose size is exactly the window's size, if any.
    static std::optional<int32_t> GetShownResolutionLevel();
    /// Applies level 0 in full screen, and any other level in a window. False when no level is stored.
    static bool TryLoadResolutionSetting();

    static bool SetQualityLevel(int32_t lev, bool apply) { return GameQualitySetting::SetQualityLevel(lev, apply); }
    static int32_t GetQualityLevel() { return GameQualitySetting::GetQualityLevel(); }
    static bool TryLoadQualitySetting() { return GameQualitySetting::TryLoadQualitySetting(); }
};

}  // namespace tyrsk
