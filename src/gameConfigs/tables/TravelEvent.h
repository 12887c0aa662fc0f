#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A story event met while travelling, with up to six answers used.
struct TravelEvent {
    int32_t id = 0;                // event id
    std::string title;             // title of the story dialog
    std::string des;               // text of the story dialog
    std::string option1;           // first answer; an empty answer is not offered
    std::vector<int32_t> result1;  // result values of the first answer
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
