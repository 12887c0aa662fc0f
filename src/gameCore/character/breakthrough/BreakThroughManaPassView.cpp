// The trial of mana: the player catches falling drops with a bar. The bar's middle part gives more points.

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "Zevrin.CoreModule/Random.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvents.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/character/breakthrough/TrialView.h"
#include "gameCore/data/regions/RoleRegion.h"

namespace tyrsk {

/// A part of the bar.
class ManaSliderBlockItem : public Component {
public:
    Box* GetBox() const { return Box::Of(GetNode()); }

    /// 1 for the part that gives more points.
    int32_t weight = 0;
};

COMPONENT(ManaSliderBlockItem, Component) {
    FIELD(weight);
}

/// The bar with which the player catches the falling drops (ManaItem) by dragging it sideways. The layout must anchor
/// the bar and the drops at the centre of the same area, because PartAt compares their positions.
class ManaSliderBlock : public Component, public DragHandler {
public:
    /// `rate` is the middle part's share of the bar's width.
    void SetHighArea(float rate) {
        const float blockWidth = GetBox()->Width();
        const float middle = Clamp01(rate) * blockWidth, side = (blockWidth - middle) / 2;
        mid->GetBox()->SetWidth(middle);
        for (const auto& [part, sign] : {std::pair{left, -1.0f}, {right, 1.0f}}) {
            part->SetActive(rate < 1);
            part->GetBox()->SetWidth(side);
            part->GetBox()->SetAnchoredPosition({sign * (middle + side) / 2, 0});
        }
    }

    /// The part that overlaps a box with this centre and size, or null. Checks the middle part first.
    const ManaSliderBlockItem* PartAt(Vec2 centre, Vec2 size) const {
        for (const auto& part : {mid, left, right}) {
            const Box* box = part->GetBox();
            const Vec2 gap = glm::abs(GetBox()->AnchoredPosition() + box->AnchoredPosition() - centre);
            const Vec2 reach = (box->Size() + size) / 2.0f;
            if (part->GetNode()->IsActive() && gap.x < reach.x && gap.y < reach.y) return part.Get();
        }
        return nullptr;
    }

private:
    DECLARED(ManaSliderBlock);

    Box* GetBox() const { return Box::Of(GetNode()); }
    float LocalX(Vec2 screenPoint) const { return GetBox()->ParentBox()->ScreenToLocal(screenPoint).x; }

    bool DragsAtOnce() const override { return true; }
    void OnBeginDrag(const PointerEvent& event) override {
        downXOffset = LocalX(event.pressPosition) - GetBox()->AnchoredPosition().x;
    }
    void OnDrag(const PointerEvent& event) override {
        const float x = std::clamp(LocalX(event.position) - downXOffset, xLeftLimit, xRightLimit);
        GetBox()->SetAnchoredPosition({x, GetBox()->AnchoredPosition().y});
    }

    Ref<ManaSliderBlockItem> mid, left, right;
    float xLeftLimit = 0, xRightLimit = 0;
    float downXOffset = 0;
};

COMPONENT(ManaSliderBlock, Component) {
    FIELD(mid, left, right, xLeftLimit, xRightLimit);
}

/// A drop.
class ManaItem : public Component {
public:
    Box& GetBox() const { return *Box::Of(GetNode()); }

    /// Moves the drop and returns the part of the bar that it hits, or null. Checks the whole way, because in a slow
    /// frame a drop could jump over the bar.
    const ManaSliderBlockItem* Fall(float distance, const ManaSliderBlock& bar) {
        const Vec2 from = GetBox().AnchoredPosition(), way(0, distance);
        GetBox().SetAnchoredPosition(from - way);
        return bar.PartAt(from - way / 2.0f, GetBox().Size() + way);
    }
};

COMPONENT(ManaItem, Component) {}

class BreakThroughManaPassView : public TrialView {
    DECLARED(BreakThroughManaPassView);

    /// The number of stages. Each stage has the name of an acupoint.
    static constexpr int32_t PASSNUM = 7;

    bool OnBeforeOpen(const Any& param) override { return TakeParam(param, BreakThroughEnum::Mana, manaData); }
    void SetParams() override;
    void Play(float seconds) override;

    void CalculateParams();
    void ReleaseDrop();
    void MoveDrop(ManaItem& drop, float distance);
    void AddScore(int32_t weight);
    void RecycleItem(ManaItem& drop);
    void ShowScore();
    void ShowStage();

    Ref<Image> progrss;
    Ref<Label> textRate, textPassDesc, textResidueNum;
    Ref<ManaSliderBlock> sliderBlock;
    Ref<Box> startLine;
    Ref<Node> itemRoot, itemTemplate;
    /// The height at which a falling drop counts as missed and disappears.
    float botYPos = -200;

