#pragma once

#include <optional>
#include <string>
#include <vector>

#include "gameBase/UIKit/TabView.h"
#include "gameCore/login/wizard/RecordView.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// A save slot on the first page of the dialog that creates a family. It shows a family's record, or is empty.
class SelectRecordItem : public TabItem {
public:
    /// Such as "金丹三层".
    static std::string RealmText(int level);
    static std::string Describe(const tagSimRole& record);

    /// Copies the record; null empties the slot.
    void SetData(const tagSimRole* record);
    const tagSimRole* Data() const { return data ? &*data : nullptr; }

private:
    DECLARED(SelectRecordItem);

    Ref<Label> recordInfo;
    Ref<Node> recordLook;
    Ref<Node> emptyLook;
    std::optional<tagSimRole> data;
};

class StepSelectRecord : public RecordStep {
public:
    /// Fills the slots with the records and selects the first slot. Ignores the records for which there is no slot.
    void InitData(const NET_SIS_enum_role& rsp);
    /// Null for an empty slot.
    const tagSimRole* SelectedRecord() const;

private:
    DECLARED(StepSelectRecord);

    void OnPreviousClick();
    void OnNextClick();

    Ref<TabView> recordSelector;
    std::vector<Ref<SelectRecordItem>> recordItems;
};

}  // namespace tyrsk
