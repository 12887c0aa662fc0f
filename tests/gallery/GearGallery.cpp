#include "gallery/Gallery.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "support/game/GearTest.h"

namespace tyrsk {
namespace {

using support::GearTest;

/// How long the notices of gained items stay on the screen.
constexpr float kNoticeSeconds = 6;

GALLERY_WITH(GearTest, RoleInfoView) {
    Wear(kSteelSword, 0);
    Wear(kCrown, 1, 100);
    Wear(kRareRobe, 2);
    Wear(kRing, 9);
    Wear(kFlyingSword, 18);
    Wear(kFlyingSword, 20);
    Cache<ItemRegion>().UpdateAllEquipRepairRedPoint();
    OpenRoleInfo();
    Click("fabaoTab");
    Picture("treasures");
    Click("equipTab");
    Click("next");
    FinishLoading();
    Picture("disciple");
    Click("last");
    FinishLoading();
    Click("weapon");
    Advance(0.5f);
}

GALLERY_WITH(GearTest, ItemSelectView) {
    for (const int32_t id : {kWoodSword, kSteelSword, kRobe, kRing}) Give(id);
    for (const int32_t id : {kFang, kManaPill, kHealthPill}) Give(id, 12);
    Advance(kNoticeSeconds);
    Show(R"(<Box anchor="left" size="160 160"><SelectItemSlot name="slot" text="选择材料" buyFromShopId="1"/></Box>)");
    ClickAndSettle("slot");
    Click("回春丹");
    Click("+1");
}

GALLERY_WITH(GearTest, DevourView) {
    for (const int32_t id : {kWoodSword, kSteelSword, kRobe, kRareRobe, kRing}) Give(id);
    Give(kFang, 31);
    Give(kHide, 6, 1);
    Advance(kNoticeSeconds);
    OpenView("DevourView");
    Click("桃木剑");
    Click("狼牙");
    Picture("selected");
    ClickAndSettle("查看规则");
    Picture("no-rules");
    Click("编辑规则");
    Click("DevourView/狼皮");
    Click("DevourView/赤铜戒");
}

GALLERY_WITH(GearTest, RecycleSettingView) {
    PlayerSetting::Instance().AddRecycleType(1);
    OpenView("RecycleSettingView");
    Click("自动回收");
}

}  // namespace
}  // namespace tyrsk
