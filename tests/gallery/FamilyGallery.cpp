#include "gallery/Gallery.h"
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
    OpenView("LotteryRoleView", kWolf);
    Picture("beast");
    Role(kWife)->sTalent = {{.id = 3}, {.id = 9}};
    OpenView("LotteryRoleView", kWife);
    FinishLoading();
}

}  // namespace
}  // namespace tyrsk
