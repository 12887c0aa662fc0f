/*
 * Brings the views around buildings into chosen states and takes pictures of them. An entry hands
 * its buildings to Build, opens a view by name or by kind, and clicks on from there. Picture names
 * the states on the way; the state an entry ends in has no such call. Views that take a building
 * as their argument get it straight from Build's result.
 */
#include "gallery/Gallery.h"
#include "gameCore/data/regions/ForceRegion.h"
#include "gameCore/data/regions/LotteryRegion.h"
#include "gameProtocal/tyrsk/lottery/Lottery.h"
#include "support/game/PocketTest.h"

using support::PocketTest;

GALLERY_WITH(PocketTest, HunDunView) {
    Build({.typeId = 4001});
    OpenView("HunDunView");
}

GALLERY_WITH(PocketTest, HunDunViewFarmland) {
    // Three plots share type 3001 but differ in product and end time, and the last has neither:
    // fields not named in the braces keep their defaults.
    Build({.typeId = 3001, .produceId = 301, .endTime = In(29)});
    Build({.typeId = 3002, .produceId = 302, .endTime = In(28)});
    Build({.typeId = 3001, .produceId = 302, .endTime = In(5)});
    Build({.typeId = 3003, .produceId = 303, .endTime = In(16)});
    Build({.typeId = 3005, .produceId = 304, .endTime = In(8)});
    Build({.typeId = 3001});
    OpenKind("灵田");
    Picture("plots");
    Click("开垦");
    Picture("build");
    // The dialog opened by 开垦 is closed first, so that the click on the plot goes to the view
    // below it.
    Click("dialogBuild/btnClose");
    Click("plot2");
}

GALLERY_WITH(PocketTest, HunDunViewWorkshops) {
    Build({.typeId = 4002, .produceId = kPillRecipe, .endTime = In(12), .roleIds = {kAble}});
    Build({.typeId = 4001, .produceId = 402});
    Build({.typeId = 8001, .roleIds = {kPlain}});
    Build({.typeId = 8001, .isDestroy = true});
    OpenKind("悟道台");
    Picture("meditation");
    ClickAndLoad("kinds/炼丹炉");
    Picture("alchemy");
    Click("详情");
}

GALLERY_WITH(PocketTest, HunDunViewTreasures) {
    // Opened before the first Build, so the "locked" picture shows the view without buildings. The
    // lottery data and buildings then arrive while it is open, and Step runs before the next
    // picture.
    OpenView("HunDunView", 9);
    Picture("locked");
    tyrsk::Cache<tyrsk::LotteryRegion>().InitLotteryDatas({{}, {.dwFreeTime = In(3000), .nLotteryNum = 3}});
    Build({.typeId = 9001});
    Build({.typeId = 11001, .nCostTime = 2});
    // The 0 holds the second place in the list, which keeps kPlain in the third.
    Build({.typeId = 15001, .produceId = 1501, .endTime = In(100), .roleIds = {kAble, 0, kPlain}});
    Build({.typeId = 16001});
    Build({.typeId = 17001, .produceId = 1701, .endTime = In(45)});
    Step();
    Picture("draws");
    // Only the first pair is spelled out: it fixes the element type, and the braced pairs after it
    // are converted to that.
    for (const auto& [tab, picture] : {std::pair{"养魂瓶", "vase"}, {"红尘塔", "tower"}, {"小绿瓶", "dew"}}) {
        Click(std::string("treasures/") + tab);
        Picture(picture);
    }
    ClickAndLoad("treasures/藏经阁");
}

GALLERY_WITH(PocketTest, HunDunLaoutView) {
    tyrsk::Cache<tyrsk::ForceRegion>().playerForceData()->byHomeModel = 2;
    OpenView("HunDunLaoutView");
}

GALLERY_WITH(PocketTest, BuildGradeView) {
    OpenView("BuildGradeView", Build({.typeId = 5001, .isDestroy = true}));
    Picture("damaged");
    // Constructed directly instead of through Build, for the "visited" picture.
    OpenView("BuildGradeView", std::make_shared<tyrsk::dulm::BuildData>(0, -1, 6001));
    Picture("visited");
    OpenView("BuildGradeView", Build({.typeId = 4001, .produceId = 403, .endTime = In(12), .roleIds = {kAble}}));
}

GALLERY_WITH(PocketTest, SelectProduceView) {
    OpenView("BuildGradeView", Build({.typeId = 4001}));
    // The view this entry is named after is not opened by name; it is reached from the building's
    // own view.
    ClickAndLoad("配方");
    Picture("stages");
    Click("2品");
}

GALLERY_WITH(PocketTest, SelectActorView) {
    OpenView("BuildGradeView", Build({.typeId = 4001, .produceId = kPillRecipe}));
    ClickAndLoad("btnSelectActor");
}

GALLERY_WITH(PocketTest, SelectExploreView) {
    OpenView("SelectExploreView", Build({.typeId = 18001, .produceId = 1802}));
}
