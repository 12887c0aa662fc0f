#include "gameCore/world/entity/overlays/HeadText.h"

#include <algorithm>
#include <vector>

#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/text/WorldText.h"
#include "gameBase/tools/SceneInstance.h"

namespace tyrsk {
namespace {

/// The label's rotation about the x axis in degrees, until the first UpdateRotation.
constexpr float kFirstTilt = 41.810318f;
constexpr Vec3 kFarAway{10000, 10000, 0};
/// World units per second.
constexpr float kLiftSpeed = 3;
/// KeepApart adds this fraction of a label's lift to the label's distance. Otherwise, rounding errors would make two
/// labels in the same row change places again and again.
constexpr float kLiftedIsFarther = 0.25f;
/// Labels that overlap by at most this much count as not overlapping. This also prevents changes from rounding errors.
constexpr float kTouch = 0.01f;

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

/// Places the title above the name, which grows upwards and may have several lines.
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
    node->SetLocalPosition(restingPlace = offset);
    lift = 0;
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

Rect HeadText::RestingArea() const {
    const Vec2 name = mText->PreferredSize(), title = mTittle->Text().empty() ? Vec2(0) : mTittle->PreferredSize();
    const Vec2 size(std::max(name.x, title.x), name.y + title.y);
    const Vec3 foot = mText->GetNode()->Position();
    return {foot.x - size.x / 2, foot.z - lift, size.x, size.y};
}

void HeadText::LiftTo(float height) {
    const float next = MoveTowards(lift, height, kLiftSpeed * Time::Delta());
    if (std::exchange(lift, next) != next) GetNode()->SetLocalPosition(restingPlace + Vec3(0, next, 0));
}

void HeadText::KeepApart(std::span<HeadText* const> labels) {
    struct Place {
        Rect area;
        float distance;
        HeadText* label;
    };
    thread_local std::vector<Place> places;  // reused to avoid allocations
    places.clear();
    for (HeadText* label : labels) {
        const Rect area = label->RestingArea();
        places.push_back({area, area.y + label->lift * kLiftedIsFarther, label});
    }
    std::ranges::sort(places, {}, &Place::distance);
    for (auto place = places.begin(); place != places.end(); ++place) {
        const float resting = place->area.y;
        const auto isCovered = [&](const Place& other) {
            const Vec2 shared = place->area.Intersection(other.area).Size();
            return shared.x > kTouch && shared.y > kTouch;
        };
        for (auto other = place; (other = std::find_if(places.begin(), place, isCovered)) != place;) {
            place->area.y = other->area.Max().y;
        }
        place->label->LiftTo(place->area.y - resting);
    }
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
