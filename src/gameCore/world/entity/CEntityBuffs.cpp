#include <algorithm>
#include <ranges>

#include "gameBase/tools/LeadingInts.h"
#include "gameConfigs/tables/BuffTmpl.h"
#include "gameCore/data/GameBuffData.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/entity/effects/GameEffectManager.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/texts/GameSceneText.h"
#include "gameCore/world/scene/tilemap/GameTilemap.h"

namespace tyrsk {
namespace {

using config::BuffTmpl;

enum VisibleParty : int32_t { kEveryUnit, kPlayerOnly, kOthersOnly };

constexpr int32_t kWalkThroughEffect = 4;
constexpr float kSeeThroughAlpha = 0.4f;

std::shared_ptr<GameBuffData> Started(const tagBuffMsgInfo& buff) {
    return std::make_shared<GameBuffData>(buff, BuffTmpl::Find(buff.dwBuffTypeID));
}

Color Brightest(const Color& a, const Color& b) {
    return {std::max(a.r, b.r), std::max(a.g, b.g), std::max(a.b, b.b), std::max(a.a, b.a)};
}

}  // namespace

void CEntity::PlayBuffEffectIfVisible(const BuffTmpl& tmpl, float duration) {
    if (tmpl.visibleParty == kEveryUnit || tmpl.visibleParty == (IsPlayerActor() ? kPlayerOnly : kOthersOnly)) {
        GameEffectManager::Instance().PlayBuffEffect(&tmpl, duration, this);
    }
}

void CEntity::InitBuffList(std::span<const tagBuffMsgInfo> data) {
    buffList.clear();
    for (const tagBuffMsgInfo& buff : std::views::reverse(data)) {
        buffList.push_back(Started(buff));
        if (const BuffTmpl* tmpl = buffList.back()->tmpl) {
            PlayBuffEffectIfVisible(*tmpl, float(buff.nPersistTimeLeft));
            RefreshIgnoreBlockState(tmpl->buffSpecialEffect, {}, true);
        }
    }
    inAlphaZone = IsAlphaAt(Position());
    RefreshBuffShow();
}

void CEntity::AddBuff(const tagBuffMsgInfo& buff) {
    if (const BuffTmpl* tmpl = BuffTmpl::Find(buff.dwBuffTypeID)) {
        PlaySound(tmpl->buffBeginAudio);
        PlayBriefEffect(tmpl->buffBeginEffectId);
        PlayBuffEffectIfVisible(*tmpl, float(buff.nPersistTimeLeft));
        if (GameSceneTextPool* texts = GameSceneTextPool::Instance(); texts && !hidden && !tmpl->buffTest.empty()) {
            const Vec2 point = GetScreenPosition(damagePositionOffset);
            texts->ShowText(point.x, point.y, tmpl->buffTest);
        }
        RefreshIgnoreBlockState(tmpl->buffSpecialEffect, {}, true);
    }
    buffList.push_back(Started(buff));
    RefreshBuffShow();
}

void CEntity::RemoveBuff(int32_t buffTmplId) {
    GameEffectManager::Instance().StopPlayBuffEffect(buffTmplId, this);
    const BuffTmpl* tmpl = BuffTmpl::Find(buffTmplId);
    if (!tmpl) return;
    if (std::erase_if(buffList, [&](const auto& buff) { return buff->buffID == buffTmplId; }) == 0) return;

    PlayBriefEffect(tmpl->buffEndEffectId);
    PlaySound(tmpl->buffEndAudio);
    RefreshBuffShow();
    RefreshIgnoreBlockState(tmpl->buffSpecialEffect, {}, false);
}

void CEntity::UpdateBuff(const tagBuffMsgInfo& buff) {
    GameEffectManager::Instance().UpdateBuffEffectTime(buff.dwBuffTypeID, float(buff.nPersistTimeLeft), this);
    auto newestFirst = std::views::reverse(buffList);
    const auto held = std::ranges::find(newestFirst, buff.dwBuffTypeID, &GameBuffData::buffID);
    if (held != newestFirst.end()) (*held)->Init(buff);
}

void CEntity::ClearBuffList() {
    for (const auto& buff : std::views::reverse(buffList)) {
        GameEffectManager::Instance().StopPlayBuffEffect(buff->buffID, this);
    }
    buffList.clear();
}

bool CEntity::ExistedBuff(int32_t buffGroupId) const {
    return std::ranges::any_of(buffList, [&](const auto& buff) { return buff->Group() == buffGroupId; });
}

void CEntity::RefreshBuffShow() {
    int32_t flags = 0;
    Color tint = Color::kClear;
    for (const auto& buff : buffList) {
        const BuffTmpl* tmpl = buff->tmpl;
        if (!tmpl || tmpl->buffSpecialEffect <= 0) continue;
        tint = Brightest(tint, DecodeParamToColor(tmpl->buffSpecialValue));
        flags |= 1 << (tmpl->buffSpecialEffect % 32);
    }
    if (!(flags & GameAvatar::kShowEffectChangeColor)) tint = Color::kWhite;
    if (inAlphaZone) {
        flags |= GameAvatar::kShowEffectChangeColor;
        if (tint.a == 1) tint.a = kSeeThroughAlpha;
    }
    avatar->ShowBuffEffect(flags, tint);
}

Color CEntity::DecodeParamToColor(std::string_view param) {
    const auto channels = ParseLeadingInts<4>(param);
    if (!channels) return Color::kClear;
    const auto [r, g, b, a] = *channels;
    return {float(r) / 255, float(g) / 255, float(b) / 255, float(a) / 255};
}

void CEntity::RefreshIgnoreBlockState(int32_t buffSpecialEffect, std::string_view, bool bAdd) {
    if (buffSpecialEffect != kWalkThroughEffect) return;
    const auto hasEffect = [](const auto& buff) {
        return buff->tmpl && buff->tmpl->buffSpecialEffect == kWalkThroughEffect;
    };
    if (bAdd || std::ranges::any_of(buffList, hasEffect)) {
        SetLocalState(Constants::LS_IgnoreBlock);
    } else {
        ClearLocalState(Constants::LS_IgnoreBlock);
    }
    SyncWallRule();
}

void CEntity::SyncWallRule() {
    GameTilemap* grid = Grid();
    if (!grid || !IsControlled()) return;
    const bool hasLanded = grid->IsFlownOver() && !IsFly();
    grid->SetIgnoreBlock(GameTilemap::MAP_IGNORE_WALK, dwLocalState & Constants::LS_IgnoreBlock);
    grid->SetIgnoreBlock(GameTilemap::MAP_IGNORE_FLY, IsFly());
    if (hasLanded) Player()->TryResetPath();
}

}  // namespace tyrsk