    ManaPassData manaData{};
    int32_t totalWater = 0, residueWater = 0;
    float currScore = 0, fullScore = 0;
    /// The points for a drop on the bar's middle part, and on its side parts.
    float highScore = 0, lowScore = 0;
    float instInterval = 0, instTimer = 0, dropSpeed = 0;
    /// The falling drops, and the hidden drops that can be reused.
    std::vector<Ref<ManaItem>> items, pool;
};

COMPONENT(BreakThroughManaPassView, TrialView) {
    FIELD(progrss, textRate, textPassDesc, textResidueNum, sliderBlock, startLine, itemRoot, itemTemplate, botYPos);
}

void BreakThroughManaPassView::SetParams() {
    while (!items.empty()) RecycleItem(*items.back());
    CalculateParams();
    residueWater = totalWater;
    instTimer = instInterval;
    currScore = 0;
    textResidueNum->SetText(Format("{0}滴", residueWater));
    ShowScore();
    ShowStage();
}

void BreakThroughManaPassView::CalculateParams() {
    // The length of the countdown, plus the time that is left after the last drop.
    constexpr float kSpareSeconds = 10;
    totalWater = std::max(manaData.waterNum, 0);
    instInterval = (manaData.time - kSpareSeconds) / float(std::max(totalWater, 1));

    const auto roleInfo = Cache<RoleRegion>().GetRoleData(manaData.roleID);
    const auto* levelUp = roleInfo ? config::RoleLevelUp::Find(roleInfo->nLevel) : nullptr;
    const float purity = roleInfo ? float(AttValue(*roleInfo, ActorAttrType::MpPurity)) * 0.01f : 0.5f;
    fullScore = levelUp ? float(levelUp->needMp) : 300;
    dropSpeed = levelUp ? float(levelUp->dropSpeed) : 200;
    lowScore = levelUp ? float(levelUp->manaSwitching) * 0.5f : 1;
    highScore = levelUp ? lowScore * (purity + 1) : 2;
    sliderBlock->SetHighArea(purity);
    Logger::Debug("要求分数:{0}，时间:{1}，间隔:{2}，midBlock：{3}", fullScore, manaData.time - kTrialCountdownSeconds,
                  instInterval, purity);
}

void BreakThroughManaPassView::Play(float seconds) {
    for (const auto& drop : std::vector(items)) MoveDrop(*drop, dropSpeed * seconds);
    if (residueWater > 0) {
        instTimer -= seconds;
        if (instTimer <= 0) ReleaseDrop();
    } else if (items.empty()) {
        EndGame(currScore >= fullScore);
        Report(ToInt(currScore));
    }
}

void BreakThroughManaPassView::ReleaseDrop() {
    if (pool.empty()) pool.emplace_back(itemTemplate->Clone(itemRoot.Get())->Get<ManaItem>());
    const auto& drop = items.emplace_back(pool.back());
    pool.pop_back();
    const float half = startLine->Width() / 2;
    drop->SetActive(true);
    drop->GetBox().SetAnchoredPosition(startLine->AnchoredPosition() + Vec2(Random::Range(-half, half), 0));
    textResidueNum->SetText(Format("{0}滴", --residueWater));
    instTimer += instInterval;
}

void BreakThroughManaPassView::MoveDrop(ManaItem& drop, float distance) {
    const auto* part = drop.Fall(distance, *sliderBlock);
    if (!part && drop.GetBox().AnchoredPosition().y > botYPos) return;
    if (part) AddScore(part->weight);
    RecycleItem(drop);
    ShowStage();
}

void BreakThroughManaPassView::AddScore(int32_t weight) {
    const float gain = weight == 1 ? highScore : lowScore;
    Logger::Debug("增加分数:{0}", gain);
    currScore += gain;
    ShowScore();
    if (currScore >= fullScore) Report(ToInt(currScore));
}

void BreakThroughManaPassView::RecycleItem(ManaItem& drop) {
    drop.SetActive(false);
    pool.emplace_back(&drop);
    std::erase_if(items, [&](const auto& item) { return item.Get() == &drop; });
}

void BreakThroughManaPassView::ShowScore() {
    const float share = fullScore > 0 ? currScore / fullScore : 0;
    progrss->SetFillAmount(share);
    textRate->SetText(Format("{0:F0}", share * 100));
}

void BreakThroughManaPassView::ShowStage() {
    const int32_t passWaters = totalWater / PASSNUM;
    const auto stage = size_t(passWaters > 0 ? std::min((totalWater - residueWater) / passWaters, PASSNUM - 1) : 0);
    const std::vector<std::string>& names = GAMECFG::Instance().ManaPassAcupoint;
    textPassDesc->SetText(stage < names.size() ? names[stage] : "");
}

}  // namespace tyrsk
