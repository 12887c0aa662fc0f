// The trial of the body: the player clicks scattered items, which move to a row of slots. Three items of a kind
// disappear.

#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Random.h"
#include "engine/assets/AssetValue.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvents.h"
#include "gameCore/character/breakthrough/TrialView.h"

namespace tyrsk {

enum class PhysiqueItemEnum : int32_t { Type1, Type2, Type3, Type4, Type5, Type6, Type7, Type8, EndPos };
/// On the board, moving to a slot, in the slot, and disappearing.
enum class PhysiqueItemState : int32_t { Floated, Flying, Fixed, Reposed };

class PhysiqueItem : public Component {
public:
    /// Shrinks the item and then destroys it, which frees its slot.
    void Vanish();

    Ref<Image> img;
    PhysiqueItemEnum itemEnum{};
    PhysiqueItemState itemState = PhysiqueItemState::Floated;
    Ref<Box> targetBox;

private:
    void OnUpdate() override;
};

COMPONENT(PhysiqueItem, Component) {
    FIELD(img);
}

/// Receives the clicks for all items. So a click also counts if the pointer has slipped from one item to the next.
class PhysiqueBoard : public Component, public ClickHandler {
    void OnPointerClick(const PointerEvent& event) override;
};

COMPONENT(PhysiqueBoard, Component) {}

/// A slot.
class PhysiqueBox : public Component {
public:
    bool HoldsFixed() const { return item && item->itemState == PhysiqueItemState::Fixed; }

    /// The item that is moving to this slot, is in it, or is disappearing from it.
    Ref<PhysiqueItem> item;
};

COMPONENT(PhysiqueBox, Component) {}

class BreakThroughPhysiquePassView : public TrialView {
public:
    void OnItemClicked(PhysiqueItem& item);
    /// Called when an item has arrived in its slot.
    void CheckRepose();

private:
    DECLARED(BreakThroughPhysiquePassView);

    static constexpr int32_t kKinds = int32_t(PhysiqueItemEnum::EndPos), kTriple = 3;
    /// More items would cover the whole board.
    static constexpr int32_t kMostTriples = 100;

    bool OnBeforeOpen(const Any& param) override { return TakeParam(param, BreakThroughEnum::Physique, passData); }
    void SetParams() override;
    void Play(float seconds) override;
    void OnSetback(const dulm::S2C_StartBreakLevel& reply) override {
        ClearBoxs();
        SetTime(float(reply.nTime));
        // If the old time ran out before this reply arrived, the game continues with the new time.
        if (gameState == BTGameState::Over && gameTime > 0 && !items.empty()) gameState = BTGameState::Playing;
    }

    void Scatter(PhysiqueItemEnum kind, int32_t count);
    bool ReposeTriples();
    void ClearBoxs();
    void SetTime(float time);

    Ref<Node> itemRoot, itemTemplate;
    Ref<Label> textCountdown;
    std::vector<Ref<PhysiqueBox>> boxs;
    /// One for each kind of item.
    std::vector<SpritePtr> sprites;
    /// The greatest distance of an item from the board's centre.
    Vec2 itemArea{330, 135};

