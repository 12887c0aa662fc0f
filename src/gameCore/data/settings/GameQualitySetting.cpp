/*
 * Keeps a resolution level and a quality level in the preferences and applies them to the screen.
 * Two singletons hold the same table of sizes but each remembers its own current level:
 * FittedLevels serves GameQualitySetting, which fits a size to the screen's shape, and ExactLevels
 * serves QualitySettingHelper, which uses it as it is. Both write the same preference key. Setting
 * a resolution level stores it first and touches the screen only if the level counts as changed
 * and `apply` is true.
 */
#include "gameCore/data/settings/GameQualitySetting.h"

#include <algorithm>
#include <cmath>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "engine/render/Screen.h"
#include "engine/system/Preferences.h"

namespace tyrsk {
namespace {

constexpr char kResolutionKey[] = "ResolutionLevel";
constexpr char kQualityKey[] = "QualityLevel";
constexpr int32_t kLevelCount = GameQualitySetting::kResolutionLevelCount;
// Marks a missing preference as well as a level not yet determined. Store clamps to 0 to 3, so no
// resolution level can be mistaken for it.
constexpr int32_t kUnknown = -1;

struct Resolution {
    int32_t width;
    int32_t height;
};

class Levels {
public:
    explicit Levels(Resolution first) : ScreenResolutionSettings{{first, {960, 640}, {1280, 720}, {1920, 1080}}} {}

    /// Stores the level. Returns whether it has changed.
    bool Store(int32_t lev) {
        lev = std::clamp(lev, 0, kLevelCount - 1);
        // While the level is unknown, every level counts as changed, so the first Store after the
        // start or after Forget goes through.
        if (lev == CurrentResolutionLevel) return false;
        CurrentResolutionLevel = lev;
        Preferences::SetInt(kResolutionKey, lev);
        return true;
    }

    void Forget() { CurrentResolutionLevel = kUnknown; }

    int32_t Current() {
        // The nearest level is remembered here but not written to the preferences.
        if (CurrentResolutionLevel == kUnknown) CurrentResolutionLevel = NearestToScreen();
        return CurrentResolutionLevel;
    }

    Resolution CurrentSize() { return ScreenResolutionSettings[Current()]; }

    const std::array<Resolution, kLevelCount> ScreenResolutionSettings;

private:
    int32_t NearestToScreen() const {
        const auto distance = [this](int32_t lev) {
            const Resolution size = ScreenResolutionSettings[lev];
            return std::hypot(size.width - Screen::Width(), size.height - Screen::Height());
        };
        int32_t nearest = 0;
        for (int32_t lev = 1; lev < kLevelCount; ++lev) {
            // On a tie the higher level wins. With ExactLevels on a 1280x720 screen, levels 0 and
            // 2 both have distance 0, and the result is 2.
            if (distance(lev) <= distance(nearest)) nearest = lev;
        }
        return nearest;
    }

