#pragma once

#include <cstdint>
#include <string>

#include "gameConfigs/Table.h"

namespace config {

/// A face or look part for role creation, appearance editing and random faces.
struct HeaderImage {
    int32_t id = 0;            // part record id
    int32_t sex = 0;           // sex it is for; 0 both
    int32_t minFaceScore = 0;  // lowest face score for which the random face may pick it
    int32_t maxFaceScore = 0;  // highest face score for which it may be picked
    int32_t resId = 0;         // resource id of the part
    int32_t partId = 0;        // part slot
    int32_t weight = 0;        // weight of the random pick among candidates
    int32_t model1 = 0;
    int32_t model2 = 0;
    int32_t model3 = 0;
    int32_t model4 = 0;
    std::string skinName;      // skin name applied to the skeletal look
    int32_t regularResId = 0;  // resource shown for the part in the appearance editor

    static constexpr const char* CONFIG_FILES[] = {"HeaderImage"};
    static KeyedTable<HeaderImage>& configs();
    static const HeaderImage* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
