#pragma once

#include "gameConfigs/tables/ItemTmpl.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "sandbox/Session.h"

namespace sandbox {

/// A stack or a piece of equipment. Only the latter uses `equipSpec`.
struct Item : tagEquip {
    int64_t Serial() const { return sItem.n64_serial; }
    const config::ItemTmpl& Tmpl() const { return *config::ItemTmpl::Find(sItem.dw_data_id); }
    bool IsEquipment() const;
};

/// With a new serial. Equipment gets attributes by its position and quality, a treasure map its place. Throws for an id
/// that the table lacks.
Item MakeItem(int32_t tmplId, int32_t count = 1);
int64_t NextItemSerial();

}  // namespace sandbox
