#pragma once

#include <cstdint>

#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameConfigs/tables/NpcFunction.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// A row of an NPC's menu. Its item is an NpcFunction, which a click runs.
class NpcFunctionItem : public ScrollItemsViewItem {
public:
    /// Creates the item for the row of a quest.
    static config::NpcFunction QuestEntry(int32_t questId);
    /// Shows what it costs to repair the equipment in a slot. A negative `repairPos` means all the equipment that the
    /// player wears.
    static void ConfirmRepair(int32_t repairType, int32_t repairPos);

    void SetNpcId(int32_t id) { uid = id; }
    void OnItemSourceChanged() override;

private:
    DECLARED(NpcFunctionItem);

    void OnClicked();

    Ref<Label> functionDesc;
    /// The id of the NPC's unit.
    int32_t uid = 0;
};

}  // namespace tyrsk
