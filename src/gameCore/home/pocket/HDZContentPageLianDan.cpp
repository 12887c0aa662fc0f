/*
 * Lists the buildings of one producing kind, each in a row with its product, worker, countdown and
 * rates. The page turns the buildings into the list's items, and each row draws its item as a
 * working building or as an offer to build. A change to a building of this kind sets the whole
 * list again, while a change in the bag only renews the hint in the rows. Rows ask the enclosing
 * page for the building kind and for the one detail dialog that they share.
 */
#include "Zevrin.CoreModule/Format.h"
#include "engine/anim/SkeletonGraphic.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/BuildingInfo.h"
#include "gameConfigs/tables/Forging.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/home/pocket/HDZContentPageBase.h"
#include "gameCore/home/pocket/HDZLianDanDialog.h"
#include "gameCore/home/pocket/HDZRoleItem.h"
#include "gameCore/home/production/SelectExploreView.h"
#include "gameProtocal/tyrsk/RoleRecords.h"

namespace tyrsk {
namespace {

// Indexed by proficiency rank, from 0 to 8. ShowRates clamps the rank to the length of this table,
// so a new entry also raises the highest rank shown.
constexpr const char* DegreeLvDesc[] = {"初学乍练", "初窥门径", "登堂入室", "略有小成", "融会贯通",
                                        "炉火纯青", "登峰造极", "返璞归真", "天人合一"};

struct BuildingAniEnum {
    static constexpr const char *Locked = "act_unbuilt", *Work = "act_work", *Idle = "act_stand";
};

struct RoleAniEnum {
    static constexpr const char *Work = "act_alchemy", *DaZuo = "act_dazuo", *Idle = "act_idle";
};

/// Returns a bonus in percent. `byRank` comes from GAMECFG and has hundredths of a percent for each rank.
float DegreeBonus(const std::vector<int32_t>& byRank, int32_t rank) {
    // An entry of 250 becomes 2.5. A rank beyond the end of the table earns no bonus. The rank
    // must not be negative, which the clamp in ShowRates ensures.
    return rank < std::ssize(byRank) ? static_cast<float>(byRank[rank]) / 100 : 0;
}

// The first three lines are percentages for the rank. The last one shows the points as they are,
// without a percent sign.
std::string DescribeDegree(int32_t rank, int32_t points) {
    const GAMECFG& settings = GAMECFG::Instance();
    const auto line = [rank](const char* key, const std::vector<int32_t>& byRank) {
        return Format("{0}：{1}%\n", StringConfig::GetValue(key), DegreeBonus(byRank, rank));
    };
    return line("Degree1", settings.ProduceProficiencyAddProb) + line("Degree2", settings.ProduceProficiencyGreatProb) +
           line("Degree3", settings.ProduceProficiencySpeed) +
           Format("{0}：{1}", StringConfig::GetValue("Degree4"), points);
}

}  // namespace

/// The buildings of one producing kind. The last row builds a new one, except on the page of the mines.
class HDZContentPageLianDan : public HDZContentPageBase {
public:
    void ShowDetail(const BuildPtr& build) { dialogLianDan->Init(build); }

private:
    DECLARED(HDZContentPageLianDan);

    void RefreshState() override {
        dialogLianDan->Close();
        RefreshList();
    }

    void OnDisable() override {
        if (dialogLianDan) dialogLianDan->Close();
    }

    // Ignores whether the building is new, because the list is rebuilt in both cases.
    void OnUpdated(const BuildPtr& data, bool) override {
        if (KindOf(*data) == type) RefreshList();
    }

    void RefreshList() {
        // This is a copy, so the extra row never gets into the list that BuildsOf reads from.
        std::vector<BuildPtr> rows = BuildsOf(type);
        // Appends a null BuildPtr, which the row draws as locked. Three buildings thus give four
        // rows, but three on the page of the mines.
        if (type != BuildTypeEnum::KuangChan) rows.emplace_back();
        itemList->SetItems(rows);
    }

