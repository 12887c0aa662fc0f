#pragma once

#include "gameConfigs/tables/ItemTmpl.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "sandbox/Session.h"

namespace sandbox {

/// A stack of items, or a piece of equipment. Only equipment uses `equipSpec`.
struct Item : tagEquip {
    int64_t Serial() const { return sItem.n64_serial; }
    const config::ItemTmpl& Tmpl() const { return *config::ItemTmpl::Find(sItem.dw_data_id); }
    bool IsEquipment() const;
};

/// Creates an item with a new serial. Equipment gets attributes for its position and quality, and a treasure map gets
/// the place of its treasure. Throws if the table does not contain the id.
Item MakeItem(int32_t tmplId, int32_t count = 1);
int64_t NextItemSerial();

}  // namespace sandbox
