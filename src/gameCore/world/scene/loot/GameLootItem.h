#pragma once

#include <cstdint>
#include <string_view>

#include "Zevrin.CoreModule/Clock.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace config {
struct ItemTmpl;
}

namespace tyrsk {

class HeadText;
struct NET_SIS_synchronize_item;

/// An item on the ground, with its name above it. It is pooled, so keep a Ref or the serial.
class GameLootItem : public Component {
public:
    static constexpr Vec3 NamePositionOffset{0, 0.3f, 0};

    /// An item without a template is logged and shows nothing, but can be picked up.
    void Init(const NET_SIS_synchronize_item& data);
    /// These three take the wire's -1 for nobody.
    void ApplyData(const NET_SIS_synchronize_item& data);
    void SetOwnerID(int32_t id) { ownerID = id == -1 ? 0 : id; }
    void SetTeamId(int32_t id) { teamID = id == -1 ? 0 : id; }
    /// It is nobody's, the family's or the team's.
    bool IsBelongToPlayer() const;
    /// Gives back the model and the name, and empties every Ref to the item.
    void OnRemoteRemoved();

    Node* Trans = nullptr;
    /// 0 once removed.
    int64_t n64_serial = 0;
    int32_t tmplID = 0;
    const config::ItemTmpl* itemTmpl = nullptr;
    /// 0 for none.
    int32_t ownerID = 0;
    int32_t teamID = 0;
    int16_t num = 0;
    uint8_t quality = 0;
    bool exclusive = false;
    bool bestEquip = false;
    /// UTC.
    DateTime showTime = DateTime::MinValue();
    /// UTC: from then on anybody may pick it up.
    DateTime pickUpTime = DateTime::MinValue();
    /// Where a unit goes to pick it up.
    Vec3 gridCenterPosition{};
    Ref<HeadText> headInfo;
    Ref<Node> Model;

private:
    void OnCreate() override { Trans = GetNode(); }
    void InitPosition(float x, float z);
    void ShowHeadInfo();
    void HideHeadInfo();
    void UpdateModel();
    bool OnLoadFinish(Node* go);
    void ReleaseModel();
};

/// The part of an item's model that shows the item's icon.
class GameLootItemIcon : public Component {
public:
    void SetIcon(int32_t icon);
};

}  // namespace tyrsk
