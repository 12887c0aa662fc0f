#include "gameCore/world/entity/overlays/HeadText.h"

#include "engine/scene/Declare.h"
#include "engine/text/WorldText.h"
#include "gameBase/tools/SceneInstance.h"

namespace tyrsk {
namespace {

/// Degrees about x, until the first UpdateRotation.
constexpr float kFirstTilt = 41.810318f;
constexpr Vec3 kFarAway{10000, 10000, 0};

}  // namespace

COMPONENT(HeadText, Component) {
    FIELD(mText, mTittle, mRank);
}

COMPONENT(HeadTextPool, Component) {
    FIELD(labelTemplate);
}

void HeadText::OnCreate() {
    mRank->SetActive(false);
    mText->SetSortingLayer(SortingLayer::Scnui);
}

void HeadText::InitShow(std::string_view nameStr, const Color& c, float fontSize, std::string_view tittleStr,
                        std::string_view rankStr) {
    SetNameTextFontColorSize(c, fontSize);
    SetNameText(nameStr);
    SetRank(rankStr);
    SetTittle(tittleStr);
}

void HeadText::SetNameTextFontColorSize(const Color& c, float fontSize) {
    mText->SetColor(c);
    mText->SetFontSize(fontSize);
    PlaceTittle();
}

void HeadText::SetNameText(std::string_view nameStr) {
    mText->SetText(nameStr);
    PlaceTittle();
}

void HeadText::SetRank(std::string_view rankStr) {
    mRank->SetText(rankStr);
}

void HeadText::SetTittle(std::string_view tittleStr) {
    mTittle->SetText(tittleStr);
    mTittle->SetActive(!tittleStr.empty());
    PlaceTittle();
}

/// The name grows upwards and may have several lines; the title rides on top of it.
void HeadText::PlaceTittle() {
    if (mTittle->Text().empty()) return;
    const Node* name = mText->GetNode();
    const float height = mText->PreferredSize().y * name->LocalScale().y;
    mTittle->GetNode()->SetLocalPosition(name->LocalPosition() + Vec3(0, height, 0));
}

void HeadText::Hide() {
    SetNameText({});
    SetTittle({});
    SetRaised(false);
}

void HeadText::SetRaised(bool raised) {
    for (const auto& text : {mText, mTittle}) text->SetSortingOrder(raised);
}

void HeadText::InitPosition(Node* parent, const Vec3& offset) {
    Node* node = GetNode();
    node->SetParent(parent);
    node->SetLocalPosition(offset);
    node->SetRotation(Euler(kFirstTilt, 0, 0));
    if (!parent) return;
    mText->GetNode()->SetLayer(parent->Layer());
    mTittle->GetNode()->SetLayer(parent->Layer());
}

void HeadText::UpdateRotation(const Quat& r) {
    Node* node = GetNode();
    if (r == shownRotation && node->TurnVersion() == shownVersion) return;
    node->SetRotation(r);
    shownRotation = r;
    shownVersion = node->TurnVersion();
}

HeadTextPool* HeadTextPool::Instance() {
    return SceneInstance<HeadTextPool>::Get();
}

void HeadTextPool::OnCreate() {
    GetNode()->SetLocalPosition(kFarAway);
    SceneInstance<HeadTextPool>::Set(this);
}

HeadText* HeadTextPool::Aquire() {
    Node* pool = GetNode();
    Node* label = pool->ChildCount() > 0 ? pool->Child(0) : labelTemplate->GetNode()->Clone(pool);
    return label->Require<HeadText>();
}

void HeadTextPool::Recycle(HeadText* e) {
    if (!e) return;
    e->GetNode()->SetParent(GetNode());
    e->Hide();
}

}  // namespace tyrsk
