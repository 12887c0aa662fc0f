#pragma once

#include <cstdint>
#include <map>
#include <set>

#include "Zevrin.CoreModule/Runtime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The item templates that automatic pick-up leaves on the ground. Stored on the device, for all its roles together.
class GamePickItemFilterSetting : public Singleton<GamePickItemFilterSetting> {
public:
    static constexpr char SaveKey[] = "kGamePickItemFilterSetting-VAL";

    GamePickItemFilterSetting() { LoadFilterSetting(); }

    void LoadFilterSetting();
    /// Does nothing unless a value has changed since the last load or save.
    void SaveFilterSetting();

    /// 0 means that automatic pick-up takes the item.
    uint8_t GetItemFilterValue(int32_t itemTmplId) const;
    void SetItemFilterValue(int32_t itemTmplId, uint8_t value);

private:
    std::map<int32_t, uint8_t> filterSetting;
    std::set<int32_t> unsaved;
};

}  // namespace tyrsk
