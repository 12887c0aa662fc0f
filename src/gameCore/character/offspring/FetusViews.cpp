// The family's unborn children: the window with their list, and the window about one child.

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/anim/SkeletonGraphic.h"
#include "engine/assets/AssetValue.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "gameBase/UIKit/Countdown.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/net/NetManager.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/character/Calendar.h"
#include "gameCore/character/attributes/ActorAttrLabel.h"
#include "gameCore/data/RealmName.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/FetusRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/items/picker/ItemSelectView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/PooledNameLabel.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/hero/Hero.h"

namespace tyrsk {
namespace {

// The month shown when less than a whole month remains.
constexpr int32_t kPregnancyMonths = 10;

/// Negative when the time of birth has passed.
int32_t SecondsToBirth(const BaseRoleSync& child) {
    return ToInt(ServerTime::Instance().TimeLeft(child.nBirthTime).TotalSeconds());
}

// Both divisions drop the remainder. With 60 seconds to a day and 30 days to a month, 4000 seconds
// are 66 days, or 2 whole months, which gives month 8. Time past the birth is negative and counts
// on beyond 10: -4000 gives month 12. If `secondsToDay` isn't positive, the result is 10.
int32_t MonthOfPregnancy(int32_t secondsLeft) {
    const int32_t secondsToDay = GAMECFG::Instance().secondsToDay;
    return kPregnancyMonths - (secondsToDay > 0 ? secondsLeft / secondsToDay : 0) / kDaysPerMonth;
}

std::string PregnancyText(int32_t secondsLeft) {
    // Only the countdown is held at zero. The month uses the unclamped time.
    return Format("第{0}个月({1})", MonthOfPregnancy(secondsLeft),
                  Countdown::GetShowTimeText(std::max(secondsLeft, 0), Countdown::TimeFormat::HMS));
}

/// Shows no items, because no item has an effect on an unborn child yet.
struct FetusSelectItemCallback : Tracked, ItemSelectView::IFilterCallback {
    std::string GetShowTitle() override { return "选择道具"; }
    bool Match(const std::shared_ptr<GameItemGrid>&) override { return false; }
    void OnSelectItem(const ItemSelectView::Slots*, const ItemSelectView::Counts*) override {}
    bool IsShowSearchBox() override { return true; }
    bool IsShowClassify() override { return true; }
};

}  // namespace

/// The window's parameter is the child's std::shared_ptr<BaseRoleSync>.
class FetusInfoView : public GameView, public FetusRegion::FetusListener {
public:
    static void Show(const std::shared_ptr<BaseRoleSync>& child);

private:
    DECLARED(FetusInfoView);

    /// The figure grows in phases over the last seconds before the birth.
    static constexpr int32_t kGrowthSeconds = 60, kPhaseSeconds = 20;
    // Indexed by growth phase, so it needs kGrowthSeconds / kPhaseSeconds + 1 entries: 60 / 20 + 1
    // = 4.
    static constexpr std::array skeletonAniNames{"act_idle1", "act_idle2", "act_idle3", "act_idle4"};
    // These values are compared with `byBirthOwner` and sent to the server, so their order
    // matters. With kFixed, the player gets no choice.
    enum BirthOwner : uint8_t { kMother, kFather, kFixed };

    void OnCreate() override;
    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override { RefreshInfo(); }
    void OnUpdate() override;
    void UpdateOrAddFetus(const std::shared_ptr<BaseRoleSync>& fetusData) override;
    void RemoveFetus(int32_t dwId) override {
        // The removal of another child leaves the window open.
        if (data && data->dwId == dwId) Close();
    }

    void RefreshInfo();
    void RefreshAttrs();
    void OnFatherToggled(bool isOn) { AskForOwner(isOn, kFather); }
    void OnMotherToggled(bool isOn) { AskForOwner(isOn, kMother); }
    void AskForOwner(bool isOn, BirthOwner owner) const;
    void OnClickBtnMakeBorn();
    // Passes the address of a member, so the callback exists only as long as this view.
    void OnClickBtnUseItem() { ItemSelectView::Show(&selectItemCallback); }

