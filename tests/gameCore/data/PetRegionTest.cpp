#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/PetRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/hero/Hero.h"
#include "support/game/DataTest.h"

namespace tyrsk {
namespace {

using PetRegionTest = support::StateTest;

TEST_F(PetRegionTest, ListsOnlyBornBeastsOfTheFamily) {
    std::vector records{Pet(20), Pet(21), Pet(22), Pet(23)};
    records[1].baseRole.dwTypeId = 0;
    records[2].baseRole.nForceId = kFamily + 1;
    records[3].baseRole.nBirthTime = 1;
    Cache<RoleRegion>().InitRoleAttData(pet::NET_SIS_init_all_pet_info{records});
    EXPECT_EQ(Heard(), (Lines{"pet 20", "OnPetAdded(20)", "role 20"}));

    for (const auto& record : records) Cache<PetRegion>().UpdatePetInfo(pet::NET_SIS_add_pet{record});
    EXPECT_EQ(Heard(), (Lines{"role 20", "OnPetUpdated(20)", "role 21"}));
    EXPECT_EQ(Cache<PetRegion>().PlayerPetList()->size(), 1u);

    Cache<RoleRegion>().RemoveRoleData(20);
    EXPECT_EQ(Heard(), (Lines{"role gone 20", "pet gone 20", "OnPetRemoved(20)"}));
    EXPECT_FALSE(Cache<PetRegion>().GetPet(20));
}

TEST_F(PetRegionTest, APetAndItsRoleShareOneRecordInEitherOrderOfArrival) {
    Cache<RoleRegion>().UpdateRoleBaseDataSync(Pet(20).baseRole);
    Cache<RoleRegion>().SetControllRoleData(20);
    Cache<RoleRegion>().InitRoleAttData(pet::NET_SIS_init_all_pet_info{{Pet(20), Pet(21)}});
    Cache<RoleRegion>().UpdateRoleBaseDataSync(Pet(21).baseRole);
    Cache<PetRegion>().UpdatePetInfo(pet::NET_SIS_add_pet{Pet(22)});
    for (const int32_t id : {20, 21, 22})
        EXPECT_EQ(&Cache<PetRegion>().GetPet(id)->baseRole, Cache<RoleRegion>().GetRoleData(id).get());
    EXPECT_EQ(Cache<RoleRegion>().controllorBaseRoleData(), Cache<RoleRegion>().GetRoleData(20));
}

TEST_F(PetRegionTest, AFailingModuleDoesNotLoseTheRestOfTheList) {
    log.ExpectError("Error: broken (in OnPetAdded)");
    hotFix.brokenMethod = "OnPetAdded";
    Cache<RoleRegion>().InitRoleAttData(pet::NET_SIS_init_all_pet_info{{Pet(20), Pet(21), Pet(22)}});
    EXPECT_EQ(Cache<PetRegion>().PlayerPetList()->size(), 3u);
}

TEST_F(PetRegionTest, APetOfTheInitialListFightsAndIsRenamed) {
    Cache<RoleRegion>().InitRoleAttData(pet::NET_SIS_init_all_pet_info{{Pet(20), Pet(21)}});
    EXPECT_FALSE(Cache<PetRegion>().PlayerdPet());
    Heard();
    Cache<PetRegion>().OnPetStatusChanged({0, 21, Constants::EHS_Fight});
    Cache<RoleRegion>().ChangeName({0, 21, "小白"});
    Cache<PetRegion>().UpdatePetInfo(hero::NET_S2C_hero_att_change{21, 200, 1});
    EXPECT_EQ(Heard(), (Lines{"role 21", "OnPetStateChanged(21)", "role 21", "role 21", "OnPetNameChanged(21)"}));
    EXPECT_EQ(Cache<PetRegion>().PlayerdPet()->baseRole.szName.Text(), "小白");
}

TEST_F(PetRegionTest, NewEquipmentUsesFreePlacesFirst) {
    Cache<RoleRegion>().InitRoleAttData(pet::NET_SIS_init_all_pet_info{{Pet(20)}});
    Cache<PetRegion>().OnPetStatusChanged({0, 20, Constants::EHS_Fight});
    for (const int64_t serial : {1, 2, 3, 4}) Cache<PetRegion>().TryAddPetEquip(20, Item(serial, kCollar, 0), {});
    EXPECT_EQ(Cache<PetRegion>().GetPet(20)->sEquip.size(), 4u);
    EXPECT_EQ(Cache<PetRegion>().RemovePetEquip(20, 3)->sItem.dwHeroId, 0);

    const ItemContainer worn = Cache<ItemRegion>().GetCurPetEquips();
    ASSERT_EQ(worn.size(), 3u);
    EXPECT_EQ(worn[1]->item()->n64_serial, 4);  // the last piece that was added at this position
    EXPECT_TRUE(worn[0]->IsEmpty() && worn[2]->IsEmpty());
}

}  // namespace
}  // namespace tyrsk