    int32_t CurrentResolutionLevel = kUnknown;
};

// The size -1 by -1 of level 0 makes AdjustScreenResolution use the screen's own size, so this
// level sets no limit.
struct FittedLevels : Singleton<FittedLevels>, Levels {
    FittedLevels() : Levels({-1, -1}) {}
};

struct ExactLevels : Singleton<ExactLevels>, Levels {
    ExactLevels() : Levels({Screen::Width(), Screen::Height()}) {}
};

}  // namespace

bool GameQualitySetting::SetResolutionLevel(int32_t lev, bool apply) {
    Levels& levels = FittedLevels::Instance();
    if (!levels.Store(lev)) return false;
    if (apply) AdjustScreenResolution(levels.CurrentSize().width, levels.CurrentSize().height);
    return true;
}

int32_t GameQualitySetting::GetResolutionLevel() {
    return FittedLevels::Instance().Current();
}

bool GameQualitySetting::TryLoadResolutionSetting() {
    const int32_t lev = Preferences::GetInt(kResolutionKey, kUnknown);
    // Store clamps a stored level above 3 to 3.
    if (lev >= 0) SetResolutionLevel(lev, true);
    return lev >= 0;
}

bool GameQualitySetting::SetQualityLevel(int32_t lev, bool apply) {
    // Store the level even if it is the current one, because another level may be stored for the next start.
    if (lev != GetStoredQualityLevel()) Preferences::SetInt(kQualityKey, lev);
    // The comparison is with the level that the engine uses now, so the result can be false
    // although the preference has just been changed.
    if (lev == GetQualityLevel()) return false;
    if (apply) Screen::SetQualityLevel(lev);
    return true;
}

int32_t GameQualitySetting::GetQualityLevel() {
    return Screen::QualityLevel();
}

int32_t GameQualitySetting::GetStoredQualityLevel() {
    return Preferences::GetInt(kQualityKey, GetQualityLevel());
}

bool GameQualitySetting::TryLoadQualitySetting() {
    const int32_t lev = Preferences::GetInt(kQualityKey, kUnknown);
    if (lev >= 0) SetQualityLevel(lev, true);
    return lev >= 0;
}

void GameQualitySetting::AdjustScreenResolution(int32_t designWidth, int32_t designHeight) {
    const Vec2 screen = Screen::Size();
    const Vec2 size = CalculatePerfectScreenSize(designWidth < 0 ? screen.x : float(designWidth),
                                                 designHeight < 0 ? screen.y : float(designHeight), screen.x, screen.y);
    if (size != screen) Screen::SetResolution(ToInt(size.x), ToInt(size.y), true);
}

Vec2 GameQualitySetting::CalculatePerfectScreenSize(float designWidth, float designHeight, float screenWidth,
                                                    float screenHeight) {
    // Only the side that is too short for the screen's shape grows. 1280x720 on a 2400x1080 screen
    // becomes 1600x720, and on a 2048x1536 screen 1280x960. `designAspect` is not computed again
    // after the first step, so at most one of the two steps runs.
    const float aspect = screenWidth / screenHeight;
    const float designAspect = designWidth / designHeight;
    // Multiply before dividing. Otherwise rounding makes an exact fit, such as a height of 720 on a 20:9 screen, one
    // pixel too small.
    if (designAspect < aspect) designWidth = std::floor(designHeight * screenWidth / screenHeight);
    if (designAspect > aspect) designHeight = std::floor(designWidth * screenHeight / screenWidth);
    // Both sizes now have the same shape apart from rounding, so comparing the widths is enough.
    // 1920x1080 on a 1280x720 screen gives 1280x720.
    return designWidth < screenWidth ? Vec2(designWidth, designHeight) : Vec2(screenWidth, screenHeight);
}

std::vector<std::string> QualitySettingHelper::ScreenResolutionName() {
    std::vector<std::string> names{"全屏"};
    const Vec2 room = Screen::Room();
    for (int32_t lev = 1; lev < kLevelCount; ++lev) {  // the sizes grow
        const Resolution size = ExactLevels::Instance().ScreenResolutionSettings[lev];
        // Stopping at the first size that does not fit keeps each name's position equal to its
        // level. With room for 1300x700, the list ends after 960x640.
        if (float(size.width) > room.x || float(size.height) > room.y) break;
        names.push_back(Format("{0}x{1}", size.width, size.height));
    }
    return names;
}

bool QualitySettingHelper::SetResolutionLevel(int32_t lev, bool bFullScreen, bool apply) {
    Levels& levels = ExactLevels::Instance();
    // If the player has resized the window, apply the level even if it is the stored one.
    if (apply && GetShownResolutionLevel() != lev) levels.Forget();
    if (!levels.Store(lev)) return false;
    if (apply) Screen::SetResolution(levels.CurrentSize().width, levels.CurrentSize().height, bFullScreen);
    return true;
}

int32_t QualitySettingHelper::GetResolutionLevel() {
    return ExactLevels::Instance().Current();
}

std::optional<int32_t> QualitySettingHelper::GetShownResolutionLevel() {
    if (Screen::IsFullScreen()) return 0;
    for (int32_t lev = 1; lev < kLevelCount; ++lev) {
        const Resolution size = ExactLevels::Instance().ScreenResolutionSettings[lev];
        // Level 0 is not compared here, because it stands for full screen. A window with that size
        // gets no level unless a listed size matches it.
        if (Vec2(size.width, size.height) == Screen::Size()) return lev;
    }
    return std::nullopt;
}

bool QualitySettingHelper::TryLoadResolutionSetting() {
    const int32_t lev = Preferences::GetInt(kResolutionKey, kUnknown);
    if (lev >= 0) SetResolutionLevel(lev, lev == 0, true);
    return lev >= 0;
}

}  // namespace tyrsk