    Ref<Label> textTime;
    Ref<SkeletonGraphic> skeletonAni;
    /// The figure for a person's child, and the figure for a pet's child.
    std::vector<SkeletonDataPtr> skeletonAssets;
    Ref<Node> toggleG;
    /// The toggle for the father, and the toggle for the mother.
    std::vector<Ref<Toggle>> toggles;
    /// Each label's first child node shows the value. The second one covers it.
    std::vector<Ref<ActorAttrLabel>> attrLabs;

    std::shared_ptr<BaseRoleSync> data;
    // -1 equals no real phase, so the next OnUpdate draws the figure and the attributes.
    int32_t currentPhase = -1;
    FetusSelectItemCallback selectItemCallback;
};

// Shows one child with the mother's name and realm, and keeps the time to the birth current on
// each update.
class FetusListItem : public ScrollItemsViewItem {
    DECLARED(FetusListItem);

    void OnItemSourceChanged() override {
        data = ItemSource().As<std::shared_ptr<BaseRoleSync>>();
        // 0 means that the mother isn't known, so there is no id from which to show a name.
        if (data->mother != 0) {
            textName->ShowName(data->mother);
        } else {
            textName->ShowNormalText(PooledNameLabel::kUnknown);
        }
        const std::string realm = RealmName(MothersLevel());
        textRealm->SetText(realm.empty() ? PooledNameLabel::kUnknown : realm);
        // Fills in the time at once, so that a reused item doesn't show the previous child's.
        OnUpdate();
    }
    /// The mother may be another player's role, the leader's spouse. Then her level is known only while she is nearby.
    int32_t MothersLevel() const {
        constexpr int32_t kUnknownLevel = -1;         // 0 is a mortal's level
        if (data->mother == 0) return kUnknownLevel;  // for RoleRegion, 0 means the player's role
        // The family's own record comes first. The unit in the scene is the fallback for a mother
        // outside the family.
        if (const auto own = Cache<RoleRegion>().GetRoleData(data->mother)) return own->nLevel;
        const CEntity* unit = GameScene::FindUnit(data->mother);
        return unit ? unit->level : kUnknownLevel;
    }
    void OnUpdate() override {
        // Updates may come before the item has received its child.
        if (data) textTime->SetText(PregnancyText(SecondsToBirth(*data)));
    }
    void OnClickBtnLook() { FetusInfoView::Show(data); }
    void OnClickBtnMakeBorn() { NetManager::Send(hero::C2S_HeroBirth{data->dwId}); }

    Ref<PooledNameLabel> textName;
    Ref<Label> textRealm, textTime;
    std::shared_ptr<BaseRoleSync> data;
};

COMPONENT(FetusListItem, ScrollItemsViewItem) {
    FIELD(textName, textRealm, textTime);
    HANDLER(OnClickBtnLook, OnClickBtnMakeBorn);
}

// Lists all children in the fetus region. It rebuilds the list on opening and on each change, so
// it keeps no copy that could go stale.
class FetusListView : public GameView, public FetusRegion::FetusListener {
    DECLARED(FetusListView);

    void OnCreate() override {
        ListenOnlyWhileShown();
        Cache<FetusRegion>().AddFetusListener(this);
    }
    void OnOpend() override { LoadItems(); }
    void UpdateOrAddFetus(const std::shared_ptr<BaseRoleSync>&) override { LoadItems(); }
    void RemoveFetus(int32_t) override { LoadItems(); }

    void LoadItems() {
        std::vector<std::shared_ptr<BaseRoleSync>> children;
        // The map's keys aren't needed, because each record carries its own `dwId`.
        for (const auto& [id, child] : Cache<FetusRegion>().Fetuses()) children.push_back(child);
        itemRoot->SetItems(children);
    }

