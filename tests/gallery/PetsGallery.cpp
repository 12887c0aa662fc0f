#include "gallery/Gallery.h"
#include "support/game/PetsTest.h"

namespace tyrsk {
namespace {

using support::PetsTest;

GALLERY_WITH(PetsTest, PetView) {
    Pet(kPup)->baseRole.eFightState = Constants::EHS_Fight;
    Pet(kPup)->bIsBind = true;
    Pet(kPup)->sEquip = {{.sItem = {.n64_serial = 1, .dw_data_id = 9002201}, .equipSpec = {.byMaxNewness = 40}}};
    OpenView("PetView");
    FinishLoading();
    Picture("base");
    Click("pointTab");
    Click("physique/add");
    Click("strength/add");
    Picture("points");
    Click("自动加点");
    Picture("plan");
    Click("plan/btnClose");
    Click("washTab");
    ReceiveWash(kPup, {0, 10, 0, 0, 0, 0, 3, 8});
    Picture("tips");
    Click("知道了");
    Picture("wash");
    Click("combineTab");
    Choose(1, "阿青");
    Click("pet2Panel/choose");
    Step(2);
    Click("petSelect/赤焰狐");
    Picture("combine");
    Click("petSelect/选择灵兽");
    Click("预览");
    Picture("preview");
    Click("combinePreviewPanel/btnClose");
    Click("handbookTab");
    FinishLoading();
    Picture("handbook");
    Click("petsTab");
    Click("baseTab");
    for (const int32_t id : {kPup, kFox, kBoar}) Receive(pet::NET_SIS_delete_pet{id});
}

GALLERY_WITH(PetsTest, PetShowView) {
    OpenView("PetShowView", Pet(kFox));
    FinishLoading();
}

GALLERY_WITH(PetsTest, PetPreviewView) {
    OpenView("PetPreviewView", NewPet(30, 2263, "啸月"));
    FinishLoading();
}

}  // namespace
}  // namespace tyrsk
