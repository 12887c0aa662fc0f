#include "gallery/Gallery.h"
#include "gameCore/data/regions/FetusRegion.h"
#include "gameProtocal/tyrsk/dulm/Breakthrough.h"
#include "support/game/FamilyTest.h"

namespace tyrsk {
namespace {

using support::FamilyTest;

GALLERY_WITH(FamilyTest, ActorListView) {
    Role(kWife)->dwState = Role(kHusband)->dwState = Constants::ES_Practice;
    Role(kWife)->eFightState = Constants::EHS_Fight;
    Role(kHusband)->nWorkState = 4;
    OpenView("ActorListView");
}

GALLERY_WITH(FamilyTest, LotteryRoleView) {
    OpenView("LotteryRoleView", 404);
    Picture("awaited");
    OpenView("LotteryRoleView", kWolf);
    Picture("beast");
    BaseRoleSync& newborn = *Role(kWife);
    newborn.sTalent = {{.id = 3}, {.id = 9}};
    newborn.nAge = 0;
    newborn.nAtt[size_t(ActorAttrType::Shape)] = 5000;
    OpenView("LotteryRoleView", kWife);
    FinishLoading();
}

GALLERY_WITH(FamilyTest, BreakThroughView) {
    OpenView("RoleInfoView", Role(kHusband));
    Hover("breakThrough");
    Picture("readiness");
    Ui().CloseView("RoleInfoView");
    OpenView("BreakThroughView", Role(kHusband));
    Click("三关问道");
}

GALLERY_WITH(FamilyTest, BreakThroughProbView) {
    Role(kHusband)->nLevel = 20;
    Receive(dulm::S2C_SelectBreakLevelPlan{0, kHusband});
    FinishLoading();
    Advance(1.5f);
    Receive(dulm::S2C_StartBreakLevelProb{0, kHusband, 1});
    Advance(0.45f);
}

GALLERY_WITH(FamilyTest, BreakThrougSuccessView) {
    Role(kPlayerId)->nLevel = 11;
    OpenView("BreakThrougSuccessView", 4000);
}

GALLERY_WITH(FamilyTest, BreakThroughSpiritPassView) {
    OpenTrial(1, 30, 2, 2);
    Picture("countdown");
    Advance(7.5f);
    Click("picture4");
}

GALLERY_WITH(FamilyTest, BreakThroughManaPassView) {
    OpenTrial(2, 32, 60);
    Advance(12);
}

GALLERY_WITH(FamilyTest, BreakThroughPhysiquePassView) {
    OpenTrial(3, 65, 30);
    Advance(5);
    for (const char* kind : {"itemRoot/kind7", "itemRoot/kind7", "itemRoot/kind6"}) {
        Click(kind);
        Advance(0.5f);
    }
}

GALLERY_WITH(FamilyTest, FetusViews) {
    Conceive(20, 15);
    Conceive(21, 700)->dwTypeId = kWolfKind;
    OpenView("FetusListView");
    Picture("list");
    OpenView("FetusInfoView", Cache<FetusRegion>().Fetuses().at(21));
    Picture("beast");
    OpenView("FetusInfoView", Cache<FetusRegion>().Fetuses().at(20));
}

GALLERY_WITH(FamilyTest, RebirthSelectTalentView) {
    OpenView("RebirthSelectTalentView");
    for (const char* choice : {"root1", "root2", "root4", "root5", "聪慧"}) Click(choice);
}

}  // namespace
}  // namespace tyrsk
