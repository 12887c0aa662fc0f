#include "gameCore/world/scene/texts/GameSceneText.h"

#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Box.h"
#include "engine/ui/BoxGroup.h"
#include "engine/ui/Label.h"
#include "gameBase/tools/SceneInstance.h"

namespace tyrsk {
namespace {

/// The last part of a text's lifetime, in which it fades.
constexpr float kFadeShare = 0.35f;

GameSceneText* FreeOrNew(Node* layer, const GameSceneText* pattern) {
    for (int i = layer->ChildCount() - 1; i >= 0; --i) {
        const Node* child = layer->Child(i);
        if (child->IsActive() || child->IsDormant()) continue;
        if (auto* text = child->Get<GameSceneText>()) return text;
    }
    return pattern ? pattern->GetNode()->Clone(layer)->Get<GameSceneText>() : nullptr;
}

}  // namespace

COMPONENT(GameSceneText, Component) {
    FIELD(mText, seconds, rise);
}

COMPONENT(GameSceneTextPool, Component) {
    FIELD(skillTrans);
    OPTIONAL(normalTextTemplate, skillTextTemplate);
}

void GameSceneText::Show(float pos_x, float pos_y, std::string_view str) {
    SetNameText(str);
    start = {pos_x, pos_y};
    age = 0;
    Place(0);
    SetActive(true);
}

void GameSceneText::SetNameText(std::string_view nameStr) {
    mText->SetText(nameStr);
}

void GameSceneText::SetNameTextFontColorSize(const Color& colour, int fontSize) {
    mText->SetColor(colour);
    mText->SetFontSize(float(fontSize));
}

void GameSceneText::OnUpdate() {
    age += Time::Delta();
    if (age >= seconds) return Hide();
    Place(age / seconds);
}

void GameSceneText::Place(float progress) {
    const float slowing = progress * (2 - progress);
    GetNode()->Require<Box>()->SetAnchoredPosition(start + Vec2(0, rise * slowing));
    GetNode()->GetOrAdd<BoxGroup>()->alpha = Clamp01((1 - progress) / kFadeShare);
}

GameSceneTextPool* GameSceneTextPool::Instance() {
    return SceneInstance<GameSceneTextPool>::Get();
}

void GameSceneTextPool::OnCreate() {
    SceneInstance<GameSceneTextPool>::Set(this);
}

GameSceneText* GameSceneTextPool::Aquire() {
    return FreeOrNew(GetNode(), normalTextTemplate.Get());
}

GameSceneText* GameSceneTextPool::AquireSkillText() {
    return FreeOrNew(&*skillTrans, skillTextTemplate.Get());
}

void GameSceneTextPool::ShowText(float scr_pos_x, float scr_pos_y, std::string_view str) {
    ShowAt(Aquire(), {scr_pos_x, scr_pos_y}, str);
}

void GameSceneTextPool::ShowSkillText(float scr_pos_x, float scr_pos_y, std::string_view str) {
    ShowAt(AquireSkillText(), {scr_pos_x, scr_pos_y}, str);
}

void GameSceneTextPool::ShowAt(GameSceneText* text, Vec2 screenPoint, std::string_view str) const {
    if (!text) return;
    const Vec2 local = GetNode()->Require<Box>()->ScreenToLocal(screenPoint);
    text->Show(local.x, local.y, str);
}

}  // namespace tyrsk
