#pragma once

#include <cstdint>
#include <optional>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/RoleRecord.h"

namespace tyrsk {

class CustomGridView;
class StepLeader;
class TabView;

/// The leader step's picker of head parts: a tab for each part, and a grid of its pictures.
class AppearanceInfo : public Component {
public:
    void SetUp(int newSex);
    /// Sets the picture for the head part that the player is editing.
    void Pick(int32_t resId);
    bool IsPicked(int32_t resId) const { return picked == resId; }

private:
    DECLARED(AppearanceInfo);

    void OnPartChanged();
    void OnRandomClick();
    void OnHideClick() { SetActive(false); }
    void Mark(std::optional<int32_t> resId);
    StepLeader* Leader() const;

    Ref<TabView> partsTab;
    Ref<CustomGridView> partsGridView;
    int sex = -1;
    int curPart = HeadPartAssembly::Cloth;
    std::optional<int32_t> picked;
};

}  // namespace tyrsk
