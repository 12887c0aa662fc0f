/*
 * Owns the settings record in play and the record of defaults, both in one singleton. The
 * configuration receiver passes its text to LoadConfig on the defaults, and SetByOther carries
 * settings from one record to another.
 */
#include "Zevrin.CoreModule/DataCore/Json.h"
#include "Zevrin.CoreModule/DataCore/Reflect.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "engine/system/Platform.h"
#include "gameConfigs/ConfigsLoader.h"
#include "gameCore/data/settings/PlayerSetting.h"

REFLECT(tyrsk::PlayerSettingValues);

namespace tyrsk {
namespace {

constexpr uint8_t kDesktopShadowLevel = 3;

struct Records : Singleton<Records> {
    PlayerSetting inPlay;
    PlayerSetting defaults;
};

const ConfigFileReceiver kReceiver(ConfigFile::DefaultPlayerSetting, [](std::string_view text) {
    PlayerSetting::DefaultPlayerSetting().LoadConfig(text);
});

}  // namespace

PlayerSetting& PlayerSetting::Instance() {
    return Records::Instance().inPlay;
}

PlayerSetting& PlayerSetting::DefaultPlayerSetting() {
    return Records::Instance().defaults;
}

PlayerSetting::PlayerSetting() {
    if (Platform::IsWindows()) realTimeShadowLevel = kDesktopShadowLevel;
}

void PlayerSetting::LoadConfig(std::string_view text) {
    if (text.empty()) return;
    // Works on a copy, so a text that is rejected for its scheme leaves the record as it was.
    PlayerSettingValues values = *this;
    JsonHelper::Overwrite(text, values);
    if (!IsScheme(values.caseIdx)) throw FormatError("caseIdx: there is no such scheme");
    PlayerSettingValues::operator=(std::move(values));
}

void PlayerSetting::SetByOther(const PlayerSetting& other) {
    // Starts from the other record, then puts back what this one must keep: its versions, the
    // hot-fix selections and the joystick choice. The two lists can be moved out because the
    // assignment below fills them again.
    PlayerSettingValues values = other;
    values.currDataVersion = currDataVersion;
    values.saveDataVersion = saveDataVersion;
    values.selectQualityData = std::move(selectQualityData);
    values.selectLevelData = std::move(selectLevelData);
    values.selectPetData = selectPetData;
    values.selectGemData = selectGemData;
    values.enableFloatingPlayerMoveJoyStick = enableFloatingPlayerMoveJoyStick;
    PlayerSettingValues::operator=(std::move(values));
    // Copied separately, since it is not part of PlayerSettingValues.
    variables = other.variables;
    autoDevour.clear();
}

}  // namespace tyrsk
