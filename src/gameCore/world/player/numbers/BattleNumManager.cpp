#include "gameCore/world/player/numbers/BattleNumManager.h"

#include <algorithm>
#include <cmath>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/assets/AssetValue.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "gameBase/tools/SceneInstance.h"

namespace tyrsk {
namespace {

constexpr size_t kMaxEntries = 1025;
constexpr size_t kDigitCount = 10;

}  // namespace

STRUCT(BattleNumMotion) {
    FIELD(lifeTime, randomOffset, fromPosition, toPosition, xCurve, yCurve, fromScale, toScale, scaleCurve, color);
}

STRUCT(BattleNumManager::BattleNumberConfig) {
    FIELD(numSprite, motion, sprites, numFontSpace);
}

STRUCT(BattleNumManager::BattleHintConfig) {
    FIELD(parry, miss, magicMiss, poisonMiss, absorb, immunity);
}

COMPONENT(BattleNumManager, Graphic) {
    FIELD(enemyTakedDamageConfig, enemyBuffTakedDamageConfig, enemyTakedCritDamageConfig);
    FIELD(friendTakedDamageConfig, friendTakedCritDamageConfig, healNumberConfig);
    FIELD(friendHint, enemyHint, hintMotion);
    FIELD(expNumberConfig, hpNumberConfig, mpNumberConfig, spNumberConfig);
}

BattleNumManager* BattleNumManager::Instance() {
    return SceneInstance<BattleNumManager>::Get();
}

void BattleNumManager::OnCreate() {
    if (Instance()) {
        Logger::Error("BattleNumManager is SingleInstance!");
        GetNode()->Destroy();
        return;
    }
    Graphic::OnCreate();
    SceneInstance<BattleNumManager>::Set(this);
    SetHitTarget(false);
}

void BattleNumManager::ShowExpNumber(int32_t expNum, Vec2 point) {
    AddNumber(expNumberConfig, expNum, point, true, "exNumberConfig");
}

void BattleNumManager::ShowHPNumber(int32_t hpNum, Vec2 point) {
    AddNumber(hpNumberConfig, hpNum, point, true, "HPNumberConfig");
}

void BattleNumManager::ShowMPNumber(int32_t mpNum, Vec2 point) {
    AddNumber(mpNumberConfig, mpNum, point, true, "MPNumberConfig");
}

void BattleNumManager::ShowSkillPoint(int32_t spNum, Vec2 point) {
    AddNumber(spNumberConfig, spNum, point, true, "SPNumberConfig");
}

void BattleNumManager::SplitNumber(int32_t number, std::vector<uint8_t>& digits) {
    digits.clear();
    for (int64_t rest = std::abs(int64_t{number}); rest > 0; rest /= 10) digits.push_back(uint8_t(rest % 10));
}

BattleNumDraw* BattleNumManager::NewEntry(Vec2 point) {
    if (drawList.size() >= kMaxEntries || !std::isfinite(point.x + point.y)) return nullptr;
    return &drawList.emplace_back();
}

void BattleNumManager::AddNumber(const BattleNumberConfig& config, int32_t number, Vec2 point, bool showTips,
                                 std::string_view configName) {
    if (config.sprites.size() < kDigitCount) return Logger::Error("{0} 没有正确设置", configName);
    BattleNumDraw* entry = NewEntry(point);
    if (!entry) return;

    if (showTips && config.numSprite) entry->PushDraw(*config.numSprite, 0);
    SplitNumber(number, numCache);
    for (size_t i = std::min<size_t>(numCache.size(), BattleNumDraw::MAX_DRAW_COUNT); i-- > 0;) {
        const SpritePtr& digit = config.sprites[numCache[i]];
        if (digit && !entry->PushDraw(*digit, config.numFontSpace)) break;
    }
    entry->Init(GetBox()->ScreenToLocal(point), config.motion);
}

void BattleNumManager::AddHint(const SpritePtr& sprite, Vec2 point) {
    BattleNumDraw* entry = sprite ? NewEntry(point) : nullptr;
    if (!entry) return;
    entry->PushDraw(*sprite, 0);
    entry->Init(GetBox()->ScreenToLocal(point), hintMotion);
}

void BattleNumManager::Clear() {
    drawList.clear();
    MarkMeshDirty();
}

void BattleNumManager::OnUpdate() {
    if (drawList.empty()) return;
    const double now = Time::RealPrecise();
    size_t kept = 0;
    for (BattleNumDraw& entry : drawList) {
        if (!entry.DoUpdate(now)) drawList[kept++] = entry;
    }
    drawList.resize(kept);
    MarkMeshDirty();
}

void BattleNumManager::BuildMesh(UiMesh& mesh) {
    for (const BattleNumDraw& entry : drawList) entry.OnDraw(mesh);
}

}  // namespace tyrsk