    Ref<ScrollItemsView> itemList;
    Ref<HDZLianDanDialog> dialogLianDan;
};

COMPONENT(HDZContentPageLianDan, HDZContentPageBase) {
    FIELD(itemList, dialogLianDan);
}

/// A row of the list. Its item is a BuildPtr, or empty in the row for a new building.
class HDZLianDanItem : public ScrollItemsViewItem, public ItemRegion::ItemListener {
    DECLARED(HDZLianDanItem);

    void OnCreate() override {
        ListenOnlyWhileShown();
        Cache<ItemRegion>().AddItemListener(this);
    }

    // A change in the bag can only affect whether the materials suffice, so the rest of the row
    // stays as it is.
    void OnItemContainerUpdated(int32_t) override { ShowHint(); }
    void OnItemChanged(int32_t, int32_t) override { ShowHint(); }

    BuildTypeEnum Type() const { return Enclosing<HDZContentPageLianDan>()->type; }
    BuildPtr Build() const { return ItemSource().Is<BuildPtr>() ? ItemSource().As<BuildPtr>() : nullptr; }

    void OnItemSourceChanged() override {
        // The row for a new building has no typeId, so it takes its price, text and icon from the
        // first grade of the page's kind.
        const auto* buildProto = Build() ? config::BuildingInfo::Find(Build()->typeId) : FirstGradeOf(Type());
        stateLocked->SetActive(!Build());
        stateUnLocked->SetActive(Build() != nullptr);
        // The locked or unlocked state is already set here, so it is right even without a config
        // row. The other widgets then keep their former content.
        if (!buildProto) return;
        buildingIcon->SetIconId(buildProto->buildingRes);
        buildingIcon->SetImageColor(Color(1, 1, 1, Build() ? 1 : 0.35f));
        if (Build()) return ShowBuilding(*Build(), *buildProto);
        textBuildCost->SetText(std::to_string(buildProto->costMoney));
        textBuildDesc->SetText(buildProto->describe);
        buildingSkeleton->GetSkeleton().SetAnimation(BuildingAniEnum::Locked, true);
    }

    void ShowBuilding(const dulm::BuildData& build, const config::BuildingInfo& buildProto) {
        const bool isMine = Type() == BuildTypeEnum::KuangChan, isSeat = Type() == BuildTypeEnum::DaZuo;
        // Must come before ShowHint and ShowRates, which read this field. Later changes in the bag
        // use it again through ShowHint.
        produceProto = ProductOf(build);
        textBuildName->SetText(buildProto.name);
        btnSelectElixir->SetActive(!isMine && !isSeat);
        // Only an intact meditation seat shows its description, because otherwise the hint needs the space.
        const bool described = isSeat && !build.isDestroy;
        textProduceName->SetText(produceProto ? produceProto->label1 : described ? buildProto.describe : "");
        textResidue->SetText(isMine ? Format("剩余资源:{0}", build.nResource) : "");
        ShowHint();
        countdown->Show(Build(), produceProto);
        roleItem->SetData(Build(), 0);
        ShowRates(build);

        const bool sits = isSeat || Type() == BuildTypeEnum::HongChenGe;
        // These two kinds work as soon as the first place has a disciple, and the others while
        // endTime is set. With a disciple but an endTime of 0, a seat plays the work animation and
        // a mine stands idle.
        const bool works = (sits ? build.roleIds[0] : build.endTime) != 0;
        buildingSkeleton->GetSkeleton().SetAnimation(works ? BuildingAniEnum::Work : BuildingAniEnum::Idle, true);
        roleItem->PlayAni(sits ? RoleAniEnum::DaZuo : works ? RoleAniEnum::Work : RoleAniEnum::Idle);
    }

    void ShowHint() {
        if (Build()) textErrorTip->SetText(Hint(*Build()));
    }

