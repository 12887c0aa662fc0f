/*
 * Stages the choice of talents and the page of a celebrity, both with data made up on the spot.
 */
#include "gallery/Gallery.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/OwnRole.h"

namespace tyrsk {
namespace {

GALLERY(GameSelectTalentView) {
    // The role data, with a merit of 100, is set before the view opens, and two talents are then
    // chosen from it.
    Cache<RoleRegion>().InitRoleAttData({.nMerit = 100, .baseRole = {.dwId = 1}});
    OpenView("GameSelectTalentView");
    Click("聪慧");
    Click("福缘深厚");
}

GALLERY(CelebrityInfoView) {
    // The record is written here instead of being looked up, so the picture does not depend on a
    // table row.
    OpenView("CelebrityInfoView",
             config::HeroQualification{.PetDec = "青云村的老村长。年轻时曾远游求道，归来后绝口不提往事。",
                                       .spiritRootId = {2},
                                       .spiritRootRange = {2, 3},
                                       .talentId = {3, 9, 12, 13},
                                       .portrait = 3001,
                                       .name = "青云老人"});
}

}  // namespace
}  // namespace tyrsk
