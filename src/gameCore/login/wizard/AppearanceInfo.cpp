#include "gameCore/login/wizard/AppearanceInfo.h"

#include "engine/scene/Declare.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/UIKit/TabView.h"
#include "gameConfigs/tables/HeaderImage.h"
#include "gameCore/login/wizard/StepLeader.h"

namespace tyrsk {

using config::HeaderImage;

/// A cell of the picker; its item is a HeaderImage.
class AppearanceItem : public ScrollItemsViewItem {
    DECLARED(AppearanceItem);

    void OnItemSourceChanged() override {
        const HeaderImage* part = Item<HeaderImage>();
        picture->SetIconId(part ? part->resId : IconImage::kNoIcon);
        pickedMark->SetActive(part && Enclosing<AppearanceInfo>()->IsPicked(part->resId));
    }
    void OnClick() {
        if (const HeaderImage* part = Item<HeaderImage>()) Enclosing<AppearanceInfo>()->Pick(part->resId);
    }

    Ref<IconImage> picture;
    Ref<Node> pickedMark;
};

COMPONENT(AppearanceItem, ScrollItemsViewItem) {
    FIELD(picture, pickedMark);
    HANDLER(OnClick);
}

COMPONENT(AppearanceInfo, Component) {
    FIELD(partsTab, partsGridView);
    HANDLER(OnPartChanged, OnRandomClick, OnHideClick);
}

StepLeader* AppearanceInfo::Leader() const {
    return GetNode()->FindInParents<StepLeader>();
}

void AppearanceInfo::SetUp(int newSex) {
    sex = newSex;
    picked.reset();
    std::vector<const HeaderImage*> parts;
    HeaderImage::configs().FindAll([&](const HeaderImage& part) { return part.partId == curPart && part.sex == sex; },
                                   parts);
    partsGridView->SetItems(parts);
}

void AppearanceInfo::OnPartChanged() {
    curPart = partsTab->SelectedIndex();
    SetUp(sex);
}

void AppearanceInfo::Pick(int32_t resId) {
    using HeadPartAssembly::HairBack, HeadPartAssembly::HairFront;
    // The front and the back of a hairstyle belong together.
    const HeaderImage* record = HeaderImage::Find(resId);
    if (record && record->regularResId > 0 && (curPart == HairBack || curPart == HairFront)) {
        Leader()->SetHeadPart(curPart == HairBack ? HairFront : HairBack, record->regularResId);
    }
    Leader()->SetHeadPart(curPart, resId);
    Mark(resId);
}

void AppearanceInfo::OnRandomClick() {
    Leader()->RandomFace();
    Mark(std::nullopt);
}

void AppearanceInfo::Mark(std::optional<int32_t> resId) {
    picked = resId;
    partsGridView->RebindItemsControl();
}

}  // namespace tyrsk