    // Returns the first obstacle in order of priority: damage, materials, product, disciple. A
    // building that lacks both materials and a disciple therefore reports only the materials.
    // Seats and mines skip the question for a product, because their rows hide the button that
    // chooses one.
    const char* Hint(const dulm::BuildData& build) const {
        if (build.isDestroy) return "已损坏，请到洞天修复";
        if (produceProto && std::ranges::any_of(MaterialsOf(*produceProto), &ItemNeed::IsShort)) return "材料不足";
        if (!produceProto && Type() != BuildTypeEnum::DaZuo && Type() != BuildTypeEnum::KuangChan)
            return "请选择生产目标";
        return build.roleIds[0] == 0 ? "请选择弟子" : "";
    }

    // Rates exist only for a running job with a known worker and product. Otherwise the whole
    // group is hidden and its labels keep their old texts.
    void ShowRates(const dulm::BuildData& build) {
        const auto worker = WorkerOf(build);
        const bool working = build.endTime != 0 && worker && produceProto;
        rates->SetActive(working);
        if (!working) return;
        const bool counts = produceProto->proficiencyNum == 1;
        const auto* degree = counts ? DataPool::Instance().GetRoleDegree(worker->dwId, produceProto->id) : nullptr;
        // Without a record the rank is 0. The clamp keeps the rank valid for both DegreeLvDesc and
        // DegreeBonus, so a level of 12 counts as 8.
        const int32_t rank = degree ? std::clamp<int32_t>(degree->degreeLv, 0, std::ssize(DegreeLvDesc) - 1) : 0;
        // Hides the parent rather than the label, so that everything grouped with the label
        // disappears too.
        textDegree->GetNode()->Parent()->SetActive(counts);
        textDegree->SetText(DegreeLvDesc[rank]);
        degreeTip->SetTipContent("熟练度详情", DescribeDegree(rank, degree ? degree->num : 0));

        const WorkRates parts = WorkRates::Of(*worker, *produceProto, build);
        // The bonus is a percentage of the base rate, not points added to it. A base of 40 with a
        // bonus of 2.5 gives 40 * 2.5 / 100 = 1.
        const float proficiency = parts.base * DegreeBonus(GAMECFG::Instance().ProduceProficiencyAddProb, rank) / 100;
        rateShow->SetRate(parts.base, parts.profession, parts.person, proficiency);
        textEfficiency->SetText(Format("{0:F2}%", parts.efficiency));
    }

    void OnClickBtnBuild() { DataPool::Instance().RequestBuildBuilding(static_cast<int32_t>(Type())); }
    // These two throw in the row for a new building, where only a script can call them.
    void OnClickBtnBuildInfo() { Enclosing<HDZContentPageLianDan>()->ShowDetail(ItemSource().As<BuildPtr>()); }
    void OnClickBtnSelectElixir() {
        const BuildPtr build = ItemSource().As<BuildPtr>();
        // A HongChenGe building opens its own view instead of the choice of recipes.
        Type() == BuildTypeEnum::HongChenGe ? SelectExploreView::Show(build) : ChooseRecipe(*build, 0);
    }

    Ref<Node> stateLocked, stateUnLocked, btnSelectElixir, rates;
    Ref<SkeletonGraphic> buildingSkeleton;
    Ref<IconImage> buildingIcon;
    Ref<Label> textBuildCost, textBuildDesc, textBuildName, textProduceName;
    Ref<Label> textEfficiency, textResidue, textDegree, textErrorTip;
    Ref<PressShowTipTool> degreeTip;
    Ref<HDZSuccessRateShow> rateShow;
    Ref<ProductionCountdown> countdown;
    Ref<HDZRoleItem> roleItem;
    /// The building's product, or null.
    const config::Forging* produceProto = nullptr;
};

COMPONENT(HDZLianDanItem, ScrollItemsViewItem) {
    FIELD(stateLocked, stateUnLocked, btnSelectElixir, rates, buildingSkeleton, buildingIcon);
    FIELD(textBuildCost, textBuildDesc, textBuildName, textProduceName, textEfficiency, textResidue, textDegree);
    FIELD(textErrorTip, degreeTip, rateShow, countdown, roleItem);
    HANDLER(OnClickBtnBuild, OnClickBtnBuildInfo, OnClickBtnSelectElixir);
}

}  // namespace tyrsk
