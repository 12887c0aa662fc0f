#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A story on the exploration map. The player answers it.
struct TravelEvent {
    int32_t id = 0;
    std::string title;
    std::string des;               // the story
    std::string option1;           // answer 1; empty for none
    std::vector<int32_t> result1;  // values of the result of answer 1
    std::string option2;
    std::vector<int32_t> result2;
    std::string option3;
    std::vector<int32_t> result3;
    std::string option4;
    std::vector<int32_t> result4;
    std::string option5;
    std::vector<int32_t> result5;
    std::string option6;
    std::vector<int32_t> result6;
    std::string option7;
    std::vector<int32_t> result7;
    std::string option8;

    static constexpr const char* CONFIG_FILES[] = {"TravelEvent"};
    static KeyedTable<TravelEvent>& configs();
    static const TravelEvent* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
