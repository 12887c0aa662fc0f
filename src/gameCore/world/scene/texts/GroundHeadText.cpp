#include "gameCore/world/scene/texts/GroundHeadText.h"

#include "engine/scene/Declare.h"
#include "engine/text/WorldText.h"
#include "gameBase/tools/SceneInstance.h"
#include "gameCore/world/scene/cameras/SVR25DCamera.h"

namespace tyrsk {
namespace {

constexpr Vec3 kParkingPlace{10000, 10000, 0};

}  // namespace

COMPONENT(GroundHeadText, Component) {
    FIELD(mText);
}

COMPONENT(GroundHeadTextPool, Component) {
    FIELD(groundTextTemplate);
}

void GroundHeadText::InitShow(std::string_view nameStr, const Color& colour) {
    SetNameTextFontColor(colour);
    SetNameText(nameStr);
}

void GroundHeadText::SetNameText(std::string_view nameStr) {
    mText->SetText(nameStr);
}

void GroundHeadText::SetNameTextFontColor(const Color& colour) {
    mText->SetColor(colour);
}

void GroundHeadText::InitPosition(Node* parent, float offset_x, float offset_y, float offset_z) {
    GetNode()->SetParent(parent);
    GetNode()->SetLocalPosition({offset_x, offset_y, offset_z});
    GetNode()->SetLayer(parent->Layer());
    UpdateRotation(SVR25DCamera::FOV_ROTATION());
}

GroundHeadTextPool* GroundHeadTextPool::Instance() {
    return SceneInstance<GroundHeadTextPool>::Get();
}

void GroundHeadTextPool::OnCreate() {
    GetNode()->SetLocalPosition(kParkingPlace);
    SceneInstance<GroundHeadTextPool>::Set(this);
}

GroundHeadText* GroundHeadTextPool::Aquire() {
    for (const Node* child : GetNode()->Children()) {
        if (!child->IsDormant()) return child->Require<GroundHeadText>();
    }
    return groundTextTemplate->GetNode()->Clone(GetNode())->Get<GroundHeadText>();
}

void GroundHeadTextPool::Recycle(GroundHeadText* e) {
    e->GetNode()->SetParent(GetNode());
    e->Hide();
}

}  // namespace tyrsk