    PhysiquePassData passData{};
    /// The items that are still on the board.
    std::vector<Ref<PhysiqueItem>> items;
    float gameTime = 0;
};

COMPONENT(BreakThroughPhysiquePassView, TrialView) {
    FIELD(itemRoot, itemTemplate, textCountdown, boxs, sprites, itemArea);
}

void PhysiqueBoard::OnPointerClick(const PointerEvent& event) {
    auto* item = event.hit->Get<PhysiqueItem>();
    if (item) GetNode()->FindInParents<BreakThroughPhysiquePassView>()->OnItemClicked(*item);
}

void PhysiqueItem::OnUpdate() {
    constexpr float flySpeed = 2000;
    if (itemState != PhysiqueItemState::Flying) return;
    Box* box = Box::Of(GetNode());
    const Vec2 way = box->ParentBox()->ScreenToLocal(targetBox->LocalToScreen({})) - box->AnchoredPosition();
    const float step = flySpeed * Time::Delta();
    if (glm::length(way) > step) return box->SetAnchoredPosition(box->AnchoredPosition() + glm::normalize(way) * step);
    itemState = PhysiqueItemState::Fixed;
    GetNode()->SetParent(targetBox->GetNode());
    box->SetAnchoredPosition({});
    GetNode()->FindInParents<BreakThroughPhysiquePassView>()->CheckRepose();
}

void PhysiqueItem::Vanish() {
    if (std::exchange(itemState, PhysiqueItemState::Reposed) == PhysiqueItemState::Reposed) return;
    Tween::Scale(GetNode(), Vec3(0), 0.5f).OnComplete([this] { GetNode()->Destroy(); });
}

void BreakThroughPhysiquePassView::SetParams() {
    SetTime(passData.time);
    for (const auto& slot : boxs) items.push_back(slot->item);
    for (const auto& leftOver : std::exchange(items, {})) {
        if (leftOver) leftOver->GetNode()->Destroy();
    }

    // Each kind except the last gets at least three items. The last kind gets the rest.
    int32_t triples = std::clamp(passData.totalNum / kTriple, 0, kMostTriples);
    for (int32_t kind = 0; kind < kKinds - 1; ++kind) {
        const int32_t share = kind < triples - kKinds ? Random::Range(1, triples + kind - kKinds + 1) : 1;
        Scatter(PhysiqueItemEnum{kind}, share * kTriple);
        triples -= share;
    }
    Scatter(PhysiqueItemEnum::Type8, triples * kTriple);
}

void BreakThroughPhysiquePassView::Scatter(PhysiqueItemEnum kind, int32_t count) {
    for (int32_t i = 0; i < count; ++i) {
        Node* node = itemTemplate->Clone(itemRoot.Get());
        node->SetName(Format("kind{0}", int32_t(kind)));
        Box::Of(node)->SetAnchoredPosition(
            {Random::Range(-itemArea.x, itemArea.x), Random::Range(-itemArea.y, itemArea.y)});
        const auto& item = items.emplace_back(node->Get<PhysiqueItem>());
        item->itemEnum = kind;
        item->img->SetSprite(sprites.at(size_t(kind)));
    }
}

void BreakThroughPhysiquePassView::Play(float seconds) {
    if (gameTime <= 0) EndGame(false);
    gameTime -= seconds;
    ShowSeconds(*textCountdown, gameTime);
}

void BreakThroughPhysiquePassView::SetTime(float time) {
    gameTime = std::max(time - kTrialCountdownSeconds, 0.0f);
    ShowSeconds(*textCountdown, gameTime);
}

void BreakThroughPhysiquePassView::OnItemClicked(PhysiqueItem& item) {
    if (gameState != BTGameState::Playing || item.itemState != PhysiqueItemState::Floated) return;
    const auto free = std::ranges::find_if(boxs, [](const auto& slot) { return !slot->item; });
    if (free == boxs.end()) return Logger::Debug("槽满");
    (*free)->item = &item;
    item.targetBox = Box::Of((*free)->GetNode());
    item.itemState = PhysiqueItemState::Flying;
    item.img->SetHitTarget(false);  // the next click must hit the item below, even before this one has moved away
    std::erase_if(items, [&](const auto& other) { return other.Get() == &item; });
}

void BreakThroughPhysiquePassView::CheckRepose() {
    if (!ReposeTriples() && std::ranges::all_of(boxs, [](const auto& slot) { return slot->HoldsFixed(); })) Report(0);
    if (!items.empty()) return;
    EndGame(true);
    Report(passData.totalNum);
}

bool BreakThroughPhysiquePassView::ReposeTriples() {
    std::array<std::vector<PhysiqueItem*>, kKinds> byKind;
    bool found = false;
    for (const auto& slot : boxs) {
        if (!slot->HoldsFixed()) continue;
        auto& alike = byKind[size_t(slot->item->itemEnum)];
        alike.push_back(slot->item.Get());
        if (alike.size() < kTriple) continue;
        for (PhysiqueItem* item : std::exchange(alike, {})) item->Vanish();
        found = true;
    }
    return found;
}

void BreakThroughPhysiquePassView::ClearBoxs() {
    for (const auto& slot : boxs) {
        if (slot->item) slot->item->Vanish();
    }
}

}  // namespace tyrsk
