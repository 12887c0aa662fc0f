#pragma once

#include <string>
#include <unordered_map>

#include "gameBase/UIKit/CustomListView.h"

namespace tyrsk {

/// The quest panel's list. Its items are quest templates, and each row is as high as its text.
class QuestPanelListView : public CustomListView {
public:
    float GetItemSpace(const Any& itemSource) override;

private:
    std::unordered_map<std::string, float> itemSpaceCache;
};

}  // namespace tyrsk