    Ref<CustomListView> itemRoot;
};

COMPONENT(FetusListView, GameView) {
    FIELD(itemRoot);
}

COMPONENT(FetusInfoView, GameView) {
    FIELD(textTime, skeletonAni, skeletonAssets, toggleG, toggles, attrLabs);
    HANDLER(OnFatherToggled, OnMotherToggled, OnClickBtnMakeBorn, OnClickBtnUseItem);
}

void FetusInfoView::Show(const std::shared_ptr<BaseRoleSync>& child) {
    // The parameter must hold exactly a std::shared_ptr<BaseRoleSync>, the type that OnBeforeOpen
    // reads back.
    GameUI::Open("FetusInfoView", child);
}

void FetusInfoView::OnCreate() {
    ListenOnlyWhileShown();
    Cache<FetusRegion>().AddFetusListener(this);
}

bool FetusInfoView::OnBeforeOpen(const Any& param) {
    // Without a usable parameter, the window still opens and keeps the child it had before, if
    // any.
    if (const auto* fetus = param.HasValue() ? ParamAs<std::shared_ptr<BaseRoleSync>>(param) : nullptr) data = *fetus;
    return true;
}

void FetusInfoView::UpdateOrAddFetus(const std::shared_ptr<BaseRoleSync>& fetusData) {
    // The region reports changes to all children, and this window follows only its own.
    if (!data || fetusData->dwId != data->dwId) return;
    // The update may bring a new record, so the pointer is replaced before the redraw.
    data = fetusData;
    RefreshInfo();
}

void FetusInfoView::RefreshInfo() {
    if (!data) return;
    // Resetting the phase must come before OnUpdate. Otherwise a new child in the same phase as
    // the last one would get neither its animation nor its attributes.
    currentPhase = -1;
    // The skeleton has to be in place before OnUpdate starts an animation on it.
    skeletonAni->SetSkeletonData(skeletonAssets.at(IsBeast(*data) ? 1 : 0));
    OnUpdate();
    toggleG->SetActive(data->byBirthOwner != kFixed);
    // Index 0 is the father's toggle and 1 the mother's. kFixed also selects the mother's, but the
    // group is hidden then. A silent change avoids sending the owner back to the server through
    // AskForOwner.
    toggles.at(data->byBirthOwner == kFather ? 0 : 1)->SetOnSilently(true);
}

void FetusInfoView::OnUpdate() {
    if (!data) return;
    const int32_t left = SecondsToBirth(*data);
    // From the time of birth on, a note that the child can be born replaces the countdown.
    textTime->SetText(left > 0 ? PregnancyText(left) : Format("第{0}个月(可出生)", MonthOfPregnancy(left)));
    // With more than 40 seconds left the phase is 0, from 40 it is 1, from 20 it is 2, and at 0 or
    // later it is 3. The clamp keeps the index within `skeletonAniNames`.
    const int32_t phase = (kGrowthSeconds - std::clamp(left, 0, kGrowthSeconds)) / kPhaseSeconds;
    // Stores the new phase and compares the old one in one step. The text changes on each update,
    // but restarting the animation each time would keep it at its beginning.
    if (std::exchange(currentPhase, phase) == phase) return;
    skeletonAni->GetSkeleton().SetAnimation(skeletonAniNames[size_t(phase)], true);
    RefreshAttrs();
}

void FetusInfoView::RefreshAttrs() {
    // The values stay covered in phase 0 and appear once 40 seconds or less remain.
    const bool showDatas = currentPhase > 0;
    ActorAttrLabel::ShowAll(GetNode(), data);
    for (const auto& label : attrLabs) {
        label->GetNode()->Child(0)->SetActive(showDatas);
        label->GetNode()->Child(1)->SetActive(!showDatas);
        label->SetEnabled(showDatas);  // otherwise a press would explain the covered value
    }
}

void FetusInfoView::AskForOwner(bool isOn, BirthOwner owner) const {
    // Choosing one toggle may switch the other off, which also calls a handler. Ignoring `isOn` ==
    // false leaves one request for each choice.
    if (isOn && data) NetManager::Send(hero::C2S_ChangeBirthOwner{data->dwId, owner});
}

void FetusInfoView::OnClickBtnMakeBorn() {
    // Sends the request without checking the time left, and the window stays open until
    // RemoveFetus reports this child.
    if (data) NetManager::Send(hero::C2S_HeroBirth{data->dwId});
}

}  // namespace tyrsk
