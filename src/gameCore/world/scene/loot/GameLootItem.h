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

/// An item on the ground, with its name above it. Items are reused, so keep a Ref or the serial number.
class GameLootItem : public Component {
public:
    static constexpr Vec3 NamePositionOffset{0, 0.3f, 0};

    /// An item without a template logs an error and is invisible, but can be picked up.
    void Init(const NET_SIS_synchronize_item& data);
    /// These three accept -1 for nobody, as the server sends it.
    void ApplyData(const NET_SIS_synchronize_item& data);
    void SetOwnerID(int32_t id) { ownerID = id == -1 ? 0 : id; }
    void SetTeamId(int32_t id) { teamID = id == -1 ? 0 : id; }
    /// True when the item belongs to nobody, to the player's family or to the player's team.
    bool IsBelongToPlayer() const;
    /// Releases the model and the name, and empties every Ref to the item.
    void OnRemoteRemoved();

    Node* Trans = nullptr;
    /// 0 after the item has been removed.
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
    /// Nobody can pick up the item before this time (UTC).
    DateTime showTime = DateTime::MinValue();
    /// After this time, everybody may pick up the item (UTC).
    DateTime pickUpTime = DateTime::MinValue();
    /// The player must be near this position to pick up the item.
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
