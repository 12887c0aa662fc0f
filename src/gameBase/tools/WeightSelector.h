#pragma once

#include <vector>

namespace tyrsk {

/// A list of keys with weights, and the sum of the weights.
struct WeightSelector {
    struct KW {
        int k = 0;
        int w = 0;
    };

    void AddWeight(int key, int weight) {
        weights.push_back({key, weight});
        totalWeight += weight;
    }

    std::vector<KW> weights;
    int totalWeight = 0;
};

}  // namespace tyrsk
