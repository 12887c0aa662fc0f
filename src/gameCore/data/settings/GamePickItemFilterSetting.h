#pragma once

#include <cstdint>
#include <map>
#include <set>

#include "Zevrin.CoreModule/Runtime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The item templates that automatic pick-up leaves on the ground. Kept on the device, for all of its roles.
class GamePickItemFilterSetting : public Singleton<GamePickItemFilterSetting> {
public:
    static constexpr char SaveKey[] = "kGamePickItemFilterSetting-VAL";

    GamePickItemFilterSetting() { LoadFilterSetting(); }

    void LoadFilterSetting();
    /// Nothing unless a value was set since the last load or save.
    void SaveFilterSetting();

    /// 0 means that the item is picked up.
    uint8_t GetItemFilterValue(int32_t itemTmplId) const;
    void SetItemFilterValue(int32_t itemTmplId, uint8_t value);

private:
    std::map<int32_t, uint8_t> filterSetting;
    std::set<int32_t> unsaved;
};

}  // namespace tyrsk
